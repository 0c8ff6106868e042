/*
 * Builds the body of the request that creates an order, with the channel fixed to POS. Optional
 * values are spread in one by one, so that an empty string, null or false leaves no key behind,
 * while the session, waiter, dining mode, offline id and items pass through as given.
 */
import type { CreatePosOrderDto } from './types';

type Maybe<Value> = Value | null | undefined;

type NewOrder = Pick<
  CreatePosOrderDto,
  'sessionId' | 'waiterId' | 'diningMode' | 'offlineId' | 'items'
> & {
  locationId?: Maybe<string>;
  tableId?: Maybe<string>;
  joinExisting?: boolean;
  orderName?: Maybe<string>;
  customerId?: Maybe<string>;
  loyaltyIdentifier?: Maybe<string>;
  notes?: Maybe<string>;
  deliveryAddress?: Maybe<string>;
  deliveryFee?: Maybe<number>;
};

/** The server refuses fields that are empty, except for a delivery that costs nothing. */
export function buildCreatePosOrderDto(order: NewOrder): CreatePosOrderDto {
  const { locationId, tableId, orderName, customerId, notes, deliveryAddress, deliveryFee } = order;
  // Trimmed before it is checked, so that an identifier of nothing but spaces becomes empty and is
  // left out.
  const loyaltyIdentifier = order.loyaltyIdentifier?.trim();
  return {
    sessionId: order.sessionId,
    waiterId: order.waiterId,
    channel: 'POS',
    ...(locationId && { locationId }),
    ...(tableId && { tableId }),
    ...(order.joinExisting && { joinExisting: true }),
    ...(orderName && { orderName }),
    ...(customerId && { customerId }),
    ...(loyaltyIdentifier && { loyaltyIdentifier }),
    ...(notes && { notes }),
    ...(deliveryAddress && { deliveryAddress }),
    ...(deliveryFee != null && { deliveryFee }),
    diningMode: order.diningMode,
    offlineId: order.offlineId,
    items: order.items,
  };
}
