import { appState } from '@/platform/appState';

type Flushable = { flush: () => Promise<void> };

const registered = new Set<Flushable>();

/** Has something written out whenever the app leaves the foreground, which may be its last moment. */
export function registrarParaFlush(flushable: Flushable) {
  if (registered.size === 0) appState.subscribe(flushInBackground);
  registered.add(flushable);
}

function flushInBackground(isActive: boolean) {
  if (isActive) return;
  // What fails here stays in memory and is written with the next change.
  for (const flushable of registered) flushable.flush().catch(() => undefined);
}
