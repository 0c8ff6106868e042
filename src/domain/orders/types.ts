import type { Infer } from 'superstruct';
import type { TaxMode } from '@/core/session/types';
import type { DishWishes, SentWishes } from './dishWishes';
import type { draftItem } from './draftItem';
import type { DiningMode } from './labels/diningModeLabels';

export type OrderStatus =
  | 'PENDING'
  | 'PREPARING'
  | 'READY'
  | 'DELIVERED'
  | 'AWAITING_PICKUP'
  | 'AWAITING_DELIVERY'
  | 'COMPLETED'
  | 'CANCELLED'
  | 'VOIDED'
  | 'REFUNDED';

/** "POS" is the terminal; the others are the web store, a table's code and a kiosk. */
export type SalesChannel = 'POS' | 'ONLINE' | 'QR' | 'KIOSK';

/** Pesos as the server sends them: mostly decimal text. */
export type ServerAmount = string | number;

/** A sale or an open tab, as the server keeps it. */
export type PosOrder = {
  id: string;
  /** By which the device that made it knows it. Dishes that have joined it since had other ids. */
  offlineId?: string | null;
  orderNumber: number | null;
  orderName: string | null;
  status: OrderStatus;
  channel: SalesChannel | null;
  diningMode: DiningMode;
  tableId: string | null;
  locationId: string;
  /** The till that it was made at. */
  sessionId: string;
  /** The till that answers for it, when that is another one. */
  responsibleSessionId?: string | null;
  /** Who took it, where the server tells. */
  waiterId?: string | null;
  notes: string | null;
  items: PosOrderItem[];
  subtotal: ServerAmount;
  taxTotal?: ServerAmount | null;
  discountTotal: ServerAmount;
  depositTotal?: ServerAmount | null;
  total: ServerAmount;
  /** All that was received, also what the server tells on its web order alone. */
  amountPaid?: ServerAmount | null;
  /**
   * How much of that is no payment of this sale, and can't be given back here; null where nobody could look. The server
   * doesn't tell it.
   */
  paidOnWeb?: number | null;
  taxModeSnapshot?: TaxMode | null;
  /** What the code on its ticket holds. */
  qrToken?: string | null;
  deliveryAddress?: string | null;
  deliveryFee?: ServerAmount | null;
  createdAt: string;
  updatedAt: string;
};

/** Names and prices are those of the moment of sale. */
export type PosOrderItem = Partial<DishWishes> & {
  id: string;
  posOrderId: string;
  productId: string;
  variantId: string | null;
  productNameSnapshot: string;
  variantNameSnapshot: string | null;
  quantity: number;
  /** What the server lists of it, on papers without what guests gave back. */
  listed?: number;
  unitPrice: ServerAmount;
  measureQuantity: string | null;
  measureUnit: string | null;
  lineTotal: ServerAmount;
  discountTotal?: ServerAmount | null;
  /** What was left for its returnable containers, on top of the line's total. */
  depositTotal?: ServerAmount | null;
  /** Its place on kitchen tickets; null and 0 stand for none. */
  ticketPriority: number | null;
  printStation?: string | null;
  /** By which the device that sent it in a round knows it again, where the server tells. */
  offlineId?: string | null;
  options: PosOrderItemOption[];
  components?: readonly ComboPart[] | null;
  createdAt: string;
};

/** What a combo brings, and what guests chose for it. */
export type ComboPart = {
  quantity: number;
  productNameSnapshot: string;
  variantNameSnapshot: string | null;
};

export type PosOrderItemOption = {
  id: string;
  posOrderItemId: string;
  modifierOptionId: string;
  optionNameSnapshot: string;
  label: string | null;
  quantity: number;
  unitPrice: ServerAmount;
  lineTotal: ServerAmount;
  ticketPriority?: number | null;
  isRemoval?: boolean;
  createdAt: string;
};

/** One line of the cart, before the server knows about it. */
export type DraftItem = Infer<typeof draftItem>;

export type DraftItemOption = DraftItem['options'][number];

export type BundleComponentSelection = NonNullable<DraftItem['bundleComponentSelections']>[number];

/** An item as the server takes it. It keeps its own names and prices of options. */
export type PosOrderItemDto = SentWishes & {
  productId: string;
  quantity: number;
  unitPrice: string;
  variantId?: string;
  measureQuantity?: number;
  openPrice?: number;
  options?: { modifierOptionId: string; quantity?: number }[];
  bundleComponentSelections?: BundleComponentSelection[];
  /** Only in a round, which may be sent twice. */
  offlineId?: string;
};

export type CreatePosOrderDto = {
  sessionId: string;
  waiterId: string;
  channel: 'POS';
  locationId?: string;
  tableId?: string;
  /** Adds to the tab that is open on the table, instead of being refused. */
  joinExisting?: true;
  orderName?: string;
  customerId?: string;
  loyaltyIdentifier?: string;
  notes?: string;
  deliveryAddress?: string;
  deliveryFee?: number;
  diningMode: DiningMode;
  /** By which the server recognises an order that it already has. */
  offlineId: string;
  items: PosOrderItemDto[];
};
