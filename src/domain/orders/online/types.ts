import type { DishWishes } from '../dishWishes';
import type { DiningMode } from '../labels/diningModeLabels';
import type { OrderStatus, SalesChannel, ServerAmount } from '../types';

/** Its own words: they are not the statuses of the sale that it becomes. */
export type OnlineOrderStatus =
  'PENDING' | 'PAID' | 'PREPARING' | 'SHIPPED' | 'DELIVERED' | 'CANCELLED';

/** What a customer ordered in the web store, by a table's code or at a kiosk. */
export type OnlineOrder = {
  id: string;
  branchId?: string | null;
  /** Shown after "#". */
  shortCode?: string | null;
  status: OnlineOrderStatus;
  paymentStatus: 'UNPAID' | 'PENDING' | 'PAID' | 'FAILED' | 'REFUNDED';
  paymentMethodId?: string | null;
  paymentProofUrl?: string | null;
  channel: Exclude<SalesChannel, 'POS'>;
  diningMode: DiningMode;
  tableCode?: string | null;
  customerName?: string | null;
  customerPhone?: string | null;
  customerEmail?: string | null;
  deliveryAddress?: string | null;
  /** For an order that is wanted later. */
  scheduledAt?: string | null;
  expiresAt?: string | null;
  rejectedReason?: string | null;
  notes?: string | null;
  /** The sale that it became, once accepted. */
  convertedToPosOrderId: string | null;
  posOrderStatus?: OrderStatus | null;
  subtotal: ServerAmount;
  discountTotal: ServerAmount;
  taxTotal: ServerAmount;
  total: ServerAmount;
  items: OnlineOrderItem[];
  createdAt: string;
};

export type OnlineOrderItem = Partial<DishWishes> & {
  id: string;
  productId: string;
  variantId: string | null;
  productNameSnapshot: string;
  variantNameSnapshot: string | null;
  quantity: number;
  unitPrice: ServerAmount;
  lineTotal: ServerAmount;
  /** Somebody has to check that it can be made before the order is accepted. */
  requiresConfirmation?: boolean;
  options: {
    id: string;
    modifierOptionId: string;
    optionNameSnapshot: string;
    isRemoval?: boolean;
    quantity: number;
    unitPrice: ServerAmount;
    lineTotal: ServerAmount;
  }[];
};
