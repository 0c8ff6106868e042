import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { orderPath } from '@/domain/orders/ordersApi';
import { userFullName } from '@/domain/people/userNames';
import { useSessionStore } from '@/domain/till/sessionStore';
import { findPayment } from '../../offline-queue/serverRecords';
import type { ShownTender } from '../../payments/paymentBody';
import { isQueued } from '../offline/isQueued';
import { isSentAgain } from '../offline/unansweredPayment';
import { send } from '../order/serverOrder';
import { knownSale } from '../sale-record/currentSale';
import type { Taker } from '../sale-record/types';

/** Whoever takes money on this device now. */
export function takerHere(): Taker | null {
  const { user } = useCurrentUserStore.getState();
  const { activeSession } = useSessionStore.getState();
  return user && activeSession
    ? { id: user.id, name: userFullName(user), tillId: activeSession.id }
    : null;
}

/**
 * A colleague who may have the money that the cart is about to be charged for, in a till of their own: the app was
 * closed before anybody heard of their payment. What the service has of it counts where it was made.
 */
export async function colleagueWithMoney(tender: ShownTender): Promise<Taker | null> {
  const { payment, paymentOfflineId, takenBy, giftCard, orderId, isPaid } = knownSale() ?? {};
  const here = takerHere();
  const isOthers = takenBy && takenBy.id !== here?.id && takenBy.tillId !== here?.tillId;
  const isUnanswered = payment && payment.offlineId === paymentOfflineId && !giftCard && !isPaid;
  if (!isOthers || !isUnanswered || !isSentAgain(payment, tender)) return null;
  const known =
    orderId && (await findPayment(send, orderPath(orderId, 'payments'), payment).catch(() => null));
  return known || (await isQueued()) ? null : takenBy;
}
