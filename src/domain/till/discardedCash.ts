import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { createCashNotes } from '@/domain/open-till/cashNotes';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';

/** By the till whose closing comes next: the service never hears of such a sale. */
const discarded = createCashNotes({ name: 'kova-discarded-cash', field: 'discardedCash' });

/** While no till of the branch is open here. The one that the sale was taken at may have closed long ago. */
const nextTillOf = (branchId: string | null) => `next of ${branchId}`;

/** Answers how to take it back. */
export function noteDiscardedCash({
  drawer,
  branchId = useCurrentUserStore.getState().activeBranchId ?? undefined,
}: Pick<OfflineSale, 'drawer' | 'branchId'>): () => void {
  if (!drawer) return () => undefined;
  const { activeSession } = useSessionStore.getState();
  const isHere = activeSession?.locationId === branchId;
  const tillId = activeSession && isHere ? activeSession.id : nextTillOf(branchId ?? null);
  discarded.add(tillId, drawer.cash);
  return () => discarded.add(tillId, -drawer.cash);
}

function move(from: string, to: string) {
  const cash = discarded.cashOf(from);
  if (cash === 0) return;
  discarded.add(to, cash);
  discarded.add(from, -cash);
}

/** For the notes of a till that is being closed, which also gets what has waited for the next one. */
export function takeDiscardedCash({ id, locationId }: Pick<PosSession, 'id' | 'locationId'>) {
  move(nextTillOf(locationId), id);
  return discarded.cashOf(id);
}

/** Another device has closed the till, and knew nothing of it. */
export const leaveDiscardedCash = (tillId: string) =>
  move(tillId, nextTillOf(useCurrentUserStore.getState().activeBranchId));
