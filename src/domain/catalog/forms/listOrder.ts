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
