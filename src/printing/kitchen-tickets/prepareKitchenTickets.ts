/*
 * Connects the sales queue, the sending of orders and the notices with the ticket functions of
 * this folder, by handing each a callback once; the papers follow later, when those callbacks are
 * called.
 */
import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import { aroundSendingOn } from '@/domain/orders/sentToKitchen';
import { setTicketHandOn } from '@/domain/sales/offline-queue/kitchen/handOnTicket';
import { setPaperRecord } from '@/domain/sales/offline-queue/kitchen/paperRecord';
import { bringSoon } from './bringSoon';
import { setPrintFromNotice } from './offerToPrint';
import { sendOnWithTicket } from './sendOnWithTicket';
import { dishesOnPaper } from './ticketRecords';

/** For start-up: the kitchen hears also of what waited for the network, or for a review. */
export function prepareKitchenTickets() {
  // The conditional spreads leave a key out where there is no value, instead of passing it as
  // undefined. The fields of a round come after those of the ticket and replace them.
  setTicketHandOn(({ id, tenantId, branchId, createdAt, round, isDouble, ...ticket }, orderId) =>
    bringSoon({
      ...ticket,
      id,
      orderId,
      soldAt: createdAt,
      isLate: true,
      // It has a switch of its own.
      ...(ticket.dishes.status === 'AWAITING_PICKUP' && { kind: 'encargo' }),
      ...(isDouble && { state: { is: 'out early' }, roundLabel: KITCHEN_ROUND_LABEL }),
      ...(round && { ...round, roundLabel: KITCHEN_ROUND_LABEL }),
      ...(tenantId && { tenantId }),
      ...(branchId && { branchId }),
    }),
  );
  setPaperRecord(dishesOnPaper);
  aroundSendingOn(sendOnWithTicket);
  // Imported on the first press only, so start-up needn't wait for it.
  setPrintFromNotice(async (order) => (await import('./printByHand')).printByHand(order));
}
