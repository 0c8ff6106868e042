import { formatDateTime } from '@/core/dates/dates';
import type { BranchSettings } from '@/domain/branches/types';
import { buildKitchenUnits } from '@/domain/kitchen/routing/kitchenUnits';
import { wishesText } from '@/domain/orders/dishWishes';
import { DINING_MODE_LABELS, type DiningMode } from '@/domain/orders/labels/diningModeLabels';
import { offlineMarkOf } from '@/domain/orders/offlineMark';
import { isRemoval, optionName } from '@/domain/orders/optionNames';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { Whole } from '@/domain/orders/Whole';
import { orderPrintQr } from './orderCode';
import { countedOption, countedPart, itemName, labelledOption } from './printedNames';
import { type OrderedItem, orderedItem } from './stillOrdered';

export type KitchenFontSize = NonNullable<BranchSettings['kitchenTicketFontSize']>;

/** A kitchen ticket ready to print: it also travels as a print job, so it needs nothing else. */
export type KitchenTicketModel = {
  orderNumber: number | null;
  pickupCode: string;
  orderName: string | null;
  issuedAt: string;
  /** Print jobs of other senders may lack it. */
  issuedAtLabel?: string;
  /** As people read it, unlike on receipts. */
  diningMode: string | null;
  tableLabel: string | null;
  stationLabel: string | null;
  roundLabel: string | null;
  deliveryAddress: string | null;
  lines: KitchenTicketLine[];
  note: string | null;
  fontSize?: KitchenFontSize;
  /** The kitchen has it on paper already. */
  isCopy?: true;
  /** Nobody knows whether the kitchen has it on paper. A cook skips copies, and must not lose a dish. */
  mayBeRepeated?: true;
  /** Its dishes are for the guests of this branch, and the printer stands in another one. */
  branchName?: string;
  /** It waited for its printer so long that its dishes may have been served. */
  isOverdue?: true;
  /** Only in print jobs of other senders, like the phone. */
  customerName?: string | null;
  customerPhone?: string | null;
};

export type KitchenTicketLine = {
  name: string;
  quantity: number;
  /** A new priority group starts here. */
  groupBreakBefore?: true;
  options?: string[];
  note?: string;
  /** What it was made of, to see later whether that is still on the order. */
  item?: OrderedItem;
  /** Only in print jobs of other senders: ours name what is left out under its dish. */
  removedIngredient?: boolean;
};

/**
 * Its dish came out where it was sold, before the service had it, which then queues it like any other. Whoever takes
 * that has no other sign of it.
 */
export const isOut = ({ note }: KitchenTicketLine) => offlineMarkOf(note)?.isOnPaper === true;

export type KitchenTicketOptions = {
  tableLabel?: string | null;
  stationLabel?: string | null;
  roundLabel?: string | null;
  branchName?: string;
  fontSize?: KitchenFontSize | null;
  isCopy?: boolean;
  mayBeRepeated?: boolean;
  isOverdue?: boolean;
};

export const formatKitchenTicket = (
  order: PrintedOrder,
  options: KitchenTicketOptions = {},
): Whole<Omit<KitchenTicketModel, 'customerName' | 'customerPhone'>> => ({
  orderNumber: order.orderNumber,
  pickupCode: orderPrintQr(order),
  orderName: order.orderName,
  issuedAt: order.createdAt,
  issuedAtLabel: formatDateTime(order.createdAt),
  diningMode: diningModeLabel(order.diningMode),
  tableLabel: options.tableLabel ?? null,
  stationLabel: options.stationLabel ?? null,
  roundLabel: options.roundLabel ?? null,
  deliveryAddress: order.deliveryAddress ?? null,
  lines: kitchenLines(order.items),
  note: order.notes,
  fontSize: options.fontSize || undefined,
  isCopy: options.isCopy || undefined,
  mayBeRepeated: options.mayBeRepeated || undefined,
  branchName: options.branchName,
  isOverdue: options.isOverdue || undefined,
});

const diningModeLabel = (mode: string | null | undefined) =>
  mode ? (DINING_MODE_LABELS[mode as DiningMode] ?? mode) : null;

type OwnLine = Whole<Omit<KitchenTicketLine, 'removedIngredient'>>;

const kitchenLines = (items: PrintedOrder['items']): OwnLine[] =>
  buildKitchenUnits(items, optionsForKitchen).map((unit) => {
    const { kind, item, groupBreakBefore } = unit;
    const marks = { groupBreakBefore: groupBreakBefore || undefined, item: orderedItem(item) };
    if (kind === 'option') {
      // Options are chosen per dish, and this line may stand far from its dish.
      const quantity = unit.option.quantity * item.quantity;
      const name = labelledOption(unit.option);
      return { name, quantity, ...marks, options: undefined, note: undefined };
    }
    return {
      name: itemName(item),
      quantity: item.quantity,
      ...marks,
      options: [...(item.components ?? []).map(countedPart), ...unit.inline.map(countedOption)],
      note: wishesText(item) ?? undefined,
    };
  });

/** What is left out stays with its dish, whatever the priority of its group. */
const optionsForKitchen = ({ options }: PrintedOrder['items'][number]) =>
  options.map((option) =>
    isRemoval(optionName(option)) ? { ...option, ticketPriority: 1 } : option,
  );
