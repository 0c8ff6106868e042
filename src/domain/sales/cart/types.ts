import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import type { DraftItem, PosOrder } from '@/domain/orders/types';

export type CartDiscount = {
  mode: 'FIXED' | 'PERCENT';
  /** Pesos, or percent. */
  value: number;
  reason: string | null;
  /** A manager's approval of a large discount. It never reaches the device. */
  approvalToken?: string;
};

/** What emptying the cart can give back. */
export type CartSnapshot = {
  items: DraftItem[];
  notes: string | null;
  /** The name of the tab. */
  orderName: string | null;
  discount: CartDiscount | null;
  tableId: string | null;
  tableLabel: string | null;
  customerId: string | null;
  customerLabel: string | null;
  diningMode: DiningMode;
  /** The open order that the cart is a new round of. */
  attachedOrder: Pick<PosOrder, 'id' | 'orderNumber'> | null;
  /** Where the table and that order are. Null until somebody works in a branch. */
  branchId: string | null;
};

export type StoredCart = CartSnapshot & {
  /**
   * The id under which the cart is sent, the same one at every attempt until the lines or the discount
   * change. By it the server recognises a sale that it already has.
   */
  committedOfflineId: string | null;
};

/** What the device keeps. */
export type StoredCarts = StoredCart & {
  /** The business that the cart belongs to. Null until somebody signs in. */
  tenantId: string | null;
  /** The carts of other businesses, by their tenant ids, until their own people are back. */
  setAside: Record<string, StoredCart>;
};

export type ActiveOrder = StoredCarts & {
  /** A manager's approval of a typed price. It never reaches the device. */
  overridePriceApprovalToken: string | null;
  /** The table was there before any line, so that it outlives the last one. */
  isOpenedAtTable: boolean;
};
