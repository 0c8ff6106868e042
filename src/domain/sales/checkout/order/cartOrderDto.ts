import { mapDraftItem } from '@/domain/orders/orderItems';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import type { Whole } from '@/domain/orders/Whole';
import { withNotesOnDishes } from '@/domain/orders/withNotesOnDishes';
import type { ActiveOrder } from '../../cart/types';
import type { SellerAtTill } from '../begin/findSeller';
import type { OrderDetails } from '../sale-record/types';

/** What is entered for an order. Whatever the cart gets has to be in the request, or be named here as a label. */
type Entered = Pick<CreatePosOrderDto, Exclude<keyof OrderDetails, 'tableLabel' | 'customerLabel'>>;

export type Delivery = { address: string; fee: number };

type Extras = { loyaltyIdentifier?: string; joinExisting?: boolean; delivery?: Delivery };

/** What the server gets of a cart, with network or without. It refuses fields that are empty. */
export const cartOrderDto = (
  cartId: string,
  cart: ActiveOrder,
  seller: SellerAtTill,
  { loyaltyIdentifier, joinExisting, delivery }: Extras,
): Whole<CreatePosOrderDto & Entered> =>
  withNotesOnDishes({
    ...seller,
    channel: 'POS',
    tableId: cart.place.tableId || undefined,
    joinExisting: joinExisting || undefined,
    orderName: cart.orderName || undefined,
    customerId: cart.customerId || undefined,
    loyaltyIdentifier: loyaltyIdentifier?.trim() || undefined,
    notes: cart.notes || undefined,
    deliveryAddress: delivery?.address.trim(),
    deliveryFee: delivery && delivery.fee > 0 ? Math.round(delivery.fee) : undefined,
    diningMode: cart.diningMode,
    offlineId: cartId,
    items: cart.items.map((line) => mapDraftItem(line)),
  });
