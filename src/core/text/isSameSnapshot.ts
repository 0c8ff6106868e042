/** Whether two flat records hold identical values. An absent key counts as holding none. */
export function isSameSnapshot<Snapshot extends object>(a: Snapshot, b: Snapshot): boolean {
  const keys = Object.keys({ ...a, ...b }) as (keyof Snapshot)[];
  return keys.every((key) => a[key] === b[key]);
}
