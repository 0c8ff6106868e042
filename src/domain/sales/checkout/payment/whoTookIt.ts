import { queryClient } from '@/core/cache/queryClient';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { activeSessionQuery } from '@/domain/open-till/openTillQueries';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import { orderPath } from '@/domain/orders/ordersApi';
import { userFullName } from '@/domain/people/userNames';
import { isCartInQueue } from '../../offline-queue/storage/isInQueue';
import type { CreatePaymentDto, Taker } from '../../payments/types';
import { send } from '../../requests/send';
import { findPayment } from '../../requests/serverRecords';
import { knownSale } from '../sale-record/currentSale';

/** Whoever takes money on this device now. */
export function takerHere(): Taker | null {
  const { user, activeBranchId } = useCurrentUserStore.getState();
  // Only the terminal keeps its till, and accounts are charged elsewhere, too.
  const till =
    useSessionStore.getState().activeSession ??
    queryClient.getQueryData(activeSessionQuery(activeBranchId).queryKey);
  return user && till ? { id: user.id, name: userFullName(user), tillId: till.id } : null;
}

/** Whether its money may lie in another till than the one here. Where that isn't known yet, it may. */
function isElsewhere(takenBy: Taker | null | undefined): takenBy is Taker {
  const { user } = useCurrentUserStore.getState();
  return Boolean(takenBy) && takenBy?.id !== user?.id && takenBy?.tillId !== takerHere()?.tillId;
}

/**
 * Who may have an account's money in another till than the one here. Colleagues who share a till have it there, whoever
 * goes on.
 */
export async function colleagueOf(takenBy: Taker | null | undefined): Promise<Taker | null> {
  const { activeBranchId } = useCurrentUserStore.getState();
  if (takenBy) await queryClient.fetchQuery(activeSessionQuery(activeBranchId)).catch(() => null);
  return isElsewhere(takenBy) ? takenBy : null;
}

/**
 * A colleague who may have this money in a till of their own: the app was closed before anybody heard of their
 * payment. What the service has of it counts where it was made.
 */
export async function colleagueWith(payment: CreatePaymentDto | null | undefined) {
  const { takenBy, orderId, isPaid, giftCard } = knownSale() ?? {};
  const isMoney = payment && !giftCard;
  if (!isMoney || isPaid || !isElsewhere(takenBy) || (await isCartInQueue())) return null;
  const known =
    orderId && (await findPayment(send, orderPath(orderId, 'payments'), payment).catch(() => null));
  return known ? null : takenBy;
}
