import { toDecimal } from '@/core/money/money';
import { isPaid } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import type { CreatePaymentDto } from '../payments/types';
import type { Seller } from './seller';
import { useSentCarts } from './sentCarts';
import type { PaymentFate, SaleProgress, SentGiftCard } from './types';

type Effect = (sale: SaleProgress, ...details: never[]) => Partial<SaleProgress>;

/** What may happen to a sale, in the order of a charge, and what is known of it from then on. */
const EVENTS = {
  takenByTill: ({ tillIds }, { sessionId, locationId }: Omit<Seller, 'waiterId'>) => ({
    locationId,
    tillIds: [...new Set([...tillIds, sessionId])],
  }),
  orderSent: () => ({ isSent: true }),
  orderKnown: (_, orderId: string, due: number) => ({ orderId, due }),
  /** It may be anybody's attempt, with any tender. */
  foundOnServer: () => ({ hasSurcharge: true }),
  paymentsRead: (_, order: PosOrder) => ({
    isPaid: isPaid(order),
    isPartPaid: Number(order.amountPaid) > 0,
  }),

  /** Before a request that changes it: the answer may get lost. */
  totalChanging: () => ({ due: null, dueWithoutSurcharge: null }),
  discountApplied: () => ({ hasDiscount: true }),
  couponTaken: (_, coupon: string) => ({ coupon }),
  balanceRead: (_, loyaltyBefore: SaleProgress['loyaltyBefore']) => ({ loyaltyBefore }),
  pointsRedeemed: (_, redemption: SaleProgress['redemption']) => ({ redemption }),
  extrasApplied: (_, due: number) => ({ due, hasExtras: true }),
  totalRead: (_, due: number) => ({ due }),

  /** Before the request, for the tender that is to pay everything. */
  surchargeAsked: ({ hasSurcharge, due, dueWithoutSurcharge }) => ({
    hasSurcharge: true,
    dueWithoutSurcharge: hasSurcharge ? dueWithoutSurcharge : due,
    due: null,
  }),
  /** The same for several tenders. */
  surchargesAsked: () => ({ hasSurcharge: true, due: null }),

  paymentChosen: (_, payment: CreatePaymentDto) => ({ payment }),
  sharedOut: (_, parts: SaleProgress['parts']) => ({ parts }),
  /** Before its request. */
  paymentSent: (
    { giftCard },
    { offlineId, paymentMethodId, amount, tip, giftCardCode }: CreatePaymentDto,
  ) => ({
    paymentOfflineId: offlineId,
    giftCard: giftCardCode ? { offlineId, paymentMethodId, amount, tip } : giftCard,
  }),
  paymentRefused: () => ({ paymentOfflineId: null }),
  partAnswered: ({ parts }, id: string, { sent, isPaid, earlier }: PaymentFate) => ({
    parts: parts.map((part) => (part.id === id ? { ...part, sent, isPaid, earlier } : part)),
  }),
  partPaid: ({ due }, amount: number) => ({
    isPartPaid: true,
    due: due === null ? null : toDecimal(due).minus(amount).toNumber(),
  }),
  giftCardUnheard: (_, giftCard: SentGiftCard) => ({ giftCard }),
  giftCardSettled: () => ({ giftCard: null }),
  paid: () => ({ isPaid: true }),

  /** The cashier was asked what became of the last payment, and decides. */
  cashierAsked: () => ({ paymentOfflineId: null }),
  cashierToldPaid: () => ({ payment: null, isToldPaid: true }),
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
 * The only place where the record of a sale changes. It stays the same object, so that whoever has it in
 * hand goes on with what is known by now, also after a wait.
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
 * Shows the record to the screens and hands it to the device. That happens where a crash may take the till
 * back to, and not between a change of the order and its answer. The sale that is worked on comes first.
 */
export function keepSale(sale: SaleProgress) {
  const { carts } = useSentCarts.getState();
  const others = carts.filter(({ cartId }) => cartId !== sale.cartId);
  useSentCarts.setState({ carts: [sale, ...others] });
}
