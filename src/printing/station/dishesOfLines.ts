import { partName } from '@/domain/orders/comboParts';
import { wishesText } from '@/domain/orders/dishWishes';
import type { PosOrder } from '@/domain/orders/types';
import type { KitchenTicketLine } from '../documents/formatKitchenTicket';
import { itemName, labelledOption } from '../documents/printedNames';
import { countByName, nameOnPaper } from '../print-jobs/serversTicket';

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
 * one that is wanted in the same way, and rather for one that is still to be cooked; of several such ones, for the first.
 * A line that may stand for such a one is never taken for a dish that went back: then it stands for none.
 */
export function dishesOfLines(
  lines: readonly KitchenTicketLine[],
  items: readonly Item[],
  known: Known,
): ReadonlyMap<KitchenTicketLine, Item> {
  const { isOut, isKept } = known;
  const entries = entriesBeside(lines, items);
  const found = findClosest(lines, entries, known);
  const taken = new Set(found.values());
  // The service may have added what was ordered later to an earlier line, part of which came out.
  const mayMean = (line: KitchenTicketLine, { item, quantity }: Entry) =>
    isKept(item) && !(isOut(item) && quantity === line.quantity);
  const isInDoubt = (line: KitchenTicketLine) =>
    entries.some((entry) => !taken.has(entry) && isCalledLike(line, entry) && mayMean(line, entry));
  return new Map(
    [...found]
      .filter(([line, { item }]) => isKept(item) || !isInDoubt(line))
      .map(([line, { item }]) => [line, item]),
  );
}

/**
 * Whether a paper lists all of these, and each as often as it was ordered: a round may name some of them, too. A line
 * that is called like none stands for one of those that are missing.
 */
export function listsAllOf(lines: readonly KitchenTicketLine[], items: readonly Item[]): boolean {
  const entries = entriesBeside(lines, items);
  const listed = countByName(lines);
  const ordered = countByName(entries);
  const missing = entries.filter(
    ({ name, isOption }) => !isOption && (listed.get(name) ?? 0) < (ordered.get(name) ?? 0),
  );
  return missing.length <= linesBeside(lines, items).length;
}

/** The lines that are called like none of these: services may write a name in their own way. */
export function linesBeside(lines: readonly KitchenTicketLine[], items: readonly Item[]) {
  const entries = items.flatMap(entriesOf);
  const names = new Set(entries.flatMap(({ name, wishes }) => [name, ...wishes]));
  return lines.filter(({ item, name }) => !item && !names.has(nameOnPaper(name)));
}

/** What may have a line of its own among these: no dish that one names by its id, and no option that stands under one. */
function entriesBeside(lines: readonly KitchenTicketLine[], items: readonly Item[]): Entry[] {
  const listed = new Set(lines.map(({ item }) => item?.id));
  const underDishes = lines.flatMap(({ options = [] }) => options.map(nameOnPaper));
  return items
    .filter(({ id }) => !listed.has(id))
    .flatMap(entriesOf)
    .filter(({ isOption, name }) => !(isOption && underDishes.some((text) => text.includes(name))));
}

/** Gives each line the entry that is most like it, the surest ones first. */
function findClosest(
  lines: readonly KitchenTicketLine[],
  entries: readonly Entry[],
  { isOut, isKept }: Known,
): ReadonlyMap<KitchenTicketLine, Entry> {
  // Each of these outweighs all that follow.
  const distance = (line: KitchenTicketLine, entry: Entry) =>
    8 * differences(line, entry) +
    4 * Number(entry.isOption) +
    2 * Number(isOut(entry.item)) +
    Number(!isKept(entry.item));
  const pairs = lines
    .filter(({ item }) => !item)
    .flatMap((line) =>
      entries
        .filter((entry) => isCalledLike(line, entry) && entry.quantity === line.quantity)
        .map((entry) => ({ line, entry, distance: distance(line, entry) })),
    )
    .sort((a, b) => a.distance - b.distance);
  const found = new Map<KitchenTicketLine, Entry>();
  const left = new Set(entries);
  for (const { line, entry } of pairs) {
    if (!found.has(line) && left.delete(entry)) found.set(line, entry);
  }
  return found;
}

const isCalledLike = (line: KitchenTicketLine, { name }: Entry) => nameOnPaper(line.name) === name;

const entriesOf = (item: Item): Entry[] => [
  {
    item,
    name: nameOnPaper(itemName(item)),
    quantity: item.quantity,
    isOption: false,
    wishes: [...item.options.map(labelledOption), ...(item.components ?? []).map(partName)]
      .concat(wishesText(item) ?? [])
      .map(nameOnPaper),
  },
  ...item.options.map((option) => ({
    item,
    name: nameOnPaper(labelledOption(option)),
    quantity: option.quantity * item.quantity,
    isOption: true,
    wishes: [],
  })),
];

/** Services write "2x" before some, and put several in one text. */
function differences({ options = [], note }: KitchenTicketLine, { wishes }: Entry): number {
  const said = [...options, note ?? ''].map(nameOnPaper).filter(Boolean);
  const unsaid = wishes.filter((wish) => !said.some((text) => text.includes(wish)));
  const others = said.filter((text) => !wishes.some((wish) => text.includes(wish)));
  return unsaid.length + others.length;
}
