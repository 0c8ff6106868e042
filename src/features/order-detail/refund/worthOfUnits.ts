import Decimal from 'decimal.js';
import { wholePesos } from '@/core/money/wholePesos';
import type { PosOrder, PosOrderItem } from '@/domain/orders/types';
import { amountOf, orderDiscount, sumOf } from './refundAmounts';

/** How many units of each line the customer gives back, by the line's id. */
export type ReturnedUnits = Readonly<Record<string, number>>;

type PaidOrder = Pick<
  PosOrder,
  'items' | 'discountTotal' | 'depositTotal' | 'taxTotal' | 'taxModeSnapshot'
>;

/** What the catalogue taxes a product with, in percent. */
export type TaxRateOf = (productId: string) => number;

type Payments = {
  /** What of the order went back before. */
  givenBack: Decimal;
  left: Decimal;
};

const netOf = ({ lineTotal, discountTotal }: PosOrderItem) =>
  amountOf(lineTotal).minus(amountOf(discountTotal));

/** Containers come back at what was left for them: no discount ever took anything off that. */
const depositOf = ({ depositTotal }: PosOrderItem) => amountOf(depositTotal);

/**
 * What the customer paid for the returned units, in whole pesos: with their options, taxes and deposits, less
 * the discounts of their line and their share of those of the whole order. It may have been more, up to `most`,
 * where the order doesn't tell: other lines may have earned its discount.
 */
export function worthOfUnits(
  order: PaidOrder,
  units: ReturnedUnits,
  { taxRateOf, ...payments }: Payments & { taxRateOf: TaxRateOf },
): { worth: number; most: number } {
  const { items } = order;
  const tax = taxOnTop(order, taxRateOf);
  const net = sumOf(items.map(netOf));
  const discount = orderDiscount(order);
  const paidNet = Decimal.max(net.minus(discount), 0);
  const paidFor = (item: PosOrderItem) => {
    const price = net.isZero() ? net : netOf(item).times(paidNet).div(net);
    return sumOf([price, tax.of(item), depositOf(item)]);
  };
  const lines = wholePesos(items.map(paidFor)).map((paid, index) => {
    const { id = '', quantity = 1 } = items[index] ?? {};
    return { paid, quantity, returned: units[id] ?? 0 };
  });
  const worth = toGiveBack(lines, payments);

  const areDepositsKnown = items.some(({ depositTotal }) => depositTotal != null);
  const unknownDeposit = amountOf(areDepositsKnown ? 0 : order.depositTotal);
  if (tax.isSure && discount.isZero() && unknownDeposit.isZero()) {
    return { worth: worth.toNumber(), most: worth.toNumber() };
  }
  const ofReturned = (amountIn: (item: PosOrderItem) => Decimal) =>
    sumOf(
      items.map((item) =>
        amountIn(item)
          .times(units[item.id] ?? 0)
          .div(item.quantity),
      ),
    );
  const most = sumOf([
    Decimal.min(ofReturned(netOf), paidNet),
    tax.isSure ? ofReturned(tax.of) : tax.total,
    ofReturned(depositOf),
    unknownDeposit,
  ]);
  return { worth: worth.toNumber(), most: Decimal.max(most.round(), worth).toNumber() };
}

/** With what was paid for all its units, in whole pesos. */
type Line = { paid: Decimal; quantity: number; returned: number };

/**
 * A third of $8.500 is $2.833, three times: whoever brings the last unit also gets the peso that this leaves,
 * of their lines or of the whole order.
 */
function toGiveBack(lines: readonly Line[], { givenBack, left }: Payments): Decimal {
  const returned = lines.filter((line) => line.returned > 0);
  const worth = sumOf(
    returned.map((line) => line.paid.times(line.returned).div(line.quantity).round()),
  );
  const lostOneByOne = sumOf(
    lines.map(({ paid, quantity }) => paid.minus(paid.div(quantity).round().times(quantity)).abs()),
  );
  const ofTheirLines = sumOf(returned.map(({ paid }) => paid)).minus(givenBack);
  const rest = [ofTheirLines, left]
    .map((amount) => amount.round())
    .find((amount) => amount.minus(worth).abs().lessThanOrEqualTo(lostOneByOne));
  return rest ?? worth;
}

/**
 * The order tells only the sum of what was added to its lines. Where the catalogue's rates make another one,
 * they have changed since, and the shares are a guess.
 */
function taxOnTop({ items, taxTotal, taxModeSnapshot }: PaidOrder, taxRateOf: TaxRateOf) {
  const total = amountOf(taxModeSnapshot === 'EXCLUSIVE' ? taxTotal : 0);
  // Before all discounts.
  const priceOf = ({ lineTotal }: PosOrderItem) => amountOf(lineTotal);
  const taxOf = (item: PosOrderItem) => priceOf(item).times(taxRateOf(item.productId)).div(100);
  const expected = sumOf(items.map(taxOf));
  const shareOf = expected.isZero() ? priceOf : taxOf;
  const shares = sumOf(items.map(shareOf));
  // Each may have been rounded by itself.
  const tolerated = Math.max(items.length / 2, 1);
  return {
    total,
    of: (item: PosOrderItem) => (shares.isZero() ? shares : shareOf(item).times(total).div(shares)),
    isSure: total.isZero() || expected.minus(total).abs().lessThanOrEqualTo(tolerated),
  };
}
