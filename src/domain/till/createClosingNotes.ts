import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { businessDayNow } from '@/domain/branches/businessDayNow';
import { createCashNotes } from '@/domain/open-till/cashNotes';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';

type ClosingNotes = Parameters<typeof createCashNotes>[0] & {
  /** Forgotten tomorrow, where no till is closed here today: an office may never close any. */
  isOfToday?: boolean;
};

/** Money of which no sale tells the service: the next closing here names the sum. */
export function createClosingNotes({ isOfToday = false, ...notes }: ClosingNotes) {
  const { add, cashOf } = createCashNotes(notes);

  /** While no till of the branch is open here. */
  const nextTillOf = (branchId: string | null) =>
    `next of ${branchId}${isOfToday ? ` on ${businessDayNow(branchId)}` : ''}`;

  function move(from: string, to: string) {
    const cash = cashOf(from);
    if (cash === 0) return;
    add(to, cash);
    add(from, -cash);
  }

  return {
    /** Answers how to take it back. */
    add(amount: number, branchId = activeBranchId()): () => void {
      const { activeSession } = useSessionStore.getState();
      const tillId =
        activeSession?.locationId === branchId ? activeSession.id : nextTillOf(branchId);
      add(tillId, amount);
      // Another device may have closed the till since.
      return () => add(cashOf(tillId) === 0 ? nextTillOf(branchId) : tillId, -amount);
    },
    /** For the notes of a till that is being closed, which also gets what has waited for the next one. */
    take({ id, locationId }: Pick<PosSession, 'id' | 'locationId'>) {
      move(nextTillOf(locationId), id);
      return cashOf(id);
    },
    /** Another device has closed the till, and knew nothing of it. */
    leave: (tillId: string, branchId = activeBranchId()) => move(tillId, nextTillOf(branchId)),
  };
}

const activeBranchId = () => useCurrentUserStore.getState().activeBranchId;
