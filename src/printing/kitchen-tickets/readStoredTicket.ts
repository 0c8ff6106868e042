import { serviceNow } from '@/core/dates/serviceClock';
import { randomId } from '@/core/offline-ids/offlineIds';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { isWaiting, type TicketRecord, type TicketState } from './TicketRecord';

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
  const { shape = SHAPE, ...ticket } = stored;
  const isOwn =
    shape <= SHAPE && typeof ticket.id === 'string' && typeof ticket.soldAt === 'string';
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
    state:
      Object(stored.state).is === 'done'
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
