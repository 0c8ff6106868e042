import { mayBeDone } from '@/core/errors/failedWrite';
import { formatCLP, toDecimal } from '@/core/money/money';
import { normalizeGiftCardCode } from '@/domain/guests/gift-cards/normalizeGiftCardCode';
import { fetchOrderById, orderPath } from '@/domain/orders/ordersApi';
import { withoutUnpaidSurcharge } from '../../discounts/withoutUnpaidSurcharge';
import { AlreadyPaid } from '../../payments/AlreadyPaid';
import { wholePaymentId } from '../../payments/isBegunHere';
import { applyPaymentSurcharge } from '../../payments/paymentQueries';
import { tellLostDetails } from '../../payments/tellLostDetails';
import type { PaymentDetails } from '../../payments/tender/paymentDetails';
import type { CreatePaymentDto } from '../../payments/types';
import { send } from '../../requests/send';
import { findPayment } from '../../requests/serverRecords';
import { SaleProblem } from '../../SaleProblem';
import { noteAgreedPromotions } from '../sale-record/agreedPromotions';
import { noteSale } from '../sale-record/noteSale';
import { rememberSent } from '../sale-record/storeBeforeSending';
import type { PlacedSale } from '../sale-record/types';
import { knownDue } from './knownDue';
import { payAndRemember } from './payAndRemember';
import { paymentOf } from './paymentOf';
import type { Pay } from './processPayment';
import { refuseOthersCharge } from './refuseOthersCharge';
import { dueBeforeSurcharge, isSameSum, refuseOtherTotal } from './refuseOtherTotal';
import { lookForLateGiftCard } from './settleGiftCard';
import { refuseIfPaid, tellPaidElsewhere, tellThatPaid } from './tellThatPaid';

export type Tender = PaymentDetails & {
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
  /** Why nobody can pay with it yet. What was paid before is settled all the same. */
  missing?: string | null;
};

/** Pays what the server asks for, once that is what the screen shows. */
export async function payOrder(sale: PlacedSale, tender: Tender, pay: Pay) {
  if (sale.isPaid) return refuseSecondPayment(sale, tender);
  if (tender.missing) throw new SaleProblem(tender.missing);

  const { orderId } = sale;
  const amount = await amountFor(sale, tender);
  if (amount < 1 && (await isPaidByThis(sale, tender, pay))) return noteSale(sale, 'paid');
  await refuseIfPaid(sale, orderId, amount);
  refuseOtherTotal(amount, dueBeforeSurcharge(sale), tender);
  await refuseOthersCharge({ amount, waiterId: sale.waiterId });
  const chosen = paymentOf(sale, { ...tender, amount });
  const dto = { ...chosen, ...begunAs(sale, chosen) };
  const earlier = sale.payment;
  noteSale(sale, 'paymentChosen', dto);
  noteAgreedPromotions(sale, toDecimal(amount).minus(tender.surcharge).toNumber());
  const earlierCard = sale.giftCard;
  await payAndRemember(sale, dto, pay, earlier).catch(async (error) => {
    if (!(error instanceof AlreadyPaid)) throw error;
    await lookForLateGiftCard(sale, orderId);
    tellPaidElsewhere(sale, error);
  });
  noteSale(sale, 'paid');
  if (earlierCard && earlierCard.offlineId !== dto.offlineId) {
    noteSale(sale, 'giftCardUnanswered', earlierCard);
  }
  await lookForLateGiftCard(sale, orderId);
}

/**
 * The same payment goes on where it stopped. That of an account may have been sent from a sheet that was closed since,
 * and still be on its way: under another name, it would stay there as one more that was begun.
 */
function begunAs(sale: PlacedSale, chosen: CreatePaymentDto) {
  const { payment, isAccount } = sale;
  if (!payment) return null;
  const knownAs = isAccount ? wholePaymentId(sale, payment) : payment.offlineId;
  if (knownAs !== chosen.offlineId) return null;
  const { offlineId, paymentId } = payment;
  return { offlineId, ...(paymentId && { paymentId }) };
}

/**
 * Nothing is due any more: an earlier try whose answer was late has paid the sale, or a colleague has. Sent again,
 * the server tells whose money it is.
 */
async function isPaidByThis(sale: PlacedSale, tender: Tender, pay: Pay): Promise<boolean> {
  const { payment, paymentOfflineId, isAccount } = sale;
  const isOwn = payment?.offlineId === paymentOfflineId && !isAccount && !payment?.giftCardCode;
  if (!payment || !isOwn || !isOnScreen(payment, tender)) return false;
  try {
    await payAndRemember(sale, payment, pay);
    return true;
  } catch (error) {
    if (mayBeDone(error)) throw error;
    return false;
  }
}

/** The order is paid. Unless that was the payment on the screen, the cashier must not take another one. */
async function refuseSecondPayment(sale: PlacedSale, tender: Tender) {
  const { orderId, payment, isToldPaid, isAccount } = sale;
  if (isToldPaid) return;
  const own =
    payment && isOnScreen(payment, tender)
      ? await findPayment(send, orderPath(orderId, 'payments'), payment)
      : null;
  if (own?.isCertain && own.isSettled) {
    return tellLostDetails(payment ?? {}, tender);
  }
  if (!isAccount || !payment) return tellThatPaid(sale);
  noteSale(sale, 'cashierToldOfPayment');
  const paid = formatCLP(payment.amount + (payment.tip ?? 0));
  throw new SaleProblem(
    `El cobro anterior sí entró, por ${paid}: no recibas otro pago. Cobrá de nuevo para terminar.`,
  );
}

/** Whether it is the very payment that the cashier has in sight. */
function isOnScreen(payment: CreatePaymentDto, { methodId, amount, tip, giftCardCode }: Tender) {
  const isSameTender =
    payment.paymentMethodId === methodId &&
    (payment.giftCardCode ?? '') === normalizeGiftCardCode(giftCardCode);
  return isSameTender && isSameSum(payment.amount + (payment.tip ?? 0), amount + tip);
}

async function amountFor(sale: PlacedSale, { methodId, surcharge }: Tender): Promise<number> {
  const { orderId } = sale;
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

/** An order is left without the surcharge of a tender that nobody used: another may pay it later. */
export async function removeSurcharge({ orderId, hasSurcharge }: PlacedSale) {
  if (!hasSurcharge) return;
  await fetchOrderById(orderId)
    .then(withoutUnpaidSurcharge)
    .catch(() => undefined);
}
