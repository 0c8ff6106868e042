import type { PrintedOrder } from '@/domain/orders/printedOrder';

/*
 * The id of a kitchen ticket decides whether it comes out once: whoever asks for one that is on record gets no second
 * one, so all who may ask for the same paper name it here.
 */

/** Of what was sold on this device, also before the service has it. */
export const soldTicketId = (orderId: string, sold?: Pick<PrintedOrder, 'offlineId'>) =>
  sold?.offlineId ?? orderId;

/** Of an order from the web, once it was accepted. */
export const acceptedTicketId = (orderId: string) => `${orderId}/accepted`;

/** Of an order that was sent on to the kitchen after its review. */
export const reviewedTicketId = (orderId: string) => `${orderId}/reviewed`;
