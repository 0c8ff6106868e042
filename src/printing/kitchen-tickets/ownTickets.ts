import { isRoundUnanswered } from '@/domain/sales/checkout/sale-record/sentCarts';
import type { PrintJob } from '../print-jobs/PrintJob';

/** By then this device has claimed it, or never will. */
const CLAIMED_WITHIN_MS = 5000;

/** For what was accepted from the web, while this device asks for the order that it has become. */
export const SOME_ORDER = 'some order';

/** The orders of which this device is telling the kitchen. */
const underWay = new Set<{ orderId: string | null }>();
/** Since when a job is left to that. */
const left = new Map<string, number>();

/**
 * What is added to an account, and what comes from the web, the service queues as one paper. Whoever sold it
 * divides it among the printers, so the station of the same device must not be faster.
 */
export const ownTickets = {
  during<Answer>(orderId: string | null, telling: Promise<Answer>): Promise<Answer> {
    const ticket = { orderId };
    underWay.add(ticket);
    return telling.finally(() => underWay.delete(ticket));
  },

  /** Also of an order from the web, from the press on "Aceptar" until the answer. */
  isUnderWay: (orderId: string) => [...underWay].some((ticket) => ticket.orderId === orderId),

  isComing({ id, orderId }: Pick<PrintJob, 'id' | 'orderId'>): boolean {
    const since = left.get(id);
    if (since !== undefined) return Date.now() - since < CLAIMED_WITHIN_MS;
    if (!orderId) return false;
    const orders = [...underWay].map((ticket) => ticket.orderId);
    if (!orders.includes(orderId) && !isRoundUnanswered(orderId))
      return orders.includes(SOME_ORDER);
    left.set(id, Date.now());
    return true;
  },
};
