export type Span = { top: number; bottom: number };

const GAP = 8;

/** Where something of this height covers none of `taken`, as near to `preferred` as there is room. */
export function clearTop(
  height: number,
  preferred: number,
  room: Span,
  taken: readonly Span[],
): number | null {
  const isClear = (top: number) =>
    taken.every((span) => top + height <= span.top || top >= span.bottom);
  if (isClear(preferred)) return preferred;
  const besides = taken.flatMap(({ top, bottom }) => [top - GAP - height, bottom + GAP]);
  const [nearest = null] = besides
    .filter((top) => top >= room.top && top + height <= room.bottom && isClear(top))
    .sort((one, other) => Math.abs(one - preferred) - Math.abs(other - preferred));
  return nearest;
}
