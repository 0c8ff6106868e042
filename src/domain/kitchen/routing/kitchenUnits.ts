type Prioritised = { ticketPriority?: number | null };

export type Grouped<Item> = {
  item: Item;
  /** A new priority group starts here. */
  groupBreakBefore: boolean;
};

export type KitchenUnit<Item, Option> = { groupBreakBefore: boolean } & (
  | { kind: 'item'; item: Item /** Printed under the line. */; inline: Option[] }
  | { kind: 'option'; item: Item; option: Option }
);

/** What has no priority comes last. */
const rank = ({ ticketPriority }: Prioritised) => ticketPriority || Number.POSITIVE_INFINITY;

const optionPriority = ({ ticketPriority }: Prioritised) => ticketPriority ?? 1;

/** Options from priority 2 on are promoted: they get a line of their own. */
export function splitOptionsByPriority<Option extends Prioritised>(options: readonly Option[]) {
  return {
    inline: options.filter((option) => optionPriority(option) <= 1),
    promoted: options
      .filter((option) => optionPriority(option) > 1)
      .sort((a, b) => optionPriority(a) - optionPriority(b)),
  };
}

/** In the order in which the kitchen starts them; equal priorities keep theirs. */
export function groupByTicketPriority<Item extends Prioritised>(
  items: readonly Item[],
): Grouped<Item>[] {
  const ranked = items.map((item) => ({ item, rank: rank(item) }));
  // Two items without a priority have no difference to sort by.
  ranked.sort((a, b) => (a.rank === b.rank ? 0 : a.rank - b.rank));
  return ranked.map(({ item, rank }, index) => ({
    item,
    groupBreakBefore: index > 0 && rank !== ranked[index - 1]?.rank,
  }));
}

export function buildKitchenUnits<Item extends Prioritised, Option extends Prioritised>(
  items: readonly Item[],
  optionsOf: (item: Item) => readonly Option[],
): KitchenUnit<Item, Option>[] {
  const units = items.flatMap((item) => {
    const { inline, promoted } = splitOptionsByPriority(optionsOf(item));
    return [
      { ticketPriority: item.ticketPriority, unit: { kind: 'item' as const, item, inline } },
      ...promoted.map((option) => ({
        ticketPriority: option.ticketPriority,
        unit: { kind: 'option' as const, item, option },
      })),
    ];
  });
  return groupByTicketPriority(units).map(({ item: { unit }, groupBreakBefore }) => ({
    ...unit,
    groupBreakBefore,
  }));
}
