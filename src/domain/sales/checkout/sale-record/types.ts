import {
  boolean,
  create,
  defaulted,
  enums,
  type Infer,
  nullable,
  number,
  omit,
  optional,
  pick,
  string,
  type,
} from 'superstruct';
import { listOf, orNull, recordOf } from '@/core/device/storedShapes';
import type { LoyaltyIntent } from '@/domain/guests/loyalty/loyaltyDraft';
import { cartPlace, storedCart } from '../../cart/types';
import { paymentDto, type SplitLine, splitLine, taker } from '../../payments/types';

/** What an order is created with, beside its lines and their discount. Nothing changes it afterwards. */
const orderDetails = type({
  ...omit(storedCart, [
    'items',
    'discount',
    'committedOfflineId',
    'attachedOrder',
    'branchId',
    'place',
    'filledBy',
  ]).schema,
  ...omit(cartPlace, ['isOpenedAtTable', 'accountId']).schema,
  loyaltyIdentifier: defaulted(string(), ''),
});

export type OrderDetails = Readonly<Infer<typeof orderDetails>>;

/** A gift card's payment, without the card's code. */
const sentGiftCard = pick(paymentDto, ['offlineId', 'paymentMethodId', 'amount', 'tip']);

export type SentGiftCard = Readonly<Infer<typeof sentGiftCard>>;

const isSo = defaulted(boolean(), false);

const sentCart = type({
  /** The commit id under which it was sent. */
  cartId: string(),
  tenantId: orNull(string()),
  lines: listOf(type({ localId: string(), quantity: number() })),
});

export type SentCart = Readonly<Infer<typeof sentCart>>;

/** What the server has made of it, as far as the device knows. `standing.ts` answers what is asked about that. */
const standing = enums([
  /** Nothing was sent for it yet. */
  'unsent',
  /** The server may have its order, whatever became of the answer. */
  'sent',
  /** The server has turned its order down: the next one may have another table or customer. */
  'refused',
  /** It has an order of its own, to which a colleague has added dishes. */
  'shared',
  /** Only for `joinsOpenOrders`, as is the next one: its dishes are on the account of others. */
  'joined',
  /**
   * So it seems. That account has dishes like these, of the same minute: they may be a colleague's, and these may have
   * got lost. Or nobody finds the account that had them. The kitchen may have a paper of them.
   */
  'presumed',
]);

const saleSoFar = type({
  /** It was saved before and has no cart. The server knows all of it, so that the device keeps nothing. */
  isAccount: isSo,
  /** The part of a divided account that is charged. */
  splitId: orNull(string()),
  /** What an account had received when it was read last. */
  paidBefore: defaulted(number(), 0),
  standing: defaulted(standing, 'unsent'),
  /** Null for an account that was there before, and where its record couldn't be read in full. */
  createdWith: orNull(orderDetails),
  /** The table whose account it was sent for, and when. */
  accountAt: orNull(
    type({ tableId: orNull(string()), tableLabel: orNull(string()), since: number() }),
  ),
  /** Who takes its order, where that is known: a branch may leave the charge to them. */
  waiterId: orNull(string()),
  /** The tills that it was sent from: on one of them is its order. */
  tillIds: defaulted(listOf(string()), []),
  orderId: orNull(string()),
  /** Where that is the order of an earlier cart, which has grown: the id under which the service knows it. */
  firstCartId: orNull(string()),
  /** The branch that has the order. */
  locationId: orNull(string()),
  /** What is left to pay, as last read; null while a change of the order waits for that. */
  due: orNull(number()),
  hasDiscount: isSo,
  /** The one of its cart that the server took off, though perhaps as a sum: "PERCENT 10". */
  discount: orNull(string()),
  /**
   * What was to lower its bill last, by the discount or the code of a coupon, and what had come off before: the server
   * may refuse what it has taken off already.
   */
  lowering: orNull(type({ by: string(), before: number(), amount: defaulted(number(), 0) })),
  hasExtras: isSo,
  /** The coupon that the server took. */
  coupon: defaulted(string(), ''),
  /** What promotions and the coupon took off when the customer began to pay. */
  promotions: orNull(number()),
  /** What the server took off for the customer's points or cashback. */
  redemption: orNull(
    type({
      loyaltyIdentifier: string(),
      loyaltyDraft: type({ intent: orNull(recordOf<LoyaltyIntent>()), credit: number() }),
    }),
  ),
  /** What the customer had before an order of this cart took some of it. */
  loyaltyBefore: orNull(
    type({ cartId: string(), identifier: string(), points: number(), cashback: number() }),
  ),
  /** A tender's surcharge may be part of the total, so that the next tender has to ask for its own. */
  hasSurcharge: isSo,
  /** What was left to pay before a surcharge, where it is known. */
  dueWithoutSurcharge: orNull(number()),
  /**
   * Of the payment that was sent last. The server may have it, whatever became of its answer. The next press or the
   * queue sends the same one again under this id, so that it is booked once. Before another one takes its place, the
   * server is asked about it, and without a network the cashier.
   */
  paymentOfflineId: orNull(string()),
  /** Who sent that payment. */
  takenBy: orNull(taker),
  /**
   * The payment that was sent last, where one was to pay everything. With the server's id where it was found there,
   * created and never completed.
   */
  payment: orNull(type({ ...paymentDto.schema, paymentId: optional(string()) })),
  /** Where several payments share the total: all of them, with what became of each. */
  parts: defaulted(listOf(splitLine), []),
  /** Of what they have paid, and is owed again. */
  givenBack: defaulted(number(), 0),
  /** What these parts give as a tip together, also those that are still to be paid. */
  sharedTip: defaulted(number(), 0),
  /**
   * A gift card's payment without an answer. The card may give its money when the payment is created, so
   * that it has to be completed before anything else is taken.
   */
  giftCard: orNull(sentGiftCard),
  /** One was sent at all. A late one, also of before a restart, may still arrive when nobody waits for it. */
  hasSentCard: isSo,
  isPartPaid: isSo,
  isPaid: isSo,
  /** The cashier knows that it is paid, and by something else than what the screen shows. */
  isToldPaid: isSo,
  /** It waited in the queue, and people took it out there. */
  isDiscarded: isSo,
  /** Set where its order's name says that it is paid, while it waits in the queue: what it was called before. */
  nameBefore: optional(nullable(string())),
});

export const saleProgress = type({ ...sentCart.schema, ...saleSoFar.schema });

/**
 * What the server has of a cart that is being sold. Every attempt goes on where the last one stopped.
 * Only `noteSale` changes it.
 */
export type SaleProgress = Readonly<Infer<typeof saleProgress>>;

/** The server has its order, so that it can be paid. */
export type PlacedSale = SaleProgress & { readonly orderId: string };

/** An account, which has its order from the beginning. */
export type AccountSale = PlacedSale & { readonly isAccount: true };

/** Of a sale that nobody has pressed for yet. */
export const NOTHING_SENT = create({}, saleSoFar);

const sentRound = type({
  ...sentCart.schema,
  orderId: string(),
  /** When it was sent first. */
  since: optional(number()),
});

/** What was sent for an open order, while it is perhaps there without anybody having heard of that. */
export type SentRound = Readonly<Infer<typeof sentRound>>;

/** The one that sells it now. */
export type SellingTill = { sessionId: string; locationId: string };

/** What became of a part that was sent. Nothing for one that was refused. */
export type PaymentFate = Pick<SplitLine, 'sent' | 'isPaid' | 'earlier'>;

/** Each sale as far as it must be known to be settled at all; `saleProgress` has the rest. */
export const sentCarts = type({
  carts: listOf(sentCart),
  rounds: defaulted(listOf(sentRound), []),
  /** Carts that were emptied, whose unpaid orders are still to be cancelled. */
  givenUp: defaulted(listOf(sentCart), []),
});

export type SentCarts = Omit<Infer<typeof sentCarts>, 'carts' | 'givenUp'> & {
  /** The cart that is being sold, then what it was sent as before it changed, the latest first. */
  carts: readonly SaleProgress[];
  givenUp: readonly SaleProgress[];
};
