import { toDecimal } from '@/core/money/money';
import { buildOfflinePrintOrder } from '@/domain/orders/buildOfflinePrintOrder';
import type { DraftItem } from '@/domain/orders/types';
import type { ActiveOrder } from './types';

const NONE = toDecimal(0);
const NO_SUMS = { subtotal: NONE, discountTotal: NONE, depositTotal: NONE, total: NONE };

/** Some lines of a cart as the kitchen reads them, which needs no sums. `cartId` names their ticket. */
export const dishesOfCart = (cart: ActiveOrder, items: readonly DraftItem[], cartId: string) =>
  buildOfflinePrintOrder({
    ...cart,
    ...NO_SUMS,
    items,
    committedOfflineId: cartId,
    tableId: cart.place.tableId,
  });
