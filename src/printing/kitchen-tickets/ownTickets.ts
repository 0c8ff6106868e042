import { steadyNow } from '@/core/dates/deviceClock';
import { isRoundUnanswered } from '@/domain/sales/checkout/sale-record/sentCarts';
import type { PrintJob } from '../print-jobs/PrintJob';

/** By then this device has claimed it, or never will. */
const CLAIMED_WITHIN_MS = 5000;

/** For what was accepted from the web, while this device asks for the order that it has become. */
export const SOME_ORDER = 'some order';

/** The orders of which this device is telling the kitchen. */
const underWay = new Set<{ orderId: string | null }>();
/** Since when the station leaves a job to whoever has sold it here. */
const left = new Map<string, number>();

/**
 * What is added to an account, and what comes from the web, the service may queue as one paper. Whoever sold it
 * divides it among the printers, so the station of the same device must not be faster.
 */
export const ownTickets = {
  during<Answer>(orderId: string | null, telling: Promise<Answer>): Promise<Answer> {
    const ticket = { orderId };
    underWay.add(ticket);
    return telling.finally(() => underWay.delete(ticket));
  },

  /** Whether this device tells the kitchen of an order. One from the web counts from the press on "Aceptar" on. */
  isUnderWay: (orderId: string) => isUnderWay(orderId),

  /** Whether this device is about to see to a job by itself, so that its station has to leave it. */
  isComing({ id, orderId }: OwnJob): boolean {
    const since = left.get(id);
    if (since !== undefined && steadyNow() - since >= CLAIMED_WITHIN_MS) return false;
    // What is still in the queue afterwards is a colleague's, who adds to the same order.
    return isTold(orderId) || (orderId != null && isUnderWay(SOME_ORDER));
  },

  /** The station leaves a job to whoever has sold it here, and does so for a moment only. */
  noteLeft({ id, orderId }: OwnJob) {
    if (!left.has(id) && isTold(orderId)) left.set(id, steadyNow());
  },
};

type OwnJob = Pick<PrintJob, 'id' | 'orderId'>;

const isUnderWay = (orderId: string) => [...underWay].some((ticket) => ticket.orderId === orderId);

const isTold = (orderId: string | null) =>
  orderId != null && (isUnderWay(orderId) || isRoundUnanswered(orderId));
