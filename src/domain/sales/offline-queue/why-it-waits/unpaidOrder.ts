import { asSetNow } from '@/core/dates/serviceClock';
import { toDecimal } from '@/core/money/money';
import type { ServerAmount } from '@/domain/orders/types';
import { cartDiscountAmount } from '../../cart/cartTotals';
import { sentDiscount } from '../../cart/sentDiscount';
import { type QueuedSale, toldPricesOf } from '../storage/queuedSale';

/*
 * An order that waits and isn't paid has guests who wait. It goes out by itself while that is what they expect, and
 * otherwise people decide. These are all its ends:
 *
 *   it opens an account at its table        the table is as free as it was           whereItGoes
 *   it joins the account that it is for     wherever that has moved                  whereItGoes
 *   people say where it goes                its account is over, or others sit there waysOut
 *                                           or its guests have ordered it again elsewhere
 *   people say what becomes of it           it is of another business day            refuseOtherDay, waysOut
 *                                           or hours old, and its table was free     whereItGoes, waysOut
 *   what can be cooked goes out, and        a dish is refused                        withoutRefused, waysOut
 *   people decide about the rest
 *   people cancel it
 *
 * A sale that was paid is another matter: its money is in the till, so it goes up however late it is.
 */

/** The service has nothing of it yet, and nobody has paid for it. */
export const isUnpaidOrder = ({ order, orderId, payments }: QueuedSale) =>
  order !== undefined && orderId === undefined && payments.length === 0;

/** Nothing more happens to it by itself. */
export const isLeftToPeople = (sale: QueuedSale) =>
  isUnpaidOrder(sale) && sale.needsDecision === true;

/** Nobody knows whether they still sit at its table. */
export const hasLostGuests = ({ obstacle }: QueuedSale) =>
  obstacle === 'account' || obstacle === 'day';

/** When its guests ordered, or people have sent it on, by the clock that dates the accounts. */
export const wantedAt = ({ sentOnAt, kitchenTicket, createdAt }: QueuedSale) =>
  Date.parse(asSetNow(sentOnAt ?? kitchenTicket?.dishes.createdAt ?? createdAt));

/** What its guests will pay. Where nobody knows its options' prices, without them. */
export const costOf = (sale: QueuedSale): number =>
  sumOfDishes(sale).minus(discountOf(sale)).round().toNumber();

/** What its people have taken off that. */
export function discountOf(sale: QueuedSale): number {
  const discount = sale.adjustments.find(({ type }) => type === 'DISCOUNT');
  return discount ? cartDiscountAmount(discount, sumOfDishes(sale)).toNumber() : 0;
}

/** What they came to at the till, before discounts, deposits and a tax on top. */
export function sumOfDishes(sale: QueuedSale) {
  const lines =
    toldPricesOf(sale)?.map(({ lineTotal }) => toDecimal(lineTotal)) ??
    (sale.order?.items ?? []).map((item) => toDecimal(item.unitPrice).times(item.quantity));
  return lines.reduce((total, line) => total.plus(line), toDecimal(0));
}

/**
 * For an order that joins the account of others, or that may grow: its discount goes there as the sum that was on the
 * screen, as a percentage would also lower what it wasn't given for. `booked` is what its dishes cost by now.
 */
export const withDiscountAsSum = (sale: QueuedSale, booked?: ServerAmount) =>
  sale.adjustments
    .map((adjustment) =>
      adjustment.type === 'DISCOUNT'
        ? sentDiscount(adjustment, toDecimal(booked ?? sumOfDishes(sale)), { isOthersToo: true })
        : adjustment,
    )
    .filter(({ value }) => value > 0);
