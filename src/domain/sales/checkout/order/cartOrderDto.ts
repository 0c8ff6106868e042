import { buildCreatePosOrderDto } from '@/domain/orders/buildCreatePosOrderDto';
import { mapDraftItem } from '@/domain/orders/orderItems';
import type { ActiveOrder } from '../../cart/types';
import type { Seller } from '../begin/findSeller';

/** What every order of a cart has in common, with network or without. */
export const cartOrderDto = (
  cartId: string,
  { tableId, orderName, customerId, diningMode, items }: ActiveOrder,
  seller: Seller,
  online?: { notes: string | null; loyaltyIdentifier: string; joinExisting?: boolean },
) =>
  buildCreatePosOrderDto({
    ...seller,
    tableId,
    orderName,
    customerId,
    diningMode,
    offlineId: cartId,
    items: items.map(mapDraftItem),
    ...online,
  });
