import { mayPassLater } from '@/core/errors/failedWrite';
import { addToast } from '@/core/notices/addToast';
import type { sendOnToKitchen } from '@/domain/orders/sentToKitchen';
import type { PosOrder } from '@/domain/orders/types';
import { settingsAt } from '../places/settingsAt';
import { bringSoon } from './bringSoon';
import { reviewedTicketId } from './ticketIds';
import { changeTicket, oweTicket } from './ticketRecords';

/**
 * Sends an order on to the kitchen. The device knows of it before: the answer may get lost, and the app be closed,
 * and an order that was sent on all the same still needs its ticket.
 */
export const sendOnWithTicket: typeof sendOnToKitchen = async (orderId, send) => {
  const ticket = { id: `${orderId}/sent-on`, orderId, isInDoubt: true, mayBeOut: true };
  const forget = () => changeTicket(ticket.id, () => null);
  const earlier = await changeTicket(ticket.id, (known) => (known?.step === 'owed' ? known : null));
  await oweTicket(ticket);
  try {
    const sent = await send();
    // It was this device that was first, though it never heard so.
    if (earlier && sent.mayBeOfOthers) void bringSoon(ticket);
    else
      void forget().then(() =>
        tellOfReviewed(sent.order, sent.mayBeOfOthers).catch(() => undefined),
      );
    return sent;
  } catch (error) {
    if (mayPassLater(error)) void bringSoon(ticket);
    else if (!earlier) await forget();
    throw error;
  }
};

/** Without a review, its ticket was printed when it was taken. */
async function tellOfReviewed({ id, locationId }: PosOrder, mayBeOfOthers: boolean) {
  // Somebody may have switched it off, or chosen another printer, while the order waited.
  const settings = await settingsAt(locationId, 0);
  if (!settings?.requiresReviewBeforeFulfillment) return;
  const ticket = { id: reviewedTicketId(id), orderId: id, branchId: locationId, isReviewed: true };
  const print = () => bringSoon(ticket);
  if (mayBeOfOthers) tellSentBefore(() => void print());
  else await print();
}

/** Whoever was first has printed its ticket, and the dishes must not be cooked twice. */
const tellSentBefore = (print: () => void) =>
  addToast({
    title: 'El pedido ya estaba enviado a cocina',
    description: 'Si la comanda no salió, imprimila.',
    color: 'info',
    action: { label: 'Imprimir comanda', onPress: print },
  });
