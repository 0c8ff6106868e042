import { partName } from '@/domain/orders/comboParts';
import { wishesText } from '@/domain/orders/dishWishes';
import type { PosOrder } from '@/domain/orders/types';
import type { KitchenTicketLine } from '../documents/formatKitchenTicket';
import { itemName, labelledOption } from '../documents/printedNames';
import { plainName } from '../print-jobs/serversTicket';

type Item = PosOrder['items'][number];

type Known = {
  /** It came out here before. */
  isOut: (item: Item) => boolean;
  /** Its guests have not given it back. */
  isKept: (item: Item) => boolean;
};

/** What has a line of its own: each dish, and some of the options. */
type Entry = { item: Item; name: string; quantity: number; isOption: boolean; wishes: string[] };

/**
 * The dishes of an order that a paper lists by their names. Of those that are called the same, a line stands for the
 * one that is wanted in the same way, and rather for one that is still to be cooked. A line that may stand for such a
 * one is never taken for a dish that went back: then it stands for none.
 */
export function dishesOfLines(
  lines: readonly KitchenTicketLine[],
  items: readonly Item[],
  { isOut, isKept }: Known,
): ReadonlyMap<KitchenTicketLine, Item> {
  const listed = new Set(lines.map(({ item }) => item?.id));
  const underDishes = lines.flatMap(({ options = [] }) => options.map(plainName));
  const entries = items
    .filter(({ id }) => !listed.has(id))
    .flatMap(entriesOf)
    .filter((entry) => !(entry.isOption && underDishes.some((text) => text.includes(entry.name))));
  const isCalledLike = (line: KitchenTicketLine) => {
    const name = plainName(line.name);
    return (entry: Entry) => entry.name === name;
  };
  const distance = (line: KitchenTicketLine, entry: Entry) =>
    8 * differences(line, entry) +
    4 * Number(entry.isOption) +
    2 * Number(isOut(entry.item)) +
    Number(!isKept(entry.item));
  const pairs = lines
    .filter(({ item }) => !item)
    .flatMap((line) =>
      entries
        .filter(isCalledLike(line))
        .filter(({ quantity }) => quantity === line.quantity)
        .map((entry) => ({ line, entry, distance: distance(line, entry) })),
    )
    .sort((a, b) => a.distance - b.distance);

  const found = new Map<KitchenTicketLine, Entry>();
  const left = new Set(entries);
  for (const { line, entry } of pairs) {
    if (!found.has(line) && left.delete(entry)) found.set(line, entry);
  }
  // The service may have added what was ordered later to an earlier line, part of which came out.
  const mayMean = (line: KitchenTicketLine) => (entry: Entry) =>
    isKept(entry.item) && !(isOut(entry.item) && entry.quantity === line.quantity);
  const isInDoubt = (line: KitchenTicketLine) =>
    [...left].filter(isCalledLike(line)).some(mayMean(line));
  return new Map(
    [...found]
      .filter(([line, { item }]) => isKept(item) || !isInDoubt(line))
      .map(([line, { item }]) => [line, item]),
  );
}

const entriesOf = (item: Item): Entry[] => [
  {
    item,
    name: plainName(itemName(item)),
    quantity: item.quantity,
    isOption: false,
    wishes: [...item.options.map(labelledOption), ...(item.components ?? []).map(partName)]
      .concat(wishesText(item) ?? [])
      .map(plainName),
  },
  ...item.options.map((option) => ({
    item,
    name: plainName(labelledOption(option)),
    quantity: option.quantity * item.quantity,
    isOption: true,
    wishes: [],
  })),
];

/** Services write "2x" before some, and put several in one text. */
function differences({ options = [], note }: KitchenTicketLine, { wishes }: Entry): number {
  const said = [...options, note ?? ''].map(plainName).filter(Boolean);
  const unsaid = wishes.filter((wish) => !said.some((text) => text.includes(wish)));
  const others = said.filter((text) => !wishes.some((wish) => text.includes(wish)));
  return unsaid.length + others.length;
}
