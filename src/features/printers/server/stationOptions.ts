import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';

/** The stations that categories print at, with the one chosen so far. */
export function stationOptions(
  categories: readonly { printStation: string | null }[],
  current: string,
) {
  const names = [...categories.map(({ printStation }) => printStation), current]
    .map(normalizeStation)
    .filter((name) => name !== null);
  return [...new Set(names)]
    .sort()
    .map((name) => ({ value: name, label: name.charAt(0) + name.slice(1).toLowerCase() }));
}
