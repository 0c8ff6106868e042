/** Answers the very same list when the element can't go there. */
export function moveItem<Item>(
  list: readonly Item[],
  position: number,
  delta: number,
): readonly Item[] {
  const target = position + delta;
  const isInside = (place: number) => place >= 0 && place < list.length;
  if (!isInside(position) || !isInside(target)) return list;
  const moved = [...list];
  moved.splice(target, 0, ...moved.splice(position, 1));
  return moved;
}

export const orderChanged = <Item>(before: readonly Item[], after: readonly Item[]) =>
  before.length !== after.length || before.some((item, position) => item !== after[position]);

type Move = { id: string; position: number; delta: number; at: number };

/** How long a row stays in hand after a move. */
const IN_HAND_MS = 1500;

/**
 * The place of the row that a tap on an arrow means. The row that was just moved has left its arrow behind
 * under the finger: the next tap there moves it on.
 */
export function movedPosition(
  ids: readonly string[],
  { position, delta, at }: Omit<Move, 'id'>,
  last: Move | null,
) {
  const isSameSpot = last?.position === position && last.delta === delta;
  if (!isSameSpot || at - last.at > IN_HAND_MS) return position;
  const inHand = ids.indexOf(last.id);
  return inHand < 0 ? position : inHand;
}
