/*
 * Works out what the kitchen printers write for an order, or for a round added to it later.
 * kitchenPapers divides the items among printers with byPrinter, has writePaper build a paper for
 * each part, and then adds labels or turns the text into capitals, as the settings say. Within a
 * paper, linesOf puts dishes and the options that earn a line of their own in order of priority.
 * Nothing is stored or sent here: the caller gets each paper with its printer's id.
 */
import type { DishWishes } from '@/domain/orders/dishWishes';
import { DINING_MODE_LABELS } from '@/domain/orders/labels/diningModeLabels';
import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import type { KitchenTicketModel } from '@/printing/documents/formatKitchenTicket';
import type { Service } from '../engine/service';
import type { PrinterRow } from '../records/printing';
import type { Order, OrderItem, OrderItemOption } from '../records/sales';
import { rowsOf, type State } from '../state';

type Line = KitchenTicketModel['lines'][number];

/** The service may run in another time zone than the kitchen, whose printer writes the time by itself. */
type Paper = Omit<KitchenTicketModel, 'issuedAtLabel'>;

/** What was left out of a dish is stored under its plain name. */
export const optionText = ({ isRemoval, optionNameSnapshot: name }: OrderItemOption): string =>
  isRemoval && !/^sin /i.test(name) ? `Sin ${name}` : name;

/** The papers of an order, or of what was added to it, each with the printer that it is for. */
export function kitchenPapers(
  { state, settings, clock }: Service,
  order: Order,
  round?: readonly OrderItem[],
): { printerId: string; paper: Paper }[] {
  // `includes` compares by identity, so a round must hold the order's own item objects and not
  // copies. With three items in the order, a round of the last one is later; a round of all three
  // is not.
  const isLater = round !== undefined && order.items.some((item) => !round.includes(item));
  // A round carries the time at which it is written, since the order itself may have been placed
  // long before.
  const createdAt = round ? clock.iso() : order.createdAt;
  const items = round ?? order.items;
  const written = (part: readonly OrderItem[], printer: PrinterRow): Paper => {
    // A copy of the order that holds just this printer's items, so the real order keeps all of its
    // own.
    const paper = writePaper(state, { ...order, createdAt, items: [...part] });
    // Plain tickets leave here, before the labels are set, so their round and station labels stay
    // null as writePaper made them.
    if (settings.writesPlainTickets) return inCapitals(paper);
    return {
      ...paper,
      roundLabel: isLater ? KITCHEN_ROUND_LABEL : null,
      stationLabel: (settings.dividesKitchenTickets && printer.printStation) || null,
    };
  };
  return [...byPrinter(state, order.locationId, items, settings.dividesKitchenTickets)].map(
    ([printer, part]) => ({ printerId: printer.id, paper: written(part, printer) }),
  );
}

/** What belongs to no printer comes out nowhere. */
function byPrinter(
  state: State,
  branchId: string,
  items: readonly OrderItem[],
  isDivided: boolean,
): Map<PrinterRow, OrderItem[]> {
  const branch = state.branches.get(branchId);
  const printers = rowsOf(state.printers, branch?.tenantId ?? '').filter(
    (printer) => printer.branchId === branchId && printer.isActive && !printer.deletedAt,
  );
  // Looked up among the branch's active printers, so a default that was switched off or deleted
  // counts as none.
  const chosen = printers.find(({ id }) => id === branch?.settings.defaultKitchenPrinterId);
  const parts = new Map<PrinterRow, OrderItem[]>();
  for (const item of items) {
    const station = nameOf(item.printStation);
    // The test of `station` matters: without it, an item that has no station would match the first
    // printer that has none either.
    const own = printers.find(({ printStation }) => station && nameOf(printStation) === station);
    // With BAR and a default printer, an item for " bar " goes to BAR when tickets are divided and
    // to the default when not. A station without a printer falls back to the default as well.
    const printer = (isDivided && own) || chosen;
    if (printer) parts.set(printer, [...(parts.get(printer) ?? []), item]);
  }
  return parts;
}

const nameOf = (station: string | null | undefined) => station?.trim().toUpperCase();

export const writePaper = (state: State, order: Order): Paper => ({
  orderNumber: order.orderNumber,
  pickupCode: order.qrToken || `KOVA:ORDER:${order.id}`,
  orderName: order.orderName,
  issuedAt: order.createdAt,
  diningMode: DINING_MODE_LABELS[order.diningMode],
  tableLabel: state.tables.get(order.tableId ?? '')?.code ?? null,
  stationLabel: null,
  roundLabel: null,
  deliveryAddress: order.deliveryAddress,
  lines: linesOf(order.items),
  note: order.notes,
});

/** In the order in which a kitchen begins with them; what has no priority comes last. */
function linesOf(items: readonly OrderItem[]): Line[] {
  // Each dish gives one line, plus one for each option that hasOwnLine picks. Such an option is
  // counted over all the dishes: 2 of it on 3 dishes make a line of 6.
  const lines = items.flatMap((item) => [
    { priority: item.ticketPriority, line: dishLine(item) },
    ...item.options
      .filter(hasOwnLine)
      .sort((a, b) => a.ticketPriority - b.ticketPriority)
      .map((option) => ({ priority: option.ticketPriority, line: optionLine(option, item) })),
  ]);
  // Priority 0 means none and ranks last: 2, 0, 1 come out as 1, 2, 0. Equal ranks keep the order
  // in which they were ordered, as the sort is stable.
  const rankOf = ({ priority }: { priority: number }) => priority || Number.MAX_SAFE_INTEGER;
  return lines
    .sort((a, b) => rankOf(a) - rankOf(b))
    .map(({ line, priority }, index, sorted) => {
      // A break goes before a line whose priority differs from the one above, so priorities 1, 1,
      // 2 get a single break, before the 2. The first line has nothing above it and gets none.
      const before = sorted[index - 1];
      return before && before.priority !== priority ? { ...line, groupBreakBefore: true } : line;
    });
}

/** What is left out stays with its dish. */
const hasOwnLine = (option: OrderItemOption) =>
  option.ticketPriority > 1 && !/^sin /i.test(optionText(option));

/**
 * Number drops the trailing zeros of a measure, so "0.500" with unit kg reads "0.5 kg". Components
 * come before the options, and both keep their quantity per dish.
 */
const dishLine = (item: OrderItem): Line => ({
  name: [
    item.variantNameSnapshot
      ? `${item.productNameSnapshot} (${item.variantNameSnapshot})`
      : item.productNameSnapshot,
    item.measureQuantity && `${Number(item.measureQuantity)} ${item.measureUnit ?? ''}`.trim(),
  ]
    .filter(Boolean)
    .join(' · '),
  quantity: item.quantity,
  options: [
    ...item.components.map((part) => {
      const { productNameSnapshot: name, variantNameSnapshot: variant, quantity } = part;
      return counted(variant ? `${name} (${variant})` : name, quantity);
    }),
    ...item.options
      .filter((option) => !hasOwnLine(option))
      .map((option) => counted(labelled(option), option.quantity)),
  ],
  ...(wishOf(item) && { note: wishOf(item) }),
});

function wishOf(item: OrderItem): string | undefined {
  // The Record type asks for every key of DishWishes, so a wish added there won't compile until it
  // is given a text here.
  const texts: Record<keyof DishWishes, string | null | undefined> = { notes: item.notes };
  return Object.values(texts).filter(Boolean).join(' · ') || undefined;
}

/** Guests choose options for each dish. */
const optionLine = (option: OrderItemOption, item: OrderItem): Line => ({
  name: labelled(option),
  quantity: option.quantity * item.quantity,
});

const labelled = (option: OrderItemOption) =>
  [optionText(option), option.label].filter(Boolean).join(' · ');

/**
 * A single one goes without a number: 1 gives "Queso", 2 gives "2x Queso".
 */
const counted = (name: string, quantity: number) => (quantity > 1 ? `${quantity}x ${name}` : name);

/**
 * Capitals reach the dish names and their options; notes, order name and address stay as they were
 * typed.
 */
const inCapitals = (paper: Paper): Paper => ({
  ...paper,
  lines: paper.lines.map((line) => ({
    ...line,
    name: line.name.toUpperCase(),
    options: line.options?.map((option) => option.toUpperCase()),
  })),
});
