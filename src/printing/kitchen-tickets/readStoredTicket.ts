import { randomId } from '@/core/offline-ids/offlineIds';
import type { QueuedJob, TicketRecord, TicketState, Waiting } from './TicketRecord';

/** What this start of the app has sent it will still hear of. */
export const THIS_START = randomId();

/** Null for what nobody can read. */
export function readStoredTicket(text: string | null): TicketRecord | null {
  try {
    const stored = JSON.parse(text ?? 'null');
    if (typeof stored?.id !== 'string' || typeof stored.soldAt !== 'string') return null;
    const ticket = typeof stored.step === 'string' ? fromFlags(stored) : stored;
    return typeof ticket.state?.is === 'string' ? withDoubt(ticket) : null;
  } catch {
    return null;
  }
}

/** What an earlier start of the app has sent may have arrived, and nobody can tell any more. */
const withDoubt = (ticket: TicketRecord): TicketRecord =>
  ticket.sentBy && ticket.sentBy !== THIS_START
    ? { ...ticket, sentBy: undefined, repeated: ticket.repeated ?? 'perhaps' }
    : ticket;

type Flags = Omit<TicketRecord, 'state' | 'onPaper'> & {
  onPaper?: readonly string[];
  step: 'owed' | 'printing' | 'queued' | 'failed' | 'done';
  problem?: string;
  onlineOrderId?: string;
  isAskedFor?: boolean;
  isReprint?: boolean;
  mayBeOut?: boolean;
  isInDoubt?: boolean;
  isHeldBack?: boolean;
  isOut?: boolean;
  isWantedHere?: boolean;
  job?: Omit<QueuedJob, 'taken' | 'told'> & {
    takenAt?: number;
    isRefused?: boolean;
    isToldLeft?: boolean;
    isToldUnseen?: boolean;
    isLeftToPeople?: boolean;
  };
};

/** A device may get a new version in the middle of a shift, with tickets that an earlier one has left there. */
function fromFlags(stored: Flags): TicketRecord {
  const {
    step,
    problem,
    onlineOrderId,
    isAskedFor,
    isReprint,
    mayBeOut,
    isInDoubt,
    isHeldBack,
    isOut,
    isWantedHere,
    job,
    onPaper,
    ...ticket
  } = stored;
  const queued = job && jobFromFlags(job);
  return {
    ...ticket,
    isLate: ticket.isLate || job?.isToldLeft,
    delayedBy: step === 'failed' ? undefined : problem,
    onPaper: onPaper?.map((id) => ({ id })),
    wanted: isWantedHere && isAskedFor ? 'here' : isAskedFor ? 'anywhere' : undefined,
    // Of what was done, it says only for some whether it came out.
    repeated: mayBeOut || isReprint || (step === 'done' && !onPaper) ? 'perhaps' : undefined,
    state: stateOf(),
  };

  function stateOf(): TicketState {
    if (step === 'done' || step === 'printing') return { is: step };
    if (step === 'queued' && queued) return { is: 'queued', job: queued };
    const goesOnAs = waiting();
    return step === 'failed' ? { is: step, problem: problem ?? '', goesOnAs } : goesOnAs;
  }
  function waiting(): Waiting {
    if (onlineOrderId) return { is: 'accepting', onlineOrderId };
    if (isInDoubt) return { is: 'sending on' };
    if (isOut) return { is: 'out early' };
    if (isHeldBack) return { is: 'in review' };
    if (!queued) return { is: 'owed' };
    return { is: 'back', job: queued, from: isWantedHere ? 'whoever was faster' : 'nobody' };
  }
}

const jobFromFlags = ({
  takenAt,
  isRefused,
  isToldLeft,
  isToldUnseen,
  isLeftToPeople,
  ...job
}: NonNullable<Flags['job']>): QueuedJob => ({
  ...job,
  taken: takenAt === undefined ? undefined : { at: takenAt, by: isRefused ? 'refused' : 'seen' },
  told: isLeftToPeople ? 'uncertain' : isToldUnseen ? 'unseen' : isToldLeft ? 'left' : undefined,
});
