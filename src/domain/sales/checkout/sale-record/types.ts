import type { LoyaltyDraft } from '@/domain/guests/loyalty/loyaltyDraft';
import type { StoredCart } from '../../cart/types';
import type { CreatePaymentDto, SplitLine } from '../../payments/types';

/** What an order is created with, beside its lines and their discount. Nothing changes it afterwards. */
export type OrderDetails = Readonly<
  Omit<StoredCart, 'items' | 'discount' | 'committedOfflineId' | 'attachedOrder' | 'branchId'> & {
    loyaltyIdentifier: string;
  }
>;

export type SentCart = Readonly<{
  /** The commit id under which it was sent. */
  cartId: string;
  tenantId: string | null;
  lines: readonly Readonly<{ localId: string; quantity: number }>[];
}>;

/** What was sent for an open order, while it is perhaps there without anybody having heard of that. */
export type SentRound = SentCart & Readonly<{ orderId: string }>;

/**
 * What the server has of a cart that is being sold. Every attempt goes on where the last one stopped.
 * Only `noteSale` changes it.
 */
export type SaleProgress = SentCart & Readonly<SaleSoFar>;

type SaleSoFar = {
  /** It was saved before and has no cart. The server knows all of it, so that the device keeps nothing. */
  isAccount: boolean;
  /** The server may have its order, whatever became of the answer. */
  isSent: boolean;
  /** The server has turned its order down: the next one may have another table or customer. */
  isRefused: boolean;
  /** Null for an account that was there before, and where an earlier version of the app has sent it. */
  createdWith: OrderDetails | null;
  /** Who takes its order, where that is known: a branch may leave the charge to them. */
  waiterId: string | null;
  /** The tills that it was sent from: on one of them is its order. */
  tillIds: readonly string[];
  orderId: string | null;
  /** The branch that has the order. */
  locationId: string | null;
  /** What is left to pay, as last read; null while a change of the order waits for that. */
  due: number | null;
  hasDiscount: boolean;
  hasExtras: boolean;
  /** The coupon that the server took. */
  coupon: string;
  /** What the server took off for the customer's points or cashback. */
  redemption: Readonly<{ loyaltyIdentifier: string; loyaltyDraft: LoyaltyDraft }> | null;
  /** What the customer had before an order of this cart took some of it. */
  loyaltyBefore: Readonly<{
    cartId: string;
    identifier: string;
    points: number;
    cashback: number;
  }> | null;
  /** A tender's surcharge may be part of the total, so that the next tender has to ask for its own. */
  hasSurcharge: boolean;
  /** What was left to pay before that, where it is known. */
  dueWithoutSurcharge: number | null;
  /** Of what was sent last. The server may have it, whatever became of its answer. */
  paymentOfflineId: string | null;
  /** The same, where one payment was to pay everything. */
  payment: Readonly<CreatePaymentDto> | null;
  /** Where several were: all of them, with what became of each. */
  parts: readonly Readonly<SplitLine>[];
  /**
   * A gift card's payment without an answer. Such a card gives its money when the payment is created, so
   * that it has to be completed before anything else is taken.
   */
  giftCard: SentGiftCard | null;
  isPartPaid: boolean;
  isPaid: boolean;
  /** The cashier knows that it is paid, and by something else than what the screen shows. */
  isToldPaid: boolean;
};

/** A gift card's payment, without the card's code. */
export type SentGiftCard = Readonly<
  Pick<CreatePaymentDto, 'offlineId' | 'paymentMethodId' | 'amount' | 'tip'>
>;

/** What became of a part that was sent. Nothing for one that was refused. */
export type PaymentFate = Pick<SplitLine, 'sent' | 'isPaid' | 'earlier'>;

export type SentCarts = {
  /** The cart that is being sold, then what it was sent as before it changed, the latest first. */
  carts: readonly SaleProgress[];
  rounds: readonly SentRound[];
  /** Carts that were emptied, whose unpaid orders are still to be cancelled. */
  givenUp: readonly SaleProgress[];
};
