import { onSentToKitchen } from '@/domain/orders/sentToKitchen';
import type { PosOrder } from '@/domain/orders/types';
import { setTicketHandOn } from '@/domain/sales/offline-queue/handOnTicket';
import { settingsAt } from '../relay/settingsAt';
import { type NewTicket, oweTicket } from './ticketRecords';

/** For start-up: the kitchen hears also of what waited for the network, or for a review. */
export function prepareKitchenTickets() {
  setTicketHandOn(({ id, tenantId, branchId, createdAt, dishes, tableLabel }, orderId) =>
    tell({
      id,
      orderId,
      dishes,
      tableLabel,
      soldAt: createdAt,
      isLate: true,
      ...(tenantId && { tenantId }),
      ...(branchId && { branchId }),
    }),
  );
  onSentToKitchen((order) => void tellOfReviewed(order).catch(() => undefined));
}

/** Without a review, its ticket was printed when it was taken. */
async function tellOfReviewed({ id, locationId, channel }: PosOrder) {
  const settings = await settingsAt(locationId);
  // The server sends what guests ordered by themselves to the kitchen printer of the branch.
  const isQueued = channel !== 'POS' && settings?.defaultKitchenPrinterId;
  if (!settings?.requiresReviewBeforeFulfillment || isQueued) return;
  await tell({ id: `${id}/reviewed`, orderId: id, branchId: locationId });
}

/** Resolves once the device knows of it. The code that prints is loaded when something is to be printed. */
async function tell(ticket: NewTicket) {
  await oweTicket(ticket);
  void import('./tellKitchen')
    .then(({ tellKitchen }) => tellKitchen(ticket))
    .catch(() => undefined);
}
