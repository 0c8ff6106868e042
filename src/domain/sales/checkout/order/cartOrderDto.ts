import { buildCreatePosOrderDto } from '@/domain/orders/buildCreatePosOrderDto';
import { mapDraftItem } from '@/domain/orders/orderItems';
import type { ActiveOrder } from '../../cart/types';
import type { Seller } from '../begin/findSeller';

/** What the server gets of a cart, with network or without. */
export const cartOrderDto = (
  cartId: string,
  { tableId, orderName, customerId, notes, diningMode, items }: ActiveOrder,
  seller: Seller,
  guests: { loyaltyIdentifier: string | undefined; joinExisting?: boolean },
) =>
  buildCreatePosOrderDto({
    ...seller,
    tableId,
    orderName,
    customerId,
    notes,
    diningMode,
    offlineId: cartId,
    items: items.map(mapDraftItem),
    ...guests,
  });
