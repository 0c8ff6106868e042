import { waitsForReview } from '@/domain/orders/waitsForReview';
import { hasKitchenTicket } from '../paired-printers/kitchenPrintRecord';
import { settingsAt } from '../places/settingsAt';
import { hasKitchenJob } from '../print-jobs/hasKitchenJob';
import { CALLED_OFF, DONE, type Outcome } from './Outcome';
import { readTicketOrder } from './readTicketOrder';
import { tellUnsent } from './ticketNotices';
import type { TicketRecord } from './ticketRecords';

/** All that waits on this device asks together. */
const SETTINGS_FRESH_MS = 5000;

const STILL_WAITING: Outcome = { step: 'owed' };

const UNCERTAIN =
  'La revisión de pedidos se apagó mientras este esperaba. Fijate si la cocina ya lo tiene.';

/**
 * What became of a ticket whose order waited for a review. Null when nobody will send that on any more, because the
 * branch has stopped reviewing: then this device brings it.
 */
export async function afterReview(ticket: TicketRecord): Promise<Outcome | null> {
  const { orderId, branchId } = ticket;
  const [settings, order] = await Promise.all([
    settingsAt(branchId, SETTINGS_FRESH_MS),
    readTicketOrder(ticket).catch(() => undefined),
  ]);
  if (!settings || !order || !orderId || waitsForReview(order, settings)) return STILL_WAITING;
  if (order.status === 'PENDING') return null;
  const isSentOn = settings.requiresReviewBeforeFulfillment || CALLED_OFF.includes(order.status);
  // Whoever has sent it on after the last look may have done so with its ticket, or without.
  if (isSentOn || hasKitchenTicket(orderId) || (await hasKitchenJob(orderId, branchId)))
    return DONE;
  tellUnsent(UNCERTAIN);
  return { step: 'failed', problem: 'La revisión se apagó mientras esperaba' };
}
