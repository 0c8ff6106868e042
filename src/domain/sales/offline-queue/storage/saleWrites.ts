import { serviceNow } from '@/core/dates/serviceClock';
import { toDecimal } from '@/core/money/money';
import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { userFullName } from '@/domain/people/userNames';
import type { CartDiscount } from '../../cart/types';
import type { PaymentBody } from '../../payments/paymentBody';
import { detailsOf } from '../../payments/tender/paymentDetails';
import type { QueuedPayment } from '../../payments/types';
import {
  FRESH,
  type QueuedAdjustment,
  type QueuedSale,
  type ReplacedOrder,
  type Seat,
  type ShownSale,
} from './queuedSale';
import type { SyncStore } from './syncStore';

type OrderInput = {
  createDto: CreatePosOrderDto;
  /** The cart's commit id. */
  offlineId: string;
  discount: CartDiscount | null;
  /** The id of the cart that its order was made of, where that has grown since: it may have the discount already. */
  firstCartId?: string;
  /** The server's id of an order that was created before the network went away. */
  orderId?: string;
  /** Others have ordered on that, too. */
  isJoined?: boolean;
  /** What had come off that order before this discount. */
  takenOff?: number;
  /** What the cart was sent as before it changed. */
  replaced?: readonly ReplacedOrder[];
  /** Takes the place of a tender whose surcharge that order bears. */
  plainMethodId?: string;
  /** Of its tenders, where the order doesn't bear it yet. */
  surcharge?: number;
  /** Somebody else than the user. */
  soldBy?: QueuedSale['soldBy'];
  kitchenTicket?: QueuedSale['kitchenTicket'];
  /** What people see of the cart. */
  shown?: ShownSale;
  /** Of a table whose guests pay later. */
  seat?: Seat;
  /** What the order had been paid before the network went away; null when nobody knows. */
  received?: number | null;
};

type PaymentInput = PaymentBody<'offline'> & {
  /** The id of an attempt made with network, whose answer may have been lost. */
  paymentOfflineId?: string;
  /** An attempt by another tender. */
  insteadOf?: QueuedPayment['insteadOf'];
  /** Its money, with the tip, lies in the drawer. */
  isCash?: boolean;
};

type SaleInput = OrderInput & PaymentInput;

type SplitInput = OrderInput & { payments: (PaymentInput & { lineId: string })[] };

export const enqueueOfflineSale = (store: SyncStore, sale: SaleInput) =>
  enqueue(store, sale, [paymentOf(sale, sale, 'pay')], cashOf([sale]));

export const enqueueOfflineOpenTab = (store: SyncStore, tab: OrderInput) => enqueue(store, tab, []);

export const enqueueOfflineSplit = (store: SyncStore, split: SplitInput) =>
  enqueue(
    store,
    split,
    split.payments.map((payment) => paymentOf(split, payment, `pay-${payment.lineId}`)),
    cashOf(split.payments),
  );

const cashOf = (payments: readonly PaymentInput[]) =>
  payments
    .filter(({ isCash }) => isCash)
    .reduce((sum, { amount, tip = 0 }) => sum.plus(amount).plus(tip), toDecimal(0))
    .toNumber();

function enqueue(store: SyncStore, order: OrderInput, payments: QueuedPayment[], cash = 0) {
  const { createDto, offlineId, discount, surcharge, shown, received = 0 } = order;
  const { user, activeBranchId } = useCurrentUserStore.getState();
  const total = payments.reduce((sum, { amount }) => sum.plus(amount), toDecimal(received ?? 0));
  return store.enqueue({
    id: offlineId,
    tenantId: user?.tenantId,
    branchId: createDto.locationId ?? activeBranchId ?? undefined,
    createdAt: new Date(serviceNow()).toISOString(),
    soldBy: order.soldBy ?? (user ? { id: user.id, name: userFullName(user) } : undefined),
    drawer: cash > 0 ? { tillId: createDto.sessionId, cash } : undefined,
    order: createDto,
    shown,
    seat: order.seat,
    orderId: order.orderId,
    isJoined: order.isJoined || undefined,
    takenOff: order.takenOff,
    replaced: order.replaced,
    plainMethodId: order.plainMethodId,
    kitchenTicket: order.kitchenTicket,
    total: payments.length > 0 && received !== null ? total.toNumber() : undefined,
    adjustments: [
      ...(discount ? [discountOf(order, discount)] : []),
      ...(surcharge ? [surchargeOf(order, surcharge)] : []),
    ],
    payments,
    ...FRESH,
  });
}

const discountOf = (
  { offlineId, firstCartId = offlineId }: OrderInput,
  { mode, value, reason }: CartDiscount,
): QueuedAdjustment => ({
  type: 'DISCOUNT',
  mode,
  value,
  ...(reason && { reason }),
  offlineId: derivePaymentOfflineId(firstCartId, 'adj'),
});

const surchargeOf = ({ offlineId }: OrderInput, value: number): QueuedAdjustment => ({
  type: 'SURCHARGE',
  mode: 'FIXED',
  value,
  reason: 'PAYMENT_SURCHARGE',
  offlineId: derivePaymentOfflineId(offlineId, 'surcharge'),
});

function paymentOf(
  { offlineId }: OrderInput,
  payment: PaymentInput,
  suffix: string,
): QueuedPayment {
  const { paymentMethodId, amount, tip, amountTendered, isCash, insteadOf } = payment;
  return {
    paymentMethodId,
    amount,
    tip,
    amountTendered,
    ...detailsOf(payment),
    isCash,
    insteadOf,
    offlineId: payment.paymentOfflineId ?? derivePaymentOfflineId(offlineId, suffix),
  };
}
