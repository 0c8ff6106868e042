import type { CartSnapshot } from '@/domain/sales/cart/types';

type Cart = Pick<CartSnapshot, 'items' | 'attachedOrder' | 'place'>;

/** Where the products in the cart are to go. */
export type Account = {
  tableId: string;
  /** The open order that they join, if there is one. */
  orderId: string | null;
  /** One that takes no more of them, and gets company. */
  servedId: string | null;
};

/**
 * Whether the products in the cart can go to a table: those that were picked first simply do, while
 * somebody picked those of another table or order for other guests. What has perhaps reached the
 * server in another order would be sold twice.
 */
export function cartFit(
  { items, attachedOrder, place }: Cart,
  account: Account,
  wasSent: boolean,
): 'fits' | 'isElsewhere' | 'wasSent' {
  if (items.length === 0) return 'fits';
  const isSameOrder = (attachedOrder?.id ?? null) === account.orderId;
  if (wasSent && !isSameOrder) return 'wasSent';
  if (attachedOrder) {
    return isSameOrder || attachedOrder.id === account.servedId ? 'fits' : 'isElsewhere';
  }
  return place.tableId && place.tableId !== account.tableId ? 'isElsewhere' : 'fits';
}
