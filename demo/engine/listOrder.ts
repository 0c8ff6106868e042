/**
 * Lists whose order is part of what they say: where the first row is taken unless somebody chooses, what is read from
 * its newest end, what is worked off, and what goes on after the last row.
 */
const ORDERED = [
  /^(pos-payment-methods|kds-screens)$/,
  /^products\/[^/]+\/variants$/,
  /^inventory-items\/[^/]+\/transactions$/,
  /^(pos-orders|online-orders|pos-sessions|purchase-orders|reviews|gift-cards)$/,
  /^customers\/(branch-)?followers$/,
  /^reservations\/waitlist$/,
  /^kds-(screens|public\/screens)\/[^/]+\/(board|ready)$/,
  /^community-presets\/official$/,
];

/** By the path of the list, relative to the API. */
export const hasOrder = (path: string): boolean => ORDERED.some((list) => list.test(path));

type Placed = { sortOrder?: unknown; createdAt?: unknown; clockedInAt?: unknown };

/** What decides where a row stands. Those that have none of it are all equal. */
const placeOf = ({ sortOrder, createdAt, clockedInAt }: Placed) =>
  sortOrder ?? createdAt ?? clockedInAt;

/**
 * The whole list as it is when one of its pages is cut out. With each page, equal rows have moved up by one: at each
 * border one of them is lost, always the same one until somebody asks for pages of another size.
 */
export function inListOrder<T extends object>(
  path: string,
  rows: readonly T[],
  page: number,
): readonly T[] {
  const list = hasOrder(path) ? rows : [...rows].reverse();
  const moved: T[] = [];
  for (let start = 0, end = 0; start < list.length; start = end) {
    while (end < list.length && placeOf(list[end] as Placed) === placeOf(list[start] as Placed))
      end += 1;
    const equal = list.slice(start, end);
    const ahead = (page - 1) % equal.length;
    moved.push(...equal.slice(ahead), ...equal.slice(0, ahead));
  }
  return moved;
}
