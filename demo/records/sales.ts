import type { KdsItem } from '@/domain/kitchen/screens/types';
import type { DishWishes } from '@/domain/orders/dishWishes';
import type { PaymentDetailName } from '@/domain/sales/payments/tender/paymentDetails';
import type { DiningMode } from './catalog';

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

type Channel = 'POS' | 'ONLINE' | 'QR' | 'KIOSK';

export type OrderItemOption = {
  id: string;
  posOrderItemId: string;
  modifierOptionId: string;
  optionNameSnapshot: string;
  quantity: number;
  unitPrice: string;
  lineTotal: string;
  isRemoval: boolean;
  label: string | null;
  ticketPriority: number;
  createdAt: string;
};

export type OrderItem = Partial<DishWishes> & {
  id: string;
  posOrderId: string;
  /** Given by the device to a line that it may send twice. */
  offlineId: string | null;
  productId: string;
  variantId: string | null;
  productNameSnapshot: string;
  variantNameSnapshot: string | null;
  quantity: number;
  unitPrice: string;
  measureQuantity: string | null;
  measureUnit: string | null;
  lineTotal: string;
  depositTotal: string;
  /** In percent, where the product has a rate of its own. */
  taxRate?: number;
  ticketPriority: number;
  printStation: string | null;
  options: OrderItemOption[];
  /** The parts of one combo, as the guest chose them. */
  components: (KdsItem['components'][number] & { variantId?: string })[];
  /** What it is made of has left the stock. */
  isTaken?: boolean;
  createdAt: string;
};

export type Adjustment = {
  id: string;
  offlineId: string | null;
  /** Null: the whole order. */
  orderItemId: string | null;
  type: 'DISCOUNT' | 'SURCHARGE';
  mode: 'FIXED' | 'PERCENT';
  value: string;
  reason: string | null;
  /** A person gave it, who may need a manager for more. */
  isByHand?: true;
  /** Of what a promotion takes off. It is reckoned anew each time that the promotions are applied. */
  promotionId?: string;
  /** Of what a payment method costs extra. */
  paymentMethodId?: string;
  /** The payment that it came in with. */
  paymentId?: string;
  createdAt: string;
};

export type Payment = Record<PaymentDetailName, string | null> & {
  id: string;
  posOrderId: string;
  sessionId: string;
  offlineId: string | null;
  paymentMethodId: string;
  amount: string;
  tip: string;
  amountTendered: string | null;
  /** The card that it was taken from. */
  giftCardCode?: string;
  /** Whoever charged, where it wasn't the cashier of the till. */
  chargedBy?: string;
  refundedAmount: string;
  /** How much of that is owed again: what was for a part that had been paid twice, or all of it. */
  dueAgain?: string;
  status: 'PENDING' | 'COMPLETED' | 'PARTIALLY_REFUNDED' | 'REFUNDED';
  createdAt: string;
};

/** Money of one payment that went back to the customer. */
export type Refund = {
  id: string;
  tenantId: string;
  posOrderId: string;
  paymentId: string;
  /** The till that gave it back. */
  sessionId: string;
  /** How it went back, which may differ from how it came. */
  paymentMethodId: string;
  amount: string;
  reason: string;
  evidenceUrls: string[];
  items: { posOrderItemId: string; quantity: number }[];
  /** Given by the device. All refunds of one request share it. */
  offlineId: string | null;
  /** Who gave it back, perhaps at a colleague's till; missing, it was the till's own. */
  refundedBy?: string;
  /** Who allowed it: the caller, or a colleague by PIN. */
  approvedBy?: string;
  createdAt: string;
};

export type Order = {
  id: string;
  tenantId: string;
  /** Given by the device: the same sale sent twice makes one order. */
  offlineId: string | null;
  /** Those of the sales that were added to it. */
  joinedAs?: string[];
  orderNumber: number;
  orderName: string | null;
  status: OrderStatus;
  channel: Channel;
  diningMode: DiningMode;
  locationId: string;
  sessionId: string;
  responsibleSessionId: string | null;
  waiterId: string | null;
  tableId: string | null;
  customerId: string | null;
  loyaltyIdentifier?: string | null;
  notes: string | null;
  deliveryAddress: string | null;
  deliveryFee: string;
  qrToken: string | null;
  /** The coupon that the customer brought. */
  promotionCodeId?: string | null;
  taxModeSnapshot: 'INCLUSIVE' | 'EXCLUSIVE';
  taxRate: number;
  /** Its percentages aren't rounded to whole pesos, and it is paid to the last centavo. */
  hasCentavos?: boolean;
  items: OrderItem[];
  adjustments: Adjustment[];
  payments: Payment[];
  /** It was taken while its branch reviewed orders first, and the kitchen hasn't heard of it. */
  awaitsReview?: boolean;
  /** What its guest has paid on the web, where that is no payment of the sale. */
  paidOnWeb?: string;
  createdAt: string;
  updatedAt: string;
};

/** A part of an order that is charged on its own. */
export type OrderSplit = {
  id: string;
  posOrderId: string;
  label: string;
  itemIds: string[];
  total: string;
  status: 'PENDING' | 'PAID' | 'CANCELLED';
};

export type Till = {
  id: string;
  tenantId: string;
  locationId: string;
  userId: string;
  openedBy: string;
  status: 'OPEN' | 'CLOSED';
  openedAt: string;
  closedAt: string | null;
  openingFloat: string;
  countedCash: string | null;
  difference: string | null;
  closingNotes: string | null;
};

/** What one party orders at its table, with an account of its own. */
export type TableVisit = {
  startedAt: string;
  isClosing: boolean;
  /** How often its account was closed or reopened. */
  transitions: number;
};

export type DiningTable = {
  id: string;
  tenantId: string;
  code: string;
  area: string | null;
  seats: number;
  status: 'AVAILABLE' | 'OCCUPIED' | 'RESERVED' | 'CLEANING';
  isActive: boolean;
  locationId: string | null;
  positionX: number | null;
  positionY: number | null;
  mergedIntoTableId: string | null;
  qrToken: string | null;
  permanentId: string | null;
  /** From the party's first order through the table's QR until its account is closed. */
  managedVisit?: TableVisit | null;
  deletedAt: string | null;
};

export type OnlineOrder = {
  id: string;
  tenantId: string;
  branchId: string;
  shortCode: string;
  pickupToken: string;
  customerName: string;
  customerPhone: string | null;
  customerEmail: string | null;
  status: 'PENDING' | 'PAID' | 'PREPARING' | 'SHIPPED' | 'DELIVERED' | 'CANCELLED';
  paymentStatus: 'UNPAID' | 'PENDING' | 'PAID' | 'FAILED' | 'REFUNDED';
  paymentMethodId: string | null;
  paymentProofUrl: string | null;
  channel: Exclude<Channel, 'POS'>;
  diningMode: DiningMode;
  tableId: string | null;
  deliveryAddress: string | null;
  scheduledAt: string | null;
  expiresAt: string | null;
  rejectedReason: string | null;
  notes: string | null;
  claimedBy: string | null;
  convertedToPosOrderId: string | null;
  items: OrderItem[];
  createdAt: string;
};

export type ServiceCall = {
  id: string;
  tenantId: string;
  branchId: string;
  tableId: string;
  kind: 'CALL_WAITER' | 'REQUEST_BILL' | 'REQUEST_PAYMENT' | 'NEED_HELP';
  status: 'PENDING' | 'RINGING' | 'ACKNOWLEDGED' | 'RESOLVED' | 'EXPIRED' | 'CANCELLED';
  assignedUserId: string | null;
  escalationLevel: number;
  note: string | null;
  createdAt: string;
};
