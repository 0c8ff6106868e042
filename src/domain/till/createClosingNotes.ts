import { businessDateAt } from '@/core/dates/calendarDate';
import { serviceNow } from '@/core/dates/serviceClock';
import { createCashNotes } from '@/domain/open-till/cashNotes';
import { useSessionStore } from '@/domain/open-till/sessionStore';

const NIGHT_ENDS_AT = 5;

/** While none is open. On a device that closes none that day, it is forgotten. */
const nextTill = () => `next till of ${businessDateAt(serviceNow(), NIGHT_ENDS_AT)}`;

/** Money that people say here has to do with a till, though no sale of it does: its closing names the sum. */
export function createClosingNotes(notes: Parameters<typeof createCashNotes>[0]) {
  const { add, cashOf } = createCashNotes(notes);
  return {
    add: (amount: number) =>
      add(useSessionStore.getState().activeSession?.id ?? nextTill(), amount),
    /** For a till that is being closed, which also gets what has waited for the next one. */
    take(tillId: string) {
      const waiting = cashOf(nextTill());
      if (waiting > 0) {
        add(tillId, waiting);
        add(nextTill(), -waiting);
      }
      return cashOf(tillId);
    },
  };
}
