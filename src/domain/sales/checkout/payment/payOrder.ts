import { orderPath } from '@/domain/orders/ordersApi';
import { findPayment } from '../../offline-queue/serverRecords';
import { AlreadyPaid } from '../../payments/AlreadyPaid';
import { normalizeGiftCardCode } from '../../payments/giftCardLines';
import { paymentBody, paymentOfflineId } from '../../payments/paymentBody';
import { applyPaymentSurcharge } from '../../payments/paymentQueries';
import type { CreatePaymentDto } from '../../payments/types';
import type { OrderPaymentInput } from '../../payments/useProcessPayment';
import type { PreparedOrder } from '../order/prepareOrder';
import { knownDue, send } from '../order/serverOrder';
import { bearsUnpaidSurcharge } from '../sale-record/currentSale';
import { noteSale } from '../sale-record/noteSale';
import { rememberSent } from '../sale-record/storeBeforeSending';
import type { SaleProgress } from '../sale-record/types';
import { payAndRemember } from './payAndRemember';
import { dueBeforeSurcharge, isSameSum, refuseOtherTotal } from './refuseOtherTotal';
import { lookForLateGiftCard } from './settleGiftCard';
import { refuseIfPaid, tellThatPaid } from './tellThatPaid';

export type Tender = {
  methodId: string;
  /** What the button asks for, without the tip. */
  amount: number;
  /** How much of it this device has added for the method. Online, the server computes that. */
  surcharge: number;
  tip: number;
  /** What the customer handed over; 0 when that isn't known, or no cash. */
  cash: number;
  isCash: boolean;
  /** Why it can't be taken without network. */
  needsService: string | null;
  giftCardCode: string;
  reference: string;
};

export type Pay = (payment: OrderPaymentInput) => Promise<unknown>;

/** Pays what the server asks for, once that is what the screen shows. */
export async function payOrder({ sale, orderId }: PreparedOrder, tender: Tender, pay: Pay) {
  if (sale.isPaid) return refuseSecondPayment(sale, orderId, tender);

  const amount = await amountFor(sale, orderId, tender);
  await refuseIfPaid(sale, orderId, amount);
  refuseOtherTotal(amount, dueBeforeSurcharge(sale), tender);
  const body = paymentBody('cart', { ...tender, amount });
  const dto = { ...body, offlineId: paymentOfflineId(orderId, `pay-${sale.cartId}`, body) };
  noteSale(sale, 'paymentChosen', dto);
  const earlierCard = sale.giftCard;
  await payAndRemember({ sale, orderId }, dto, pay).catch((error) => {
    if (error instanceof AlreadyPaid) tellThatPaid(sale);
    throw error;
  });
  noteSale(sale, 'paid');
  if (earlierCard && earlierCard.offlineId !== dto.offlineId) {
    noteSale(sale, 'giftCardUnheard', earlierCard);
  }
  await lookForLateGiftCard(sale, orderId);
}

/** The order is paid. Unless that was the payment on the screen, the cashier must not take another one. */
async function refuseSecondPayment(sale: SaleProgress, orderId: string, tender: Tender) {
  const { payment, isToldPaid } = sale;
  if (isToldPaid) return;
  const own =
    payment && isOnScreen(payment, tender)
      ? await findPayment(send, orderPath(orderId, 'payments'), payment)
      : null;
  if (!own?.isCertain || !own.isSettled) tellThatPaid(sale);
}

type OnScreen = Pick<Tender, 'methodId' | 'amount' | 'tip'> & { giftCardCode?: string };

/** Whether it is the very payment that the cashier has in sight. */
export function isOnScreen(
  payment: CreatePaymentDto,
  { methodId, amount, tip, giftCardCode = '' }: OnScreen,
) {
  const isSameTender =
    payment.paymentMethodId === methodId &&
    (payment.giftCardCode ?? '') === normalizeGiftCardCode(giftCardCode);
  return isSameTender && isSameSum(payment.amount + (payment.tip ?? 0), amount + tip);
}

async function amountFor(
  sale: SaleProgress,
  orderId: string,
  { methodId, surcharge }: Tender,
): Promise<number> {
  if (surcharge === 0 && !sale.hasSurcharge) return knownDue(sale, orderId);
  noteSale(sale, 'surchargeAsked');
  await rememberSent(sale);
  // Refused or unanswered: the order's total tells what came of it.
  const isApplied = await applyPaymentSurcharge(orderId, methodId).then(
    () => true,
    () => false,
  );
  const due = await knownDue(sale, orderId);
  if (isApplied) noteSale(sale, 'surchargeKnown', surcharge);
  return due;
}

/** A tab is saved without surcharge: it may be paid later by another tender. */
export async function removeSurcharge({ sale, orderId }: PreparedOrder, plainMethodId?: string) {
  if (!bearsUnpaidSurcharge(sale) || !plainMethodId) return;
  await applyPaymentSurcharge(orderId, plainMethodId).catch(() => undefined);
}
