import { serviceNow } from '@/core/dates/serviceClock';
import { randomId } from '@/core/offline-ids/offlineIds';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import {
  isWaiting,
  type QueuedJob,
  type TicketRecord,
  type TicketState,
  type Waiting,
} from './TicketRecord';

/** What this start of the app has sent it will still hear of. */
export const THIS_START = randomId();

/**
 * An update may be taken back, and an old window stay open beside a new one: both read what the other has stored. Raise
 * this where an earlier version would take a record for something else. Of a record that it can't read, a version only
 * takes the ids, `soldAt`, `tableLabel`, and whether `state.is` is "done", so that these keep their meaning for ever.
 */
const SHAPE = 1;

export const storedTicket = (ticket: TicketRecord): string =>
  JSON.stringify({ ...ticket, isOfOther: undefined, shape: SHAPE });

/** Null where nothing is stored. */
export function readStoredTicket(id: string, text: string | null): TicketRecord | null {
  const stored = parse(text);
  if (stored === null) return null;
  const { shape = SHAPE, ...record } = stored;
  const isOwn =
    shape <= SHAPE && typeof record.id === 'string' && typeof record.soldAt === 'string';
  const ticket = isOwn && STEPS.includes(record.step) ? fromFlags(record) : record;
  return isOwn && isKnown(ticket.state) ? withDoubt(ticket) : ofOtherVersion(id, stored);
}

function parse(text: string | null) {
  try {
    return JSON.parse(text ?? 'null');
  } catch {
    return {};
  }
}

function isKnown(state?: Partial<Record<string, unknown>>): boolean {
  switch (state?.is) {
    case 'done':
    case 'printing':
      return true;
    case 'queued':
    case 'back':
      return state.job instanceof Object;
    case 'failed':
      return isKnown(state.goesOnAs as typeof state);
    default:
      return typeof state?.is === 'string' && isWaiting(state as TicketState);
  }
}

/** It may be on paper. Only people can tell, and nothing is done about it before they have. */
function ofOtherVersion(id: string, stored: Partial<Record<string, unknown>>): TicketRecord {
  const textOf = (value: unknown) => (typeof value === 'string' ? value : null);
  const { user, activeBranchId } = useCurrentUserStore.getState();
  const isDone = [Object(stored.state).is, stored.step].includes('done');
  return {
    id,
    tenantId: textOf(stored.tenantId) ?? user?.tenantId ?? null,
    branchId: textOf(stored.branchId) ?? activeBranchId,
    orderId: textOf(stored.orderId),
    kind: 'cuenta',
    soldAt: textOf(stored.soldAt) ?? new Date(serviceNow()).toISOString(),
    tableLabel: textOf(stored.tableLabel),
    repeated: 'perhaps',
    isOfOther: true,
    state: isDone
      ? { is: 'done' }
      : { is: 'failed', problem: OTHER_VERSION, goesOnAs: { is: 'owed' } },
  };
}

const OTHER_VERSION = 'La dejó otra versión de la app: fijate si la cocina ya la tiene';

/** What an earlier start of the app has sent may have arrived, and nobody can tell any more. */
const withDoubt = (ticket: TicketRecord): TicketRecord =>
  ticket.sentBy && ticket.sentBy !== THIS_START
    ? { ...ticket, sentBy: undefined, repeated: ticket.repeated ?? 'perhaps' }
    : ticket;

const STEPS = ['owed', 'printing', 'queued', 'failed', 'done'] as const;

type Flags = Omit<TicketRecord, 'state' | 'onPaper'> & {
  onPaper?: readonly string[];
  step: (typeof STEPS)[number];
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
