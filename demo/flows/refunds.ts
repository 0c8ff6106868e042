/*
 * Registers two POST routes that give money back: one for a single payment, one for whatever is
 * left on the refundable payments of an order. Both answer a repeated offlineId with the refunds
 * stored before, then check the request and get the approval. Only then does giveBack change the
 * payment, the till, the stock and the loyalty book and store the refund. Last, closeIfRefunded
 * settles what becomes of the order, so facts about its earlier state have to be read before
 * giveBack runs.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { branchOf } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import type { Order, Payment, Refund } from '../records/sales';
import { put, rowsOf } from '../state';
import { needOrApproval } from './approvals';
import { bookCashMovement } from './cashMovements';
import { followLines } from './followLines';
import { cardOf, loadCard } from './giftCards';
import { isBeingCooked, tellKitchen } from './kitchenLines';
import { returnEarned } from './loyaltyBook';
import { changed, isOpen, moveOrder, orderNamed } from './orderBook';
import { methodAtBranch } from './payments';
import { isSettled } from './pricing';
import { paidBeyondParts } from './splitBook';
import { returnGoods } from './stockBook';
import { activeTill } from './tills';

const common = {
  reason: z.string().min(3),
  refundMethodId: z.string().optional(),
  evidenceUrls: z.array(z.url()).min(1).max(5).optional(),
  offlineId: z.string().optional(),
};
const paymentRefund = z.strictObject({
  ...common,
  amount: z.number().positive(),
  items: z
    .array(z.strictObject({ posOrderItemId: z.string(), quantity: z.int().min(1) }))
    .min(1)
    .optional(),
});
/**
 * Takes no amount and no items. The object is strict, so a body that names them is refused instead
 * of being refunded whole by surprise.
 */
const orderRefund = z.strictObject({ ...common, strategy: z.enum(['MIRROR', 'SINGLE']) });

type Details = Pick<z.infer<typeof paymentRefund>, keyof typeof common | 'items'>;

/**
 * A payment of 1000.00 with 300.00 given back has 700.00 left.
 */
const leftOf = ({ amount, refundedAmount }: Payment) => new Decimal(amount).minus(refundedAmount);

const isRefundable = ({ status }: Payment) =>
  status === 'COMPLETED' || status === 'PARTIALLY_REFUNDED';

/**
 * Keeps the tenant and the two people, who asked and who approved, out of the answer.
 */
const refundView = ({ tenantId, refundedBy, approvedBy, ...refund }: Refund) => refund;

/**
 * Finds what an earlier sending of the same request stored. One offlineId can match several
 * refunds, because a refund of the whole order writes it on the refund of each payment. Without an
 * offlineId a repeat can't be recognised.
 */
function refundsSentAs({ state }: Service, order: Order, offlineId: string | undefined): Refund[] {
  if (!offlineId) return [];
  return rowsOf(state.refunds, order.tenantId).filter((refund) => refund.offlineId === offlineId);
}

function checkItems({ state }: Service, order: Order, items: Details['items'] = []): void {
  const earlier = rowsOf(state.refunds, order.tenantId).flatMap((refund) => refund.items);
  for (const { posOrderItemId, quantity } of items) {
    const line = order.items.find(({ id }) => id === posOrderItemId);
    if (!line) throw new Refusal(400, 'REFUND_ITEM_NOT_IN_ORDER', 'El ítem no es de la orden.');
    // The sum starts at the quantity asked for now. With 2 of 3 returned before, asking for 1
    // makes 3 and passes, and asking for 2 makes 4 and is refused.
    const returned = earlier
      .filter((item) => item.posOrderItemId === posOrderItemId)
      .reduce((sum, item) => sum + item.quantity, quantity);
    if (returned > line.quantity) {
      throw new Refusal(409, 'REFUND_ITEM_EXCEEDS_QTY', 'Se devuelve más de lo vendido.');
    }
  }
}

/** Answers who allowed it. */
function checkRefund(service: Service, c: Request, order: Order, details: Details): string {
  const settings = service.state.branches.get(order.locationId)?.settings;
  if (settings?.requireRefundEvidence && !details.evidenceUrls) {
    throw new Refusal(400, 'REFUND_EVIDENCE_REQUIRED', 'Falta la evidencia.');
  }
  // Comes before the approval, so a request with wrong items is refused without asking who allows
  // it.
  checkItems(service, order, details.items);
  return needOrApproval(service, c, PERMISSIONS.POS_REFUND);
}

/** How the money of a payment goes back, and the gift card that gets it. */
function wayBack(
  service: Service,
  c: Request,
  { order, payment }: { order: Order; payment: Payment },
  { refundMethodId = payment.paymentMethodId }: Details,
) {
  // Without a chosen method the money goes back by the one it was paid with.
  const method = methodAtBranch(service.state, order, refundMethodId);
  const card = method.type === 'GIFT_CARD' ? cardOf(service, c.get('caller'), payment) : null;
  return { method, card };
}

/** Cash comes out of the till that the caller works at. */
function giveBack(
  service: Service,
  c: Request,
  {
    order,
    payment,
    amount,
    approvedBy,
  }: { order: Order; payment: Payment; amount: Decimal; approvedBy: string },
  details: Details,
): Refund {
  const caller = c.get('caller');
  const { method, card } = wayBack(service, c, { order, payment }, details);
  // The method, the card and the till are looked up before the first write, so a refusal here
  // leaves the payment as it was.
  const till = activeTill(service, caller, branchOf(caller));
  if (!till) throw new Refusal(409, 'POS_SESSION_NOT_OPEN', 'No hay caja abierta.');
  if (card) loadCard(card, amount);
  if (method.type === 'CASH') {
    const reason = `Reembolso de la orden #${order.orderNumber}`;
    bookCashMovement(service, till, { type: 'CASH_OUT', amount: amount.toFixed(2), reason });
  }
  // Either the whole refund is owed again, or no more of it than paidBeyondParts answers: of 500
  // with an answer of 200, only 200. It is worked out before the payment below changes, and adds
  // to what earlier refunds left in dueAgain.
  const dueAgain = service.settings.refundsAreOwedAgain
    ? amount
    : Decimal.min(amount, paidBeyondParts(service.state, order));
  payment.dueAgain = dueAgain.plus(payment.dueAgain ?? 0).toFixed(2);
  const refunded = amount.plus(payment.refundedAmount);
  payment.refundedAmount = refunded.toFixed(2);
  // Compares as numbers, so "1000" equals "1000.00". On a payment of 1000 with 300 given back, 700
  // more makes it REFUNDED and 200 more leaves it PARTIALLY_REFUNDED.
  payment.status = refunded.equals(payment.amount) ? 'REFUNDED' : 'PARTIALLY_REFUNDED';
  returnGoods(service, order, details.items ?? []);
  returnEarned(service, order, amount);
  // The session is the till that the caller works at now, which needn't be the one that took the
  // payment.
  return put(service.state.refunds, {
    id: newId(),
    tenantId: order.tenantId,
    posOrderId: order.id,
    paymentId: payment.id,
    sessionId: till.id,
    paymentMethodId: method.id,
    amount: amount.toFixed(2),
    reason: details.reason,
    evidenceUrls: details.evidenceUrls ?? [],
    items: details.items ?? [],
    offlineId: details.offlineId ?? null,
    refundedBy: caller.member.id,
    approvedBy,
    createdAt: service.clock.iso(),
  });
}

/**
 * The order moves to REFUNDED only when no reason to keep it is left, and one payment that can
 * still be refunded is such a reason. Needs wasOwed from before the refund, since the payments
 * have changed by now.
 */
function closeIfRefunded(service: Service, order: Order, wasOwed: boolean): void {
  // Whoever had paid a part of it owes all of it now.
  const isOwedAgain = wasOwed && service.settings.refundsAreOwedAgain;
  // What was paid on the web goes back there, and until then the customer waits for those dishes.
  const isKept = isOwedAgain || order.paidOnWeb !== undefined || order.payments.some(isRefundable);
  if (isKept) changed(service, order);
  else moveOrder(service, order, 'REFUNDED');
}

/** Nobody makes what was given back before, and the others may be ready. */
function takeOffScreens(service: Service, order: Order): void {
  if (!isBeingCooked(service.state, order)) followLines(service, order);
  tellKitchen(service, order, 'order:item_status');
}

/** Money goes back to the customer: of one payment, or of all of them. */
export const refunds: Flow = (api, service) => {
  api.post('/pos-orders/:id/payments/refund-order', async (c) => {
    const order = orderNamed(service, c);
    const { strategy, ...details } = await readBody(c, orderRefund);
    const known = refundsSentAs(service, order, details.offlineId);
    // Has to come before the search for refundable payments: the first sending left none, so a
    // repeat would get a 409 instead of its refunds.
    if (known.length) return c.json({ refunds: known.map(refundView) });
    const payments = order.payments.filter(isRefundable);
    if (!payments.length) {
      throw new Refusal(409, 'NO_REFUNDABLE_PAYMENTS', 'No queda nada por devolver.');
    }
    // MIRROR can do without a method, because wayBack falls back on that of each payment.
    if (strategy === 'SINGLE' && !details.refundMethodId) {
      throw new Refusal(400, 'REFUND_METHOD_REQUIRED', 'Falta el método de devolución.');
    }
    const approvedBy = checkRefund(service, c, order, details);
    const wasOwed = isOpen(order) && !isSettled(order);
    // All of it goes back, or nothing.
    for (const payment of payments) wayBack(service, c, { order, payment }, details);
    // The loop above has already tried the way back of each payment, so a method or card that is
    // refused stops the request before the first payment changes. A missing till stops it in the
    // first giveBack, also before any write.
    const made = payments.map((payment) =>
      giveBack(service, c, { order, payment, amount: leftOf(payment), approvedBy }, details),
    );
    closeIfRefunded(service, order, wasOwed);
    return c.json({ refunds: made.map(refundView) }, 201);
  });

  api.post('/pos-orders/:id/payments/:paymentId/refund', async (c) => {
    const order = orderNamed(service, c);
    const { amount, ...details } = await readBody(c, paymentRefund);
    const [known] = refundsSentAs(service, order, details.offlineId);
    if (known) return c.json(refundView(known));
    const payment = order.payments.find(({ id }) => id === c.req.param('paymentId'));
    if (!payment) throw new Refusal(404, 'PAYMENT_NOT_FOUND', 'El pago no existe.');
    if (!isRefundable(payment)) {
      throw new Refusal(409, 'PAYMENT_NOT_COMPLETED', 'El pago no se puede reembolsar.');
    }
    // Exactly what is left passes: with 700.00 left, 700 is accepted and 700.01 refused.
    if (leftOf(payment).lessThan(amount)) {
      throw new Refusal(409, 'REFUND_EXCEEDS_AMOUNT', 'El monto supera lo que queda por devolver.');
    }
    const approvedBy = checkRefund(service, c, order, details);
    const wasOwed = isOpen(order) && !isSettled(order);
    // Read before the refund, which may end the cooking. Only an order that was in the kitchen
    // until now has screens to update.
    const wasCooked = isBeingCooked(service.state, order);
    const made = giveBack(
      service,
      c,
      { order, payment, amount: new Decimal(amount).toDecimalPlaces(2), approvedBy },
      details,
    );
    closeIfRefunded(service, order, wasOwed);
    // Asked after closeIfRefunded, so isOpen sees the status that the refund left.
    if (wasCooked && isOpen(order)) takeOffScreens(service, order);
    return c.json(refundView(made), 201);
  });
};
