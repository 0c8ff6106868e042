/*
 * Turns the extra cost of a payment method into SURCHARGE adjustments on the order. Such an
 * adjustment starts without a paymentId and counts as unpaid until payOwnSurcharge ties it to a
 * completed payment. Both routes first drop the unpaid ones and then work out new ones, so asking
 * repeatedly doesn't pile them up, while paid ones stay.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import type { Adjustment, Order, Payment } from '../records/sales';
import type { State } from '../state';
import { changed, isOpen, orderNamed } from './orderBook';
import { branchMethodOf } from './paymentMethods';
import { balanceOf, roundedIn } from './pricing';

/**
 * The only mark that tells these adjustments from those entered by hand. removeUnpaid and
 * payOwnSurcharge both rely on it.
 */
const REASON = 'PAYMENT_SURCHARGE';

const oneMethod = z.strictObject({ paymentMethodId: z.string() });
const severalLines = z.strictObject({
  lines: z.array(z.strictObject({ paymentMethodId: z.string(), baseAmount: z.number().min(0) })),
});

function openOrder(service: Service, c: Request): Order {
  const order = orderNamed(service, c);
  if (!isOpen(order)) throw new Refusal(409, 'POS_ORDER_CLOSED', 'La orden está cerrada.');
  return order;
}

function surchargeOn(state: State, order: Order, methodId: string, base: Decimal): Decimal {
  const method = branchMethodOf(state, order.locationId, methodId);
  // A branch without a record for the method charges nothing. A base of zero costs nothing either,
  // even where the surcharge is FIXED.
  if (!method?.surchargeEnabled || base.isZero()) return new Decimal(0);
  if (method.surchargeMode === 'FIXED') return new Decimal(method.surchargeValue);
  // The base includes tax, and PRE_TAX takes it out first. For a base of 100, a surcharge of 3 and
  // a tax rate of 16, that gives 300 / 116, about 2.59, against 300 / 100 = 3 otherwise.
  const taxFactor = method.surchargeApplication === 'PRE_TAX' ? 100 + order.taxRate : 100;
  return roundedIn(order, base.times(method.surchargeValue).dividedBy(taxFactor));
}

/** Those that no payment has brought in yet are asked for anew. Answers the others. */
function removeUnpaid(order: Order): Adjustment[] {
  order.adjustments = order.adjustments.filter(
    ({ reason, paymentId }) => reason !== REASON || paymentId,
  );
  // With the unpaid ones gone, only paid surcharges can match. The result is a new array, so a
  // caller may take entries out of it without touching the order.
  return order.adjustments.filter(({ reason }) => reason === REASON);
}

function addSurcharge(
  { clock }: Service,
  order: Order,
  amount: Decimal,
  paymentMethodId: string,
): void {
  if (amount.isZero()) return;
  order.adjustments.push({
    id: newId(),
    offlineId: null,
    orderItemId: null,
    type: 'SURCHARGE',
    mode: 'FIXED',
    value: amount.toFixed(2),
    reason: REASON,
    paymentMethodId,
    createdAt: clock.iso(),
  });
}

/** A payment brings the surcharge of its method with it. A till that sold alone has named no method. */
export function payOwnSurcharge(order: Order, { id, paymentMethodId }: Payment): void {
  // Ties only the first unpaid match, so two lines of one method hand over their surcharges one
  // payment at a time.
  const own = order.adjustments.find(
    (one) =>
      one.reason === REASON &&
      !one.paymentId &&
      (one.paymentMethodId ?? paymentMethodId) === paymentMethodId,
  );
  if (own) own.paymentId = id;
}

/**
 * What a payment method costs extra becomes part of the order. Asked again, it takes the place of the last one
 * that wasn't paid.
 */
export const paymentSurcharges: Flow = (api, service) => {
  api.post('/pos-orders/:id/payment-surcharge', async (c) => {
    const { paymentMethodId } = await readBody(c, oneMethod);
    const order = openOrder(service, c);
    // Has to happen before balanceOf, or the new surcharge would be worked out on a balance that
    // still contains the old one.
    removeUnpaid(order);
    const amount = surchargeOn(service.state, order, paymentMethodId, balanceOf(order));
    addSurcharge(service, order, amount, paymentMethodId);
    return c.json(changed(service, order));
  });

  api.post('/pos-orders/:id/payment-surcharge/lines', async (c) => {
    const { lines } = await readBody(c, severalLines);
    const order = openOrder(service, c);
    const paid = removeUnpaid(order);
    const charged = new Set<string>();
    const amounts = lines.map(({ paymentMethodId, baseAmount }) => {
      const method = branchMethodOf(service.state, order.locationId, paymentMethodId);
      // A FIXED surcharge is asked once per method and request; further lines of that method
      // answer 0. Percentages are charged on each line.
      const isCharged = method?.surchargeMode === 'FIXED' && charged.has(paymentMethodId);
      if (isCharged) return new Decimal(0);
      // A line with a base of 0 costs nothing, so it mustn't use up the one FIXED charge of its
      // method.
      if (baseAmount > 0) charged.add(paymentMethodId);
      const own = paid.findIndex((one) => one.paymentMethodId === paymentMethodId);
      // A surcharge that is already paid answers for one line and is then taken out of the list.
      // With 3.00 paid on a percentage method and two lines for it, the first answers 3.00 and the
      // second is worked out anew.
      if (own >= 0) return new Decimal(paid.splice(own, 1)[0]?.value ?? 0);
      const amount = surchargeOn(service.state, order, paymentMethodId, new Decimal(baseAmount));
      addSurcharge(service, order, amount, paymentMethodId);
      return amount;
    });
    changed(service, order);
    return c.json({ lines: amounts.map((amount) => ({ surchargeAmount: amount.toFixed(2) })) });
  });
};
