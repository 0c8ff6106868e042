/** Of several that are alike, the one that comes first. */
export const highest = <Item>(items: readonly Item[], figureOf: (item: Item) => number) =>
  items.reduce<Item | undefined>(
    (best, item) => (best && figureOf(item) <= figureOf(best) ? best : item),
    undefined,
  );
