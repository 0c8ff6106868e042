import { mayPassLater } from '@/core/errors/failedWrite';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { printFailureText } from '../printFailureText';
import type { Outcome } from './Outcome';
import { tellUnreached, tellUnsent } from './ticketNotices';
import type { TicketRecord } from './ticketRecords';

/** An outage passes by itself, as do stumbles; with what is refused people have to do something. */
export function postpone(
  ticket: TicketRecord,
  cause: unknown,
  problem = printFailureText(cause),
): Outcome {
  // Whoever signs in next goes on with it.
  if (!useCurrentUserStore.getState().user) return { step: 'owed' };
  if (cause === undefined || !mayPassLater(cause)) {
    tellUnsent(problem);
    return { step: 'failed', problem };
  }
  if (!ticket.isLate) tellUnreached();
  return { step: 'owed', isLate: true, problem };
}
