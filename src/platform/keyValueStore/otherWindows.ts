/** A browser tells the other windows of a change in `localStorage` by itself, but not of one in a database. */
const channel = new BroadcastChannel('kova-texts');

export const tellOtherWindows = (keys: readonly string[]) => channel.postMessage(keys);

export function onToldByOtherWindows(listener: (key: string) => void) {
  channel.addEventListener('message', ({ data }: MessageEvent<readonly string[]>) => {
    for (const key of data) listener(key);
  });
}
