import type Decimal from 'decimal.js';
import { serviceNow } from '@/core/dates/serviceClock';
import { toDecimal } from '@/core/money/money';
import { countChargedUnits, draftItemPrice } from './linePrice';
import { isRemoval } from './optionNames';
import type { PrintedOption, PrintedOrder } from './printedOrder';
import type {
  DraftItem,
  DraftItemOption,
  PosOrder,
  PosOrderItem,
  PosOrderItemOption,
} from './types';

type SoldCart = Pick<PosOrder, 'orderName' | 'diningMode' | 'notes'> & {
  committedOfflineId?: string | null;
  tableId?: string | null;
  items: readonly DraftItem[];
  subtotal: Decimal;
  discountTotal: Decimal;
  depositTotal: Decimal;
  total: Decimal;
};

/** The id on tickets of a sale that the server doesn't know yet. */
export const OFFLINE_ORDER_ID = 'offline';

/** A ticket's view of a cart that the server doesn't have as an order of its own. */
export function buildOfflinePrintOrder(cart: SoldCart): PrintedOrder {
  // In the kitchen, it hangs beside tickets that the service has dated.
  const now = new Date(serviceNow()).toISOString();
  return {
    id: OFFLINE_ORDER_ID,
    offlineId: cart.committedOfflineId,
    orderNumber: null,
    orderName: cart.orderName,
    diningMode: cart.diningMode,
    tableId: cart.tableId,
    notes: cart.notes,
    subtotal: cart.subtotal.toFixed(2),
    discountTotal: cart.discountTotal.toFixed(2),
    taxTotal: '0',
    depositTotal: cart.depositTotal.toFixed(2),
    total: cart.total.toFixed(2),
    qrToken: null,
    items: cart.items.map((line, index) => printItem(line, `${OFFLINE_ORDER_ID}-${index}`, now)),
    createdAt: now,
    updatedAt: now,
  };
}

const printItem = (line: DraftItem, id: string, createdAt: string): PosOrderItem => ({
  id,
  posOrderId: OFFLINE_ORDER_ID,
  productId: line.productId,
  variantId: line.variantId,
  productNameSnapshot: line.name,
  variantNameSnapshot: null,
  quantity: line.quantity,
  unitPrice: line.unitPrice,
  lineTotal: draftItemPrice(line).toFixed(2),
  measureQuantity: line.measureQuantity?.toString() ?? null,
  measureUnit: line.measureUnit ?? null,
  ...(line.notes && { notes: line.notes }),
  ticketPriority: 0,
  components: line.bundleParts,
  options: [...comboChoices(line), ...pricedOptions(line)].map((option, index) =>
    printOption(option, id, index, createdAt),
  ),
  createdAt,
});

/** A row for each, because what is left out must stand out from what is to be made. */
const comboChoices = ({ bundleSummary, bundleParts }: DraftItem): PrintedChoice[] =>
  (bundleSummary?.split(/, (?=sin |[^,:]+: )/) ?? [])
    // The parts name the rest, also what nobody had to choose.
    .filter((choice) => !bundleParts || isRemoval(choice))
    .map((name) => ({ optionId: '', name, quantity: 1, priceDelta: '0', price: '0' }));

/** What was chosen for a combo is no option with an id of its own. */
export const isComboChoice = ({ modifierOptionId }: PrintedOption) => !modifierOptionId;

type PrintedChoice = Omit<DraftItemOption, 'groupId'> & {
  /** For all its units, less the free ones. */
  price: string;
};

function pricedOptions(line: DraftItem): PrintedChoice[] {
  const { options, modifierFreeQuota, modifierFreePoolQuota } = line;
  const charged = countChargedUnits(options, modifierFreeQuota, modifierFreePoolQuota);
  return options.map((option, index) => ({
    ...option,
    price: toDecimal(option.priceDelta)
      .times(charged[index] ?? 0)
      .toFixed(2),
  }));
}

const printOption = (
  { optionId, quantity, priceDelta, price, name, ticketPriority = 1 }: PrintedChoice,
  itemId: string,
  index: number,
  createdAt: string,
): PosOrderItemOption => ({
  id: `${itemId}-o${index}`,
  posOrderItemId: itemId,
  modifierOptionId: optionId,
  quantity,
  unitPrice: priceDelta,
  lineTotal: price,
  optionNameSnapshot: name,
  label: null,
  ticketPriority,
  createdAt,
});
