/** A link to no screen in particular brings the app to the front, and leaves people where they are. */
export function redirectSystemPath({ path, initial }: { path: string; initial: boolean }) {
  const isBare = /^\w+:\/*$/.test(path);
  return isBare && !initial ? '' : path;
}
