import type Decimal from 'decimal.js';
import { serviceNow } from '@/core/dates/serviceClock';
import { toDecimal } from '@/core/money/money';
import { wishesOf } from './dishWishes';
import { countChargedUnits, draftItemPrice } from './linePrice';
import { isRemoval } from './optionNames';
import {
  type PrintedDish,
  type PrintedOption,
  type PrintedOrder,
  printedOrder,
} from './printedOrder';
import type { DraftItem, DraftItemOption, PosOrder } from './types';
import type { Whole } from './Whole';

/** What papers say of a sale has to be here, too: they may come out before the service knows of it. */
type SoldCart = Whole<Pick<PosOrder, 'orderName' | 'diningMode' | 'tableId' | 'notes'>> & {
  committedOfflineId: string | null;
  items: readonly DraftItem[];
  subtotal: Decimal;
  discountTotal: Decimal;
  depositTotal: Decimal;
  total: Decimal;
};

/** The id on tickets of a sale that the server doesn't know yet. */
export const OFFLINE_ORDER_ID = 'offline';

/** A ticket's view of a cart that the server doesn't have as an order of its own. */
export function buildOfflinePrintOrder(cart: SoldCart): Whole<PrintedOrder> {
  // In the kitchen, it hangs beside tickets that the service has dated.
  const now = new Date(serviceNow()).toISOString();
  const account = {
    id: OFFLINE_ORDER_ID,
    status: undefined,
    channel: undefined,
    orderNumber: null,
    orderName: cart.orderName,
    qrToken: null,
    diningMode: cart.diningMode,
    tableId: cart.tableId,
    deliveryAddress: null,
    notes: cart.notes,
  };
  return printedOrder(account, {
    offlineId: cart.committedOfflineId,
    subtotal: cart.subtotal.toFixed(2),
    discountTotal: cart.discountTotal.toFixed(2),
    taxTotal: '0',
    taxModeSnapshot: undefined,
    depositTotal: cart.depositTotal.toFixed(2),
    total: cart.total.toFixed(2),
    amountPaid: undefined,
    paidOnWeb: undefined,
    paid: undefined,
    items: cart.items.map((line, index) => printDish(line, `${OFFLINE_ORDER_ID}-${index}`)),
    createdAt: now,
    updatedAt: now,
  });
}

const printDish = (line: DraftItem, id: string): Whole<PrintedDish> => ({
  id,
  productId: line.productId,
  productNameSnapshot: line.name,
  variantNameSnapshot: null,
  quantity: line.quantity,
  unitPrice: line.unitPrice,
  lineTotal: draftItemPrice(line).toFixed(2),
  measureQuantity: line.measureQuantity?.toString() ?? null,
  measureUnit: line.measureUnit ?? null,
  ...wishesOf(line),
  ticketPriority: 0,
  printStation: undefined,
  components: line.bundleParts,
  options: [...comboChoices(line), ...pricedOptions(line)].map(printOption),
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

const printOption = ({
  optionId,
  quantity,
  priceDelta,
  price,
  name,
  ticketPriority = 1,
}: PrintedChoice): Whole<PrintedDish['options'][number]> => ({
  modifierOptionId: optionId,
  quantity,
  unitPrice: priceDelta,
  lineTotal: price,
  optionNameSnapshot: name,
  label: null,
  isRemoval: undefined,
  ticketPriority,
});
