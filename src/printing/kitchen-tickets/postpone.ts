import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { refusalOf } from '@/domain/sales/offline-queue/refusal';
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
  const { isOutage, mayWait } = refusalOf(cause);
  if (cause === undefined || !(isOutage || mayWait)) {
    tellUnsent(problem);
    return { step: 'failed', problem };
  }
  if (!ticket.isLate) tellUnreached();
  return { step: 'owed', isLate: true, problem };
}
