import { formatCLP, toDecimal } from '@/core/money/money';
import { balanceDue, isChargeable, isClosed, isPaid } from '@/domain/orders/orderActions';
import { fetchOrderById, orderPath } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { send } from '@/domain/sales/checkout/order/serverOrder';
import { isOnScreen, type Pay } from '@/domain/sales/checkout/payment/payOrder';
import { isSameSum } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import { settleAccountCards } from '@/domain/sales/checkout/payment/settleGiftCard';
import { SaleProblem } from '@/domain/sales/checkout/SaleProblem';
import type { SaleProgress } from '@/domain/sales/checkout/sale-record/types';
import { pricedInTime } from '@/domain/sales/discounts/pricedInTime';
import { withPromotions } from '@/domain/sales/discounts/withPromotions';
import { randomId } from '@/domain/sales/offline-ids/offlineIds';
import { findPayment } from '@/domain/sales/offline-queue/serverRecords';
import { fetchOrderSplits } from '@/domain/sales/order-splits/fetchOrderSplits';
import { splitChargeAmount } from '@/domain/sales/order-splits/splitChargeAmount';
import { AlreadyPaid } from '@/domain/sales/payments/AlreadyPaid';
import { paymentBody, paymentOfflineId } from '@/domain/sales/payments/paymentBody';
import {
  applyPaymentSurcharge,
  applyPaymentSurchargeLines,
} from '@/domain/sales/payments/paymentQueries';
import type { CreatePaymentDto, OrderPayment } from '@/domain/sales/payments/types';
import type { OrderPaymentInput } from '@/domain/sales/payments/useProcessPayment';

export const CHANGED =
  'La cuenta cambió (se agregó o quitó algo). Revisá el nuevo total y volvé a cobrar.';

export class NothingDue extends SaleProblem {}

/** What one opening of the sheet has done to its order. Every attempt goes on from there. */
export type OrderCharge = {
  readonly orderId: string;
  /** When only this part of the order is charged. */
  readonly splitId?: string;
  readonly attemptId: string;
  /** As long as one of these is due, nobody else has changed the order. */
  expectedDues: readonly number[];
  /** Those in force were asked for. */
  hasPromotions: boolean;
  /** What the order had received when it was read last, and what it was called. */
  received: number;
  orderName: string | null;
  /** A tender's surcharge is part of the total, so that the next tender has to ask for its own. */
  hasSurcharge: boolean;
  /** The payment that was sent last; with the server's id when that was before this sheet was opened. */
  sent: OrderPaymentInput['dto'] | null;
  /** A gift card's payment was sent, which may arrive when nobody waits for it any more. */
  hasSentCard: boolean;
  /** The cashier has been told that it arrived. */
  isToldOfSent: boolean;
};

/** What the cashier had in sight when pressing. */
export type ShownCharge = {
  methodId: string;
  /** Due without any surcharge. */
  base: number;
  /** With the surcharge that this device expects, and without the tip. */
  amount: number;
  /** Whether the tender costs extra. */
  isSurcharged: boolean;
  tip: number;
  giftCardCode: string;
  reference: string;
};

/** Either it is paid, or there is another amount to look at first. */
export type ChargeResult = { paid: number } | { changedBase: number } | { settledAmount: number };

export const startOrderCharge = (orderId: string, base: number, splitId?: string): OrderCharge => ({
  orderId,
  splitId,
  attemptId: randomId(),
  expectedDues: [base],
  hasPromotions: false,
  received: 0,
  orderName: null,
  hasSurcharge: false,
  sent: null,
  hasSentCard: false,
  isToldOfSent: false,
});

export async function chargeOrder(
  charge: OrderCharge,
  shown: ShownCharge,
  pay: Pay,
): Promise<ChargeResult> {
  const { orderId, sent } = charge;
  await settleAccountCards(orderId);
  if (sent && (await hasArrived(charge))) {
    // Sent again, it is recognised by its id.
    await pay({ orderId, dto: sent });
    const { paid } = paidWith(sent);
    if (charge.isToldOfSent || isOnScreen(sent, shown)) return { paid };
    charge.isToldOfSent = true;
    throw new SaleProblem(
      `El cobro anterior sí entró, por ${formatCLP(paid)}: no recibas otro pago. Cobrá de nuevo para terminar.`,
    );
  }

  const changedBase = await findOtherBase(charge, shown.base);
  if (changedBase !== null) return { changedBase };
  // What was begun before may have left its surcharge on the order.
  const isSurcharged = shown.isSurcharged || charge.hasSurcharge || sent?.paymentId !== undefined;
  const amount = isSurcharged ? await addSurcharge(charge, shown) : shown.base;
  if (!isSameSum(amount, shown.amount)) return { settledAmount: amount };

  const payment = paymentOf(charge, shown, amount);
  // The same payment goes on where it stopped.
  const dto = sent?.offlineId === payment.offlineId ? { ...sent, ...payment } : payment;
  charge.sent = dto;
  charge.hasSentCard ||= dto.giftCardCode !== undefined;
  const paying = pay({ orderId, dto, check: () => refuseIfPaid(charge, amount) });
  const isPaid = await paying.then(
    () => true,
    (error: unknown) => error instanceof AlreadyPaid,
  );
  if (isPaid) await lookForLateCards(charge, false);
  await paying;
  return paidWith(dto);
}

/** What a card has given counts for the order while that is due. Later on, the cashier hears of it. */
export async function lookForLateCards({ orderId, hasSentCard }: OrderCharge, isStillDue: boolean) {
  if (hasSentCard) await settleAccountCards(orderId, isStillDue).catch(() => undefined);
}

/** A payment that was created and never completed: the guest may have paid it. */
export type BegunPayment = {
  payment: OrderPayment;
  /** It pays all that is due, so that the next press can complete it. */
  isWhole: boolean;
};

/** What is due when the sheet opens. Nobody has to agree to that yet. */
export async function readBase(charge: OrderCharge) {
  const read = async () => {
    const [payment] = (await settleAccountCards(charge.orderId)).slice(-1);
    return { due: await readDue(charge), payment };
  };
  const { due, payment } = await pricedInTime(read());
  charge.expectedDues = [due];
  const { orderName } = charge;
  if (!payment) return { due, orderName, begun: null };
  const amount = Number(payment.amount);
  // More than that is due once its surcharge is back on the order.
  const isWhole = amount > due || isSameSum(amount, due);
  if (isWhole) charge.sent ??= sentBefore(charge, payment);
  return { due, orderName, begun: { payment, isWhole } };
}

/** It gets the id that this sheet would give it. */
function sentBefore(charge: OrderCharge, payment: OrderPayment): OrderCharge['sent'] {
  const { id: paymentId, paymentMethodId: methodId, amount, tip = 0, reference } = payment;
  const shown = { methodId, tip: Number(tip), giftCardCode: '', reference: reference ?? '' };
  return { ...paymentOf(charge, shown, Number(amount)), paymentId };
}

/** What is due without surcharge, where somebody has changed that since the screen showed it. */
export async function findOtherBase(charge: OrderCharge, base: number): Promise<number | null> {
  const due = await readDue(charge);
  if (isExpected(charge, due)) return null;
  const change = toDecimal(due).minus(charge.expectedDues.at(-1) ?? due);
  charge.expectedDues = [due];
  return change.plus(base).toNumber();
}

/** This device estimates a surcharge to the cent, and the server may ask for whole pesos. */
const isExpected = ({ expectedDues }: OrderCharge, due: number) =>
  expectedDues.some((expected) => isSameSum(expected, due));

/** While the payment was on its way, a colleague may have charged the same guests. */
export async function refuseIfPaid({ orderId, splitId }: OrderCharge, amount: number) {
  const order = await fetchOrderById(orderId);
  const splits = splitId ? await fetchOrderSplits(orderId) : [];
  const isPartPaid = splits.some(({ id, status }) => id === splitId && status === 'PAID');
  if (isPartPaid || isPaid(order)) throw new AlreadyPaid(order);
  if (splitId) splitChargeAmount(order, splits, splitId);
  else if (balanceDue(order.total, order.amountPaid) < amount) {
    throw new SaleProblem('Entró otro pago mientras cobrabas. Volvé a cobrar para ver qué falta.');
  }
}

const paidWith = ({ amount, tip = 0 }: CreatePaymentDto) => ({
  paid: toDecimal(amount).plus(tip).toNumber(),
});

/** What the order has received can't tell: a colleague may have taken as much. */
async function hasArrived({ orderId, sent }: OrderCharge): Promise<boolean> {
  const payment = sent && (await findPayment(send, orderPath(orderId, 'payments'), sent));
  return payment?.isSettled === true;
}

async function readDue(charge: OrderCharge): Promise<number> {
  const { orderId, splitId } = charge;
  const order = await fetchOrderById(orderId);
  if (splitId) return splitChargeAmount(order, await fetchOrderSplits(orderId), splitId);
  charge.received = Number(order.amountPaid ?? 0);
  charge.orderName = order.orderName;
  const due = dueOfOpen(order);
  if (charge.hasPromotions && isExpected(charge, due)) return due;
  const priced = await withPromotions(order, await fetchOrderSplits(orderId));
  charge.hasPromotions = true;
  return dueOfOpen(priced);
}

function dueOfOpen(order: PosOrder): number {
  const { status, total, amountPaid } = order;
  if (isChargeable(status, total, amountPaid)) return balanceDue(total, amountPaid);
  throw new NothingDue(
    isClosed(status) || isPaid(order)
      ? 'Esta orden ya no tiene nada por cobrar: se pagó o se anuló desde otro dispositivo.'
      : 'Con sus descuentos, esta orden queda en $0: no hay nada que cobrar. Cerrala con "Completar venta".',
  );
}

/** Puts the tender's surcharge on the order, and answers what the server wants with it. */
async function addSurcharge(
  charge: OrderCharge,
  { methodId, base, amount: estimate, isSurcharged }: ShownCharge,
) {
  charge.hasSurcharge = true;
  charge.expectedDues = [base, estimate];
  await applyPaymentSurcharge(charge.orderId, methodId).catch((error: unknown) => {
    // The earlier tender's surcharge may be there still, and is not for this one to pay.
    if (!isSurcharged) throw error;
    // Otherwise the order's total tells what came of it.
  });
  const order = await fetchOrderById(charge.orderId);
  // A colleague was faster than the surcharge.
  if (isPaid(order)) throw new AlreadyPaid(order);
  const amount = dueOfOpen(order);
  charge.expectedDues = [amount];
  return amount;
}

function paymentOf(
  { orderId, splitId, attemptId }: OrderCharge,
  {
    methodId,
    tip,
    giftCardCode,
    reference,
  }: Pick<ShownCharge, 'methodId' | 'tip' | 'giftCardCode' | 'reference'>,
  amount: number,
): CreatePaymentDto {
  const shown = { methodId, tip, giftCardCode, reference, amount };
  const body = paymentBody(splitId ? 'part' : 'order', shown);
  // A colleague's payment of the same part is another one, and must not look like this one's answer.
  const attempt = splitId ? `split-${splitId}-${attemptId}` : `charge-${attemptId}`;
  return { ...body, offlineId: paymentOfflineId(orderId, attempt, body) };
}

/** For a sheet that is closed without payment: whoever pays later may choose another tender. */
export async function takeBackSurcharge(charge: OrderCharge, plainMethodId: string | undefined) {
  if (!charge.hasSurcharge || !plainMethodId) return;
  if (await hasArrived(charge)) return;
  await applyPaymentSurcharge(charge.orderId, plainMethodId);
}

/**
 * The same for several tenders: of what was shared out, the order keeps the surcharges of the parts that
 * are paid.
 */
export async function leaveParts(
  charge: OrderCharge,
  { parts, hasSurcharge, isPartPaid }: SaleProgress,
  plainMethodId: string | undefined,
) {
  charge.hasSurcharge = hasSurcharge && !isPartPaid;
  if (!hasSurcharge || !isPartPaid) return takeBackSurcharge(charge, plainMethodId);
  const paid = parts.flatMap(({ isPaid, methodId, amount }) =>
    isPaid && methodId ? [{ paymentMethodId: methodId, baseAmount: Number(amount) }] : [],
  );
  await applyPaymentSurchargeLines(charge.orderId, paid);
}
