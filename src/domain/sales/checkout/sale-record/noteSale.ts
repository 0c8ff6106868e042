import { serviceNow } from '@/core/dates/serviceClock';
import { toDecimal } from '@/core/money/money';
import { isPaid } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import type { CreatePaymentDto, Taker } from '../../payments/types';
import { orderedAs } from './orderedAs';
import { useSentCarts } from './sentCarts';
import { mayBeThere } from './standing';
import type { OrderDetails, PaymentFate, SaleProgress, SellingTill, SentGiftCard } from './types';

type Effect = (sale: SaleProgress, ...details: never[]) => Partial<SaleProgress>;

/** What may happen to a sale, in the order of a charge, and what its record says from then on. */
const EVENTS = {
  takenByTill: ({ tillIds }, { sessionId, locationId }: SellingTill) => ({
    locationId,
    tillIds: [...new Set([...tillIds, sessionId])],
  }),
  /** Before its order is sent, as long as the server can't have it. */
  detailsEntered: (_, createdWith: OrderDetails, waiterId: string | null) => ({
    createdWith,
    waiterId,
  }),
  /** Before it is sent for an account of other guests, which has its own name and note. */
  accountChosen: (_, { tableId, tableLabel }: Pick<OrderDetails, 'tableId' | 'tableLabel'>) => ({
    accountAt: { tableId, tableLabel, since: serviceNow() },
    createdWith: null,
    waiterId: null,
  }),
  /** Noted before later requests, too, which change nothing of what is known of its order. */
  orderSent: (sale) => ({ standing: mayBeThere(sale) ? sale.standing : 'sent' }),
  orderRefused: () => ({ standing: 'refused', accountAt: null }),
  orderKnown: (_, orderId: string, due: number) => ({ orderId, due }),
  /** Its discount must not lower what a colleague has added. */
  orderShared: () => ({ standing: 'shared' }),
  /** Its dishes are on the account, of which all else is up to others. */
  accountJoined: (_, orderId: string) => ({ orderId, standing: 'joined', due: null }),
  /** Nothing but its dishes tells that, or nothing any more. */
  accountPresumed: (_, orderId: string) => ({ orderId, standing: 'presumed', due: null }),
  /** Others charge and change an account, too. */
  accountRead: (_, { due, paidBefore }: Pick<SaleProgress, 'paidBefore'> & { due: number }) => ({
    due,
    paidBefore,
    hasExtras: true,
    dueWithoutSurcharge: null,
  }),
  /** The first order of a cart that has grown is its order again, with all that was taken off it. */
  addedToFirst: (_, first: SaleProgress, due: number) => ({
    orderId: first.orderId,
    firstCartId: orderedAs(first),
    due,
    hasDiscount: first.hasDiscount,
    discount: first.discount,
    lowering: first.lowering,
    coupon: first.coupon,
    redemption: first.redemption,
    hasSurcharge: first.hasSurcharge,
    hasSentCard: first.hasSentCard,
  }),
  /** A part stays paid when its money went back: the others are charged for that. */
  paymentsRead: ({ parts }, order: PosOrder) => ({
    isPaid: isPaid(order),
    isPartPaid: Number(order.amountPaid) > 0 || parts.some((part) => part.isPaid),
  }),

  /**
   * Noted before the request: its answer may get lost. The order was open a moment ago, so that a payment
   * of its old total has not arrived.
   */
  totalChanging: () => ({ due: null, dueWithoutSurcharge: null, paymentOfflineId: null }),
  loweringBegun: (_, lowering: SaleProgress['lowering']) => ({ lowering }),
  discountApplied: (_, discount: SaleProgress['discount']) => ({ hasDiscount: true, discount }),
  /** People see to it on the account. */
  discountLeftOut: () => ({ hasDiscount: true }),
  couponTaken: (_, coupon: string) => ({ coupon, promotions: null }),
  balanceRead: (_, loyaltyBefore: SaleProgress['loyaltyBefore']) => ({ loyaltyBefore }),
  pointsRedeemed: (_, redemption: SaleProgress['redemption']) => ({ redemption }),
  extrasApplied: (_, due: number) => ({ due, hasExtras: true }),
  totalRead: (_, due: number) => ({ due }),

  /** Noted before the request, for one tender or several. */
  surchargeAsked: ({ hasSurcharge, due, dueWithoutSurcharge }) => ({
    hasSurcharge: true,
    dueWithoutSurcharge: hasSurcharge ? dueWithoutSurcharge : due,
    due: null,
  }),
  /** Where it wasn't known before: what the order came to with this surcharge tells. */
  surchargeKnown: ({ due, dueWithoutSurcharge }, surcharge: number) => ({
    dueWithoutSurcharge:
      dueWithoutSurcharge ?? (due === null ? null : toDecimal(due).minus(surcharge).toNumber()),
  }),

  promotionsAgreed: (_, promotions: number) => ({ promotions }),
  paymentChosen: (_, payment: CreatePaymentDto) => ({ payment }),
  /** Somebody began to pay all of an account, perhaps with a surcharge, or a part of it, which has none. */
  paymentFound: (_, payment: SaleProgress['payment'], hasSurcharge: boolean) => ({
    payment,
    hasSurcharge,
  }),
  sharedOut: (_, parts: SaleProgress['parts'], sharedTip: number) => ({ parts, sharedTip }),
  /** Noted before the request, as are the parts that it may belong to. */
  paymentSent: (
    { giftCard, hasSentCard },
    { offlineId, paymentMethodId, amount, tip, giftCardCode }: CreatePaymentDto,
    takenBy: Taker | null,
  ) => ({
    paymentOfflineId: offlineId,
    takenBy,
    hasSentCard: hasSentCard || giftCardCode !== undefined,
    giftCard: giftCardCode ? { offlineId, paymentMethodId, amount, tip } : giftCard,
  }),
  /** Nobody else has its money. */
  paymentTakenOver: (_, takenBy: Taker | null) => ({ takenBy }),
  paymentRefused: () => ({ paymentOfflineId: null }),
  partAnswered: ({ parts }, id: string, { sent, isPaid, earlier }: PaymentFate) => ({
    parts: parts.map((part) => (part.id === id ? { ...part, sent, isPaid, earlier } : part)),
  }),
  /** With what it paid of the sale itself, when its surcharge is left out. */
  partPaid: ({ due, dueWithoutSurcharge }, amount: number, base: number) => ({
    isPartPaid: true,
    due: due === null ? null : toDecimal(due).minus(amount).toNumber(),
    dueWithoutSurcharge:
      dueWithoutSurcharge === null ? null : toDecimal(dueWithoutSurcharge).minus(base).toNumber(),
  }),
  partsReturned: (_, givenBack: number) => ({ givenBack }),
  /** One tender is to pay the rest of an account, which is read anew for that. */
  partsLeft: () => ({
    parts: [],
    givenBack: 0,
    isPartPaid: false,
    hasSurcharge: false,
    due: null,
  }),
  giftCardUnanswered: (_, giftCard: SentGiftCard) => ({ giftCard }),
  giftCardSettled: () => ({ giftCard: null }),
  paid: () => ({ isPaid: true }),

  /** Whether the last payment was taken. A second press means that it wasn't. */
  cashierAsked: () => ({ paymentOfflineId: null }),
  cashierToldPaid: () => ({ payment: null, isToldPaid: true }),
  /** It is paid, and what it was paid with is shown at the end. */
  cashierToldOfPayment: () => ({ isToldPaid: true }),
} satisfies Record<string, Effect>;

type Events = typeof EVENTS;
type Details = {
  [Event in keyof Events]: Parameters<Events[Event]> extends [unknown, ...infer Rest] ? Rest : [];
};
type Effects = {
  [Event in keyof Events]: (
    sale: SaleProgress,
    ...details: Details[Event]
  ) => Partial<SaleProgress>;
};

/**
 * The only place where the record of a sale changes. It stays the same object, so that a charge that has
 * waited for an answer reads what is known by now, and never an old copy.
 */
export function noteSale<Event extends keyof Events>(
  sale: SaleProgress,
  event: Event,
  ...details: Details[Event]
) {
  const effects: Effects = EVENTS;
  Object.assign(sale, effects[event](sale, ...details));
}

/**
 * Hands the record to the screens and to the device, as it is now. That is for the moments from which a
 * till may go on after a crash, and not for every event: between a request and its answer, the record
 * would tell of half a change. The sale that is worked on comes first.
 */
export function keepSale(sale: SaleProgress) {
  if (sale.isAccount) return;
  const { carts } = useSentCarts.getState();
  const others = carts.filter(({ cartId }) => cartId !== sale.cartId);
  useSentCarts.setState({ carts: [sale, ...others] });
}
