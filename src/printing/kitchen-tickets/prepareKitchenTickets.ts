import { aroundSendingOn } from '@/domain/orders/sentToKitchen';
import { setTicketHandOn } from '@/domain/sales/offline-queue/handOnTicket';
import { setPaperRecord } from '@/domain/sales/offline-queue/paperRecord';
import { bringSoon } from './bringSoon';
import { sendOnWithTicket } from './sendOnWithTicket';
import { dishesOnPaper } from './ticketRecords';

/** For start-up: the kitchen hears also of what waited for the network, or for a review. */
export function prepareKitchenTickets() {
  setTicketHandOn(({ id, tenantId, branchId, createdAt, dishes, tableLabel }, orderId) =>
    bringSoon({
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
  setPaperRecord(dishesOnPaper);
  aroundSendingOn(sendOnWithTicket);
}
