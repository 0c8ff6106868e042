import type Decimal from 'decimal.js';
import { formatCLP, formatMeasure, toSafeDecimal } from '@/core/money/money';
import { wholePesos } from '@/core/money/wholePesos';
import {
  groupByTicketPriority,
  splitOptionsByPriority,
} from '@/domain/kitchen/routing/kitchenUnits';
import { isRemoval } from '@/domain/orders/optionNames';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { Whole } from '@/domain/orders/Whole';
import { countedOption, countedPart, itemName, labelledOption } from './printedNames';

/**
 * Amounts are decimal text, in whole pesos. `quantity` times `unitPrice`, and what stands beside the
 * options, make `lineTotal`; those of all lines make the subtotal.
 */
export type ReceiptLine = {
  name: string;
  quantity: number;
  unitPrice: string;
  lineTotal: string;
  /** A new priority group starts here. */
  groupBreakBefore?: true;
  options?: string[];
};

type Item = PrintedOrder['items'][number];
type Option = Item['options'][number];

/** Options with a line of their own stay under their dish: the customer checks dish by dish. */
export function receiptLines(items: readonly Item[], hidePrices = false): Whole<ReceiptLine>[] {
  const count = hidePrices ? plainLine : pricedLine;
  const groups = groupByTicketPriority(items);
  const totals = wholePesos(groups.map(({ item }) => toSafeDecimal(item.lineTotal)));
  return groups.flatMap(({ item, groupBreakBefore }, index) => {
    const { inline, promoted } = splitOptionsByPriority(item.options.map(ofAllDishes(item)));
    const lineTotal = toSafeDecimal(totals[index]).minus(sumOf(promoted));
    const dish = { ...item, name: itemName(item), price: lineTotal.minus(sumOf(inline)) };
    return [
      {
        ...count(dish),
        lineTotal: lineTotal.toFixed(2),
        groupBreakBefore: groupBreakBefore || undefined,
        options: [
          ...(item.components ?? []).map(countedPart),
          ...inline.map(hidePrices ? countedOption : pricedOption),
        ],
      },
      ...promoted.map((option) => ({
        ...count(option),
        lineTotal: option.price.toFixed(2),
        groupBreakBefore: undefined,
        options: undefined,
      })),
    ];
  });
}

/** Options are chosen and priced for one dish. */
const ofAllDishes =
  ({ quantity }: Item) =>
  (option: Option) => ({
    ...option,
    name: labelledOption(option),
    quantity: isRemoval(labelledOption(option)) ? option.quantity : option.quantity * quantity,
    price: toSafeDecimal(option.lineTotal).times(quantity).round(),
  });

type Priced = Pick<Option, 'quantity' | 'unitPrice'> & { name: string; price: Decimal };
type PricedOption = Option & Priced;

const sumOf = (options: readonly PricedOption[]) =>
  options.reduce((sum, { price }) => sum.plus(price), toSafeDecimal(0));

const pricedOption = (option: PricedOption) =>
  option.price.isZero()
    ? countedOption(option)
    : `${countedOption(option)} (${formatCLP(option.price)})`;

const plainLine = ({ name, quantity, unitPrice }: Priced) => ({
  name,
  quantity,
  unitPrice: String(unitPrice),
});

/** Three of which only one is paid have no price for each: the name counts them, as one thing. */
function pricedLine({ name, quantity, unitPrice, price }: Priced) {
  const isEachPaid = toSafeDecimal(unitPrice).times(quantity).equals(price);
  if (isEachPaid || price.isZero()) {
    return { name, quantity, unitPrice: price.div(quantity).toFixed(2) };
  }
  const counted = quantity === 1 ? name : `${name} (${formatMeasure(quantity)})`;
  return { name: counted, quantity: 1, unitPrice: price.toFixed(2) };
}
