import { isServiceDown, mayBeDone } from '@/core/errors/failedWrite';
import { orderPath } from '@/domain/orders/ordersApi';
import { checkService } from '../../offline-queue/sending/offlineQueue';
import { AlreadyPaid } from '../../payments/AlreadyPaid';
import { offlineIdOf } from '../../payments/ownPayments';
import { tellLostDetails } from '../../payments/tellLostDetails';
import type { CreatePaymentDto } from '../../payments/types';
import { keepUntilHeard, unheardFrom, unheardPaymentOf } from '../../payments/unheardPayments';
import { refusalOf } from '../../requests/refusal';
import { send } from '../../requests/send';
import { mayHavePayment } from '../../requests/sendPayment';
import { findPayment } from '../../requests/serverRecords';
import { keepSale, noteSale } from '../sale-record/noteSale';
import { rememberSent } from '../sale-record/storeBeforeSending';
import type { PlacedSale } from '../sale-record/types';
import { BegunInTheWay, findBegunInstead } from './begunInTheWay';
import { isColleagues } from './colleaguesPayment';
import { leaveOrderOfLeftCard } from './leaveOrderOfLeftCard';
import type { Pay } from './processPayment';
import { whatBecameOf } from './whatBecameOf';
import { whatIsCharged } from './whatIsCharged';
import { takerHere } from './whoTookIt';

/** Pays the order or a part of it. The device knows of the payment before its request leaves. */
export async function payAndRemember(
  sale: PlacedSale,
  dto: CreatePaymentDto,
  pay: Pay,
  earlier: CreatePaymentDto | null = null,
) {
  const { lastLook } = whatIsCharged(sale);
  const { orderId } = sale;
  const isFirst = sale.paymentOfflineId === null;
  const takenBy = takerHere();
  const isOthers = isColleagues(sale, dto);
  await leaveOrderOfLeftCard(sale, dto);
  noteSale(sale, 'paymentSent', dto, takenBy);
  await rememberSent(sale);
  const accountId = sale.isAccount ? (sale.splitId ?? orderId) : null;
  const unheard = accountId === null ? null : unheardPaymentOf(accountId);
  const sent = [earlier, unheard].filter((one) => one != null);
  try {
    const check = lastLook && (() => lastLook(sale, dto.amount));
    const paying = () =>
      pay({ orderId, dto, check, isRetried: true, isOthers })
        .catch(async (error) => {
          const { id: paymentId, ...begun } = await findBegunInstead(error, sale, dto, sent);
          const isBegunByOthers = !offlineIdOf(paymentId);
          const known = { ...dto, paymentId };
          await pay({ orderId, dto: known, check, isRetried: true, isOthers: isBegunByOthers });
          tellLostDetails(begun, dto);
        })
        .catch(async (error) => {
          // After a long silence, a colleague may have completed what was begun here, and its money is in this till.
          const isOwn = error instanceof AlreadyPaid && !isOthers && (await isIn(orderId, dto));
          if (!isOwn) throw error;
        });
    if (accountId) await keepUntilHeard(accountId, unheardFrom(dto, takenBy, orderId), paying);
    else await paying();
  } catch (error) {
    // The queue takes any other payment, and nobody has to wait for that.
    const isAsked = sale.isAccount || dto.giftCardCode !== undefined;
    // While the customer is here, a service that is still there can say what came of it.
    if (isAsked && isServiceDown(error)) await checkService();
    if ((isFirst || error instanceof BegunInTheWay) && isRefused(error)) {
      noteSale(sale, 'paymentRefused');
      // After a restart, the next person would take it for one without an answer.
      keepSale(sale);
    }
    if (dto.giftCardCode) {
      const { sent, isPaid = false } = await whatBecameOf(dto, orderId, error);
      if (!sent || isPaid) noteSale(sale, 'giftCardSettled');
      // It was to pay everything.
      if (isPaid && sale.payment === dto) noteSale(sale, 'paid');
    }
    throw error;
  }
  if (dto.giftCardCode) noteSale(sale, 'giftCardSettled');
}

async function isIn(orderId: string, dto: CreatePaymentDto): Promise<boolean> {
  const known = await findPayment(send, orderPath(orderId, 'payments'), dto);
  return known?.isCertain === true && known.isSettled;
}

/** The server has heard of the payment and taken nothing. */
function isRefused(error: unknown) {
  return !mayBeDone(error) && !mayHavePayment(refusalOf(error).conflict);
}
