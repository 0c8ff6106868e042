/*
 * Takes payments for orders in two steps. addPayment checks the request and stores a PENDING
 * payment; completePayment marks it COMPLETED, ties its surcharge to it, and lets the order close
 * and earn loyalty. Settling a table runs both steps for each order there that still owes
 * something. The setting giftCardsPayAtOnce decides in which of the steps a gift card is charged,
 * so both places have to be kept in line.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { eachDetail, type PaymentDetailName } from '@/domain/sales/payments/tender/paymentDetails';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { recordHere } from '../engine/recordHere';
import { Refusal } from '../engine/refusal';
import type { Caller, Flow, Service } from '../engine/service';
import type { PaymentMethod } from '../records/catalog';
import type { Order, Payment } from '../records/sales';
import { rowsOf, type State } from '../state';
import { refuseCharge, refuseCompletion, refuseWaiterCharge } from './branchRules';
import { needCardCode, payWithGiftCard } from './giftCards';
import { earnLoyalty } from './loyaltyBook';
import {
  changed,
  closeIfSettled,
  isOpen,
  openOrdersAt,
  openTill,
  orderNamed,
  orderView,
} from './orderBook';
import { branchMethodOf } from './paymentMethods';
import { payOwnSurcharge } from './paymentSurcharges';
import { balanceOf, exceedsBalance, isReceived, isSettled } from './pricing';
import { liveSplitsOf } from './splitBook';
import { activeTill } from './tills';

/** What the service takes along of a payment. */
const details = {
  reference: z.string().optional(),
} satisfies Record<PaymentDetailName, z.ZodType>;

/**
 * amount is what goes towards the order and doesn't include the tip. offlineId is required,
 * because it is how a repeated request is recognised.
 */
const newPayment = z.strictObject({
  paymentMethodId: z.string(),
  amount: z.number().min(0),
  offlineId: z.string(),
  tip: z.number().positive().optional(),
  amountTendered: z.number().optional(),
  giftCardCode: z.string().optional(),
  ...details,
});
type NewPayment = z.infer<typeof newPayment>;

const tableSettlement = z.strictObject({
  tableId: z.string(),
  paymentMethodId: z.string(),
  tip: z.number().positive().optional(),
  offlineId: z.string(),
  ...details,
});

/**
 * Drops the fields that clients don't get. The listing adds sessionId back where a setting asks
 * for it.
 */
const paymentView = ({
  posOrderId,
  sessionId,
  chargedBy,
  giftCardCode,
  dueAgain,
  ...payment
}: Payment) => payment;

function needPending({ status }: Payment): void {
  if (status !== 'PENDING') {
    throw new Refusal(409, 'PAYMENT_NOT_PENDING', 'El pago ya está completo.');
  }
}

function refuseRepeated(service: Service, { tenant }: Caller, offlineId: string): void {
  // Searches the payments of all the tenant's orders, so an offlineId can't be used again on a
  // different order either.
  const known = rowsOf(service.state.orders, tenant.id)
    .flatMap((order) => order.payments)
    .find((payment) => payment.offlineId === offlineId);
  if (!known) return;
  // With this setting, a repeat of a payment that is no longer PENDING is refused as
  // PAYMENT_NOT_PENDING; one that is still PENDING goes on to the refusal below.
  if (service.settings.repeatedPaymentsAreNotPending) needPending(known);
  throw new Refusal(409, 'PAYMENT_DUPLICATE_OFFLINE_ID', 'El pago ya existe.', {
    fields: service.settings.conflictsNameTheRecord ? { paymentId: known.id } : {},
  });
}

type Sold = Pick<Order, 'tenantId' | 'locationId'>;

export function methodAtBranch(state: State, order: Sold, id: string): PaymentMethod {
  const method = state.paymentMethods.get(id);
  // Comparing with false lets a branch without a record for this method take it; only an explicit
  // isEnabled of false rules it out.
  const isOffered =
    method?.isActive &&
    !method.deletedAt &&
    branchMethodOf(state, order.locationId, id)?.isEnabled !== false;
  if (isOffered && method.tenantId === order.tenantId) return method;
  throw new Refusal(
    400,
    'PAYMENT_METHOD_NOT_ENABLED_FOR_BRANCH',
    'El método de pago no está disponible.',
  );
}

/**
 * Money lies in the drawer of whoever takes it. Who has none puts it into the one of the order, which may be
 * closed where selling needs no till.
 */
function tillFor(service: Service, caller: Caller, order: Order): string {
  const active = activeTill(service, caller, order.locationId);
  const isOwn = active?.userId === caller.member.id;
  const isOrdersOpen = service.state.tills.get(order.sessionId)?.status === 'OPEN';
  // The caller's own till wins. Somebody else's active till is used only when the order's till
  // isn't open; if that one is open, the money goes there.
  if (active && (isOwn || !isOrdersOpen)) return active.id;
  const branch = service.state.branches.get(order.locationId);
  // Where selling needs no open till, the order's sessionId is kept as it is. Otherwise openTill
  // has to come up with the till.
  if (!branch?.settings.requiresOpenSession) return order.sessionId;
  return openTill(service, caller, order.sessionId).id;
}

/** What nobody has completed yet. */
const begunOf = ({ payments }: Order) =>
  Decimal.sum(0, ...payments.filter((one) => !isReceived(one)).map(({ amount }) => amount));

function addPayment(service: Service, caller: Caller, order: Order, body: NewPayment): Payment {
  // All checks come before the payment is pushed, so a refused request leaves nothing on the
  // order.
  refuseRepeated(service, caller, body.offlineId);
  if (!isOpen(order)) throw new Refusal(409, 'POS_ORDER_CLOSED', 'La orden está cerrada.');
  refuseCharge(service, caller, order);
  const method = methodAtBranch(service.state, order, body.paymentMethodId);
  // With this setting, payments that were begun but not completed are weighed too, so that several
  // pending ones can't together exceed the balance.
  const begun = service.settings.begunPaymentsCount ? begunOf(order) : 0;
  if (exceedsBalance(order, body.amount, begun)) {
    throw new Refusal(409, 'POS_PAYMENT_OVERPAY', 'El pago supera el saldo de la orden.');
  }
  // What was handed over must cover amount and tip: 90 plus a tip of 10 passes with 100 and is
  // refused with 99. Without amountTendered the limit is Infinity and nothing is refused here.
  if (new Decimal(body.amount).plus(body.tip ?? 0).greaterThan(body.amountTendered ?? Infinity)) {
    throw new Refusal(400, null, 'Lo recibido no alcanza para el pago.');
  }
  const sessionId = tillFor(service, caller, order);
  // Stands after the other checks on purpose: a refusal further down would come when the card has
  // already been charged.
  if (method.type === 'GIFT_CARD') {
    needCardCode(body.giftCardCode);
    if (service.settings.giftCardsPayAtOnce) payWithGiftCard(service, caller, body);
  }
  const payment: Payment = {
    id: newId(),
    posOrderId: order.id,
    sessionId,
    offlineId: body.offlineId,
    paymentMethodId: method.id,
    amount: body.amount.toFixed(2),
    tip: (body.tip ?? 0).toFixed(2),
    amountTendered: body.amountTendered?.toFixed(2) ?? null,
    ...eachDetail((name) => body[name] ?? null),
    giftCardCode: body.giftCardCode,
    chargedBy: caller.member.id,
    refundedAmount: '0.00',
    status: 'PENDING',
    createdAt: service.clock.iso(),
  };
  order.payments.push(payment);
  return payment;
}

function completePayment(service: Service, caller: Caller, order: Order, payment: Payment): void {
  // Keeps a second completing call from charging a gift card or earning loyalty twice.
  needPending(payment);
  if (!isOpen(order)) throw new Refusal(409, 'POS_ORDER_CLOSED', 'La orden está cerrada.');
  refuseWaiterCharge(service, caller, order.locationId);
  refuseCompletion(service, caller, order.locationId, payment.amount);
  // The counterpart of the charge in addPayment. The two conditions exclude each other, so a card
  // is charged in one step only.
  if (payment.giftCardCode && !service.settings.giftCardsPayAtOnce) {
    payWithGiftCard(service, caller, payment);
  }
  // A closed till was counted without it.
  if (service.state.tills.get(payment.sessionId)?.status !== 'OPEN') {
    // If there is no active till to take it, the payment stays with the closed one.
    payment.sessionId = activeTill(service, caller, order.locationId)?.id ?? payment.sessionId;
  }
  // The status has to change first, because the steps below are to see this payment as received.
  payment.status = 'COMPLETED';
  payOwnSurcharge(order, payment);
  closeIfSettled(service, order);
  earnLoyalty(service, order);
}

/** A payment is created first and completed with a second call. */
export const payments: Flow = (api, service) => {
  api.get('/pos-orders/:id/payments', (c) => {
    const items = orderNamed(service, c).payments.map((payment) => ({
      ...paymentView(payment),
      ...(service.settings.paymentsNameTheirTill && { sessionId: payment.sessionId }),
    }));
    if (service.settings.paymentsNameTheirOfflineId) return c.json({ items });
    return c.json({ items: items.map(({ offlineId, ...payment }) => payment) });
  });

  api.post('/pos-orders/:id/payments', async (c) => {
    const caller = c.get('caller');
    need(caller, PERMISSIONS.POS_CREATE_ORDER);
    const order = orderNamed(service, c);
    const payment = addPayment(service, caller, order, await readBody(c, newPayment));
    changed(service, order);
    return c.json(paymentView(payment), 201);
  });

  api.post('/pos-orders/:id/payments/:paymentId/complete', (c) => {
    need(c.get('caller'), PERMISSIONS.POS_CREATE_ORDER);
    const order = orderNamed(service, c);
    const payment = order.payments.find(({ id }) => id === c.req.param('paymentId'));
    if (!payment) throw new Refusal(404, 'PAYMENT_NOT_FOUND', 'El pago no existe.');
    completePayment(service, c.get('caller'), order, payment);
    return c.json(paymentView(payment));
  });

  api.post('/pos-orders/settle-table', async (c) => {
    const caller = c.get('caller');
    need(caller, PERMISSIONS.POS_CREATE_ORDER);
    // What remains in body, the method and the payment details, is passed on unchanged to each
    // order's payment.
    const { tableId, tip, offlineId, ...body } = await readBody(c, tableSettlement);
    const table = recordHere(caller, service.state.tables.get(tableId), 'la mesa');
    // Some are paid and wait for the kitchen. What was paid on the web alone doesn't count here.
    const isOwed = (order: Order) => !isSettled({ ...order, paidOnWeb: undefined });
    const open = openOrdersAt(service.state, table.id).filter(isOwed);
    if (!open.length) throw new Refusal(409, 'TABLE_NO_OPEN_ORDERS', 'La mesa no tiene cuentas.');

    const settled: ReturnType<typeof orderView>[] = [];
    const failed: { orderId: string; message: string }[] = [];
    let total = new Decimal(0);
    // Orders are settled one by one, and a refusal puts just that order into failed while the rest
    // go on. The answer can therefore hold both settled and failed orders.
    for (const order of open) {
      const amount = balanceOf(order);
      // The tip goes to the first order that succeeds, not simply to the first one. With a tip of
      // 10 and orders A, B and C, if A fails then B carries the 10 and C none.
      const ownTip = settled.length ? undefined : tip;
      try {
        // A divided order is paid through its parts, so it is reported as failed instead of being
        // paid whole.
        if (liveSplitsOf(service.state, order).length) {
          throw new Refusal(409, 'POS_ORDER_ALREADY_SPLIT', 'La orden está dividida.');
        }
        // Adding the order's id gives each payment an offlineId of its own. With one shared id,
        // refuseRepeated would turn down every order after the first.
        const payment = addPayment(service, caller, order, {
          ...body,
          amount: amount.toNumber(),
          offlineId: `${offlineId}:${order.id}`,
          tip: ownTip,
        });
        completePayment(service, caller, order, payment);
        // Reached only once the payment is complete, so failed orders don't count: 50 with a tip
        // of 10 and then 30 give a total of 90.00.
        total = total.plus(amount).plus(ownTip ?? 0);
        settled.push(orderView(order));
      } catch (error) {
        failed.push({ orderId: order.id, message: error instanceof Error ? error.message : '' });
      }
    }
    return c.json({ settled, failed, total: total.toFixed(2) });
  });
};
