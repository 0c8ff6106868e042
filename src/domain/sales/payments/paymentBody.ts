import { toDecimal } from '@/core/money/money';
import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { normalizeGiftCardCode } from '@/domain/guests/gift-cards/normalizeGiftCardCode';
import {
  detailsInId,
  detailsOf,
  eachDetail,
  PAYMENT_DETAIL_NAMES,
  PAYMENT_DETAILS,
  type PaymentDetailName,
  type PaymentDetails,
} from './tender/paymentDetails';
import type { EnteredDetails } from './tender/tenderFields';
import { type PaymentMethodType, type TenderKind, tenderKind } from './tender/tenderKinds';
import type { CreatePaymentDto } from './types';

type Occasion = {
  /** Beside the payment's details. Without an amount, the server charges all that is due. */
  sends: readonly Exclude<keyof CreatePaymentDto, PaymentDetailName>[];
  /** Where its request has no place for some details: nobody is asked for those. */
  takes?: Readonly<Record<PaymentDetailName, boolean>>;
  /** Every detail has its field from the start, whatever method pays. */
  asksAlways?: true;
  /** Whether the tender may cost extra. The surcharge is then part of the amount. */
  surcharge: boolean;
};

/** What each way to pay tells the server, as far as it is on the screen. */
const OCCASIONS = {
  /** The terminal's cart, with one tender. */
  cart: { surcharge: true, sends: ['amount', 'tip', 'amountTendered', 'giftCardCode'] },
  /** The terminal's cart without a network. A card's balance can't be checked then. */
  offline: { surcharge: true, sends: ['amount', 'tip', 'amountTendered'] },
  /** One of the tenders that share a cart. */
  split: { surcharge: true, sends: ['amount', 'tip', 'giftCardCode'] },
  /** An order that the server has already. */
  order: { surcharge: true, sends: ['amount', 'tip', 'giftCardCode'] },
  /** A part of such an order. A surcharge would change what the other parts come to. */
  part: { surcharge: false, sends: ['amount', 'tip', 'giftCardCode'] },
  /** All orders of a table at once, of which the same is true. */
  table: { surcharge: false, sends: ['tip'], asksAlways: true },
  /** An online order that is paid before it is made. The service takes nothing but the tender's id. */
  prepaid: { surcharge: true, sends: [], takes: { reference: false } },
  /** A payment that is there already, when another tender takes the place of its own. */
  rebooked: { surcharge: false, sends: [], takes: { reference: false } },
} as const satisfies Record<string, Occasion>;

export type PaymentOccasion = keyof typeof OCCASIONS;

type Sent<Of extends PaymentOccasion> = (typeof OCCASIONS)[Of]['sends'][number];

export type PaymentBody<Of extends PaymentOccasion> = Pick<
  CreatePaymentDto,
  'paymentMethodId' | Sent<Of>
> &
  PaymentDetails;

/** What was in sight when the cashier pressed. */
export type ShownTender = PaymentDetails & {
  methodId: string;
  /** In whole pesos. */
  tip?: number;
  /** What the customer handed over; 0 when that isn't known, or no cash. */
  cash?: number;
  giftCardCode?: string;
  isCash?: boolean;
};

/** With what it takes of the bill, the surcharge included and the tip not. */
type ShownPayment<Of extends PaymentOccasion> = ShownTender &
  Pick<CreatePaymentDto, Extract<Sent<Of>, 'amount'>>;

export const mayCostExtra = (occasion: PaymentOccasion) => OCCASIONS[occasion].surcharge;

export const asksAlways = (occasion: PaymentOccasion) => rulesOf(occasion).asksAlways ?? false;

const rulesOf = (occasion: PaymentOccasion): Occasion => OCCASIONS[occasion];

const detailsSentFor = (occasion: PaymentOccasion) =>
  PAYMENT_DETAIL_NAMES.filter((name) => rulesOf(occasion).takes?.[name] ?? true);

/** Whether its request has a place for what such a payment can't do without. */
export function isTakenFor(occasion: PaymentOccasion, type: PaymentMethodType) {
  const { mustSend } = tenderKind(type);
  const sent = [...OCCASIONS[occasion].sends, ...detailsSentFor(occasion)];
  return mustSend === null || sent.includes(mustSend);
}

/**
 * Of what people have entered, what belongs to such a payment: the rest was for another one. What nobody is asked for
 * is missing.
 */
export function detailsFor(
  occasion: PaymentOccasion,
  kind: TenderKind | null,
  entered: EnteredDetails,
): EnteredDetails {
  const sent = detailsSentFor(occasion);
  const isAskedFor = (name: PaymentDetailName) =>
    sent.includes(name) &&
    (asksAlways(occasion) || !PAYMENT_DETAILS[name].isOfMethod || kind?.field === name);
  return {
    ...(kind && { [kind.field]: entered[kind.field] }),
    ...eachDetail((name) => (isAskedFor(name) ? (entered[name] ?? '') : undefined)),
  };
}

/** The one place where a payment's request is made. What is empty is left out. */
export function paymentBody<Of extends PaymentOccasion>(
  occasion: Of,
  shown: ShownPayment<Of>,
): PaymentBody<Of> {
  const given: ShownTender & { amount?: number } = shown;
  const { methodId, amount = 0, tip = 0, cash = 0, giftCardCode } = given;
  // Coins pay 4.442 of 4.442,40, and the service refuses less than the payment.
  const isTendered = cash > amount && cash >= toDecimal(amount).plus(tip).toNumber();
  const fields: Partial<CreatePaymentDto> = {
    amount,
    tip: tip > 0 ? tip : undefined,
    amountTendered: isTendered ? cash : undefined,
    giftCardCode: normalizeGiftCardCode(giftCardCode) || undefined,
  };
  const sent = OCCASIONS[occasion].sends.flatMap((field) =>
    fields[field] === undefined ? [] : [[field, fields[field]]],
  );
  const details = detailsOf(given, detailsSentFor(occasion));
  return { paymentMethodId: methodId, ...Object.fromEntries(sent), ...details };
}

/**
 * The id by which the server knows the payment again. It is the same for the same payment, even after a
 * restart; another tender, amount or detail is another payment, because the server would complete the first.
 */
export const paymentOfflineId = (
  orderId: string,
  attempt: string,
  payment: Omit<CreatePaymentDto, 'offlineId'>,
) => {
  const { paymentMethodId, amount, tip = 0, giftCardCode = '' } = payment;
  return derivePaymentOfflineId(
    orderId,
    [attempt, paymentMethodId, amount, tip, giftCardCode, ...detailsInId(payment)].join(),
  );
};
