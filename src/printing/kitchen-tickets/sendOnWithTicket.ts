import { mayPassLater } from '@/core/errors/failedWrite';
import type { sendOnToKitchen } from '@/domain/orders/sentToKitchen';
import { orderedItem } from '../documents/stillOrdered';
import { bringSoon } from './bringSoon';
import { isWaiting, type NewTicket, type TicketRecord } from './TicketRecord';
import { changeTicket, oweTicket } from './ticketRecords';

/**
 * Sends an order on to the kitchen. The device knows of it before: the answer may get lost, and the app be closed,
 * and an order that was sent on all the same still needs its ticket.
 */
export const sendOnWithTicket: typeof sendOnToKitchen = async (orderId, send) => {
  const ticket: NewTicket = {
    id: `${orderId}/sent-on`,
    orderId,
    state: { is: 'sending on' },
    repeated: 'perhaps',
  };
  const goOn = (news: Partial<TicketRecord>) =>
    changeTicket(ticket.id, (known) => known && { ...known, ...news }).then(() =>
      bringSoon(ticket),
    );
  const earlier = await changeTicket(ticket.id, (known) =>
    known && isWaiting(known.state) ? known : null,
  );
  await oweTicket(ticket);
  try {
    const sent = await send();
    const branchId = sent.order.locationId;
    if (!sent.mayBeOfOthers) {
      const { items = [] } = sent.order;
      const sentOn = items.flatMap((item) => orderedItem(item) ?? []);
      void goOn({ branchId, repeated: undefined, sentOn });
    }
    // Where this device has tried before, it was first, though it never heard so.
    else
      void goOn({ branchId, ...(!earlier && { state: { is: 'sending on', first: 'colleague' } }) });
    return sent;
  } catch (error) {
    if (mayPassLater(error)) void bringSoon(ticket);
    else if (!earlier) await changeTicket(ticket.id, () => null);
    throw error;
  }
};
