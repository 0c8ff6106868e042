import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import type { PaymentBody } from '../payments/paymentBody';

/** So often the server may refuse one step before the sale waits for the cashier. */
export const MAX_RETRIES = 3;

export type QueuedAdjustment = {
  type: 'DISCOUNT' | 'SURCHARGE';
  mode: 'FIXED' | 'PERCENT';
  value: number;
  reason?: string;
  offlineId: string;
};

export type QueuedPayment = PaymentBody<'offline'> & {
  offlineId: string;
  /** The server's id of a payment that it has, but that isn't completed yet. */
  paymentId?: string;
  /** It is a part of the drawer's cash. */
  isCash?: boolean;
  /** An attempt by another tender, whose answer got lost. If it has paid, nothing else is due. */
  insteadOf?: Pick<QueuedPayment, 'offlineId' | 'paymentMethodId' | 'amount'>;
  /** Set for what its order no longer asked for: what others had paid of that. */
  paidElsewhere?: number;
};

/** What the kitchen has to make. The order itself names no dishes. */
export type KitchenTicket = { dishes: PrintedOrder; tableLabel: string | null };

type Seller = { id: string; name: string };

/** What people can do something about, where a sale can't go up as it is. */
export type Obstacle =
  /** Its money is counted in somebody else's till. */
  | 'other till'
  /** The branch has stopped taking one of its tenders. */
  | 'tender'
  /** A typed price, or a discount, needs a manager. */
  | 'price'
  | 'discount'
  /** Its order takes no money: somebody cancelled it, or has charged it as well. */
  | 'closed order'
  | 'paid order';

/** A sale as people know it: the service's ids tell nobody what was sold. */
export type ShownSale = {
  /** In the order of the request's items. */
  lines: readonly ShownLine[];
  table?: string;
  customer?: string;
  /** By the id of the payment method, which may be gone by the time somebody asks. */
  tenders?: Readonly<Record<string, string>>;
};

export type ShownLine = {
  name: string;
  /** In the order of the item's options. */
  options?: readonly string[];
  /** What was chosen of a combo. */
  parts?: string;
  /** Of what is sold by weight: "0,35 kg". */
  weight?: string;
};

export type ReplacedOrder = {
  id: string;
  orderId?: string;
  /** The tills that it was sent from. */
  tillIds?: readonly string[];
};

/** A sale, and what of it the server still has to get. It changes as a whole or not at all. */
export type QueuedSale = {
  /** The cart's commit id, by which the server recognises the order. */
  id: string;
  /** The business and the branch that sold. Where earlier versions left them out, the present ones. */
  tenantId?: string;
  branchId?: string;
  createdAt: string;
  /** Earlier versions did not keep it, nor the drawer. */
  soldBy?: Seller;
  /** Who has taken its money over into a till of their own. */
  takenBy?: Seller;
  shown?: ShownSale;
  /** The till that has its cash, and how much of that the server doesn't know of yet. Missing where no cash was taken. */
  drawer?: { tillId: string; cash: number };
  /** The tills that may have its cash as a movement already, because it was paid twice. */
  cashInTills?: readonly string[];
  /** Missing for what earlier versions had left of a sale. */
  order?: CreatePosOrderDto;
  /** The server's id of the order, once it has it. */
  orderId?: string;
  /**
   * What the cart was sent as before it changed, by its commit ids and, where known, the server's. Those
   * orders are cancelled first, and free the table.
   */
  replaced?: readonly ReplacedOrder[];
  /**
   * Set while the order bears the surcharge of a tender that the customer has not used after all. This
   * one costs nothing extra, and takes its place.
   */
  plainMethodId?: string;
  /**
   * What its people saw, and have paid: the order has to come to this, whatever its dishes cost by now.
   * Missing once that is settled, and where nobody knows.
   */
  total?: number;
  /** Missing once the kitchen's ticket is on its way, or was never wanted. */
  kitchenTicket?: KitchenTicket;
  /**
   * Set while the order's name says that it is paid, so that nobody charges or cancels it elsewhere: what it
   * was called before.
   */
  nameBefore?: string | null;
  adjustments: readonly QueuedAdjustment[];
  payments: readonly QueuedPayment[];
  /** How often the next step was refused. */
  retries: number;
  nextRetryAt: string | null;
  /** When it last ended a pass without an answer. It then goes behind the others. */
  postponedAt: string | null;
  error: string | null;
  obstacle?: Obstacle;
};

/** Of a sale that nothing is known against. */
export const FRESH = {
  retries: 0,
  nextRetryAt: null,
  postponedAt: null,
  error: null,
  obstacle: undefined,
} as const;

export const hasFailed = ({ retries }: QueuedSale) => retries >= MAX_RETRIES;

export const belongsTo = (tenantId: string, owner: { tenantId?: string }) =>
  owner.tenantId === undefined || owner.tenantId === tenantId;
