/** How many chairs stand at each side of a drawn table; beyond 16 seats there is no room for more. */
export function chairsOf(seats: number) {
  const all = Math.max(0, seats);
  const top = Math.min(Math.ceil(all / 2), 5);
  const bottom = Math.min(all - top, 5);
  const rest = all - top - bottom;
  const left = Math.min(Math.ceil(rest / 2), 3);
  return { top, bottom, left, right: Math.min(rest - left, 3) };
}
