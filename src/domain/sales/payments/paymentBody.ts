import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { normalizeGiftCardCode } from '@/domain/guests/gift-cards/normalizeGiftCardCode';
import { type PaymentMethodType, tenderKind } from './tender/tenderKinds';
import type { CreatePaymentDto } from './types';

type PaymentField = keyof CreatePaymentDto;

type Occasion = {
  /** Without an amount, the server charges all that is due. */
  sends: readonly PaymentField[];
  /** Whether the tender may cost extra. The surcharge is then part of the amount. */
  surcharge: boolean;
};

/** What each way to pay tells the server, as far as it is on the screen. */
const OCCASIONS = {
  /** The terminal's cart, with one tender. */
  cart: {
    surcharge: true,
    sends: ['amount', 'tip', 'amountTendered', 'giftCardCode', 'reference'],
  },
  /** The terminal's cart without a network. A card's balance can't be checked then. */
  offline: { surcharge: true, sends: ['amount', 'tip', 'amountTendered', 'reference'] },
  /** One of the tenders that share a cart. */
  split: { surcharge: true, sends: ['amount', 'tip', 'giftCardCode', 'reference'] },
  /** An order that the server has already. */
  order: { surcharge: true, sends: ['amount', 'tip', 'giftCardCode', 'reference'] },
  /** A part of such an order. A surcharge would change what the other parts come to. */
  part: { surcharge: false, sends: ['amount', 'tip', 'giftCardCode', 'reference'] },
  /** All orders of a table at once, of which the same is true. */
  table: { surcharge: false, sends: ['tip', 'reference'] },
  /** An online order that is paid before it is made. The service takes nothing but the tender's id. */
  prepaid: { surcharge: true, sends: [] },
  /** A payment that is there already, when another tender takes the place of its own. */
  rebooked: { surcharge: false, sends: [] },
} as const satisfies Record<string, Occasion>;

export type PaymentOccasion = keyof typeof OCCASIONS;

type Sent<Of extends PaymentOccasion> = (typeof OCCASIONS)[Of]['sends'][number];

export type PaymentBody<Of extends PaymentOccasion> = Pick<
  CreatePaymentDto,
  'paymentMethodId' | Sent<Of>
>;

/** What was in sight when the cashier pressed. */
export type ShownTender = {
  methodId: string;
  /** In whole pesos. */
  tip?: number;
  /** What the customer handed over; 0 when that isn't known, or no cash. */
  cash?: number;
  giftCardCode?: string;
  reference?: string;
  isCash?: boolean;
};

/** With what it takes of the bill, the surcharge included and the tip not. */
type ShownPayment<Of extends PaymentOccasion> = ShownTender &
  Pick<CreatePaymentDto, Extract<Sent<Of>, 'amount'>>;

export const mayCostExtra = (occasion: PaymentOccasion) => OCCASIONS[occasion].surcharge;

/** Whether its request has a place for what such a payment can't do without. */
export function isTakenFor(occasion: PaymentOccasion, type: PaymentMethodType) {
  const { mustSend } = tenderKind(type);
  return mustSend === null || OCCASIONS[occasion].sends.some((field) => field === mustSend);
}

/** The one place where a payment's request is made. What is empty is left out. */
export function paymentBody<Of extends PaymentOccasion>(
  occasion: Of,
  shown: ShownPayment<Of>,
): PaymentBody<Of> {
  const given: ShownTender & { amount?: number } = shown;
  const { methodId, amount = 0, tip = 0, cash = 0, giftCardCode, reference } = given;
  const fields: Partial<CreatePaymentDto> = {
    amount,
    tip: tip > 0 ? tip : undefined,
    amountTendered: cash > amount ? cash : undefined,
    giftCardCode: normalizeGiftCardCode(giftCardCode) || undefined,
    reference: reference?.trim() || undefined,
  };
  const sent = OCCASIONS[occasion].sends.flatMap((field) =>
    fields[field] === undefined ? [] : [[field, fields[field]]],
  );
  return { paymentMethodId: methodId, ...Object.fromEntries(sent) };
}

/**
 * The id by which the server knows the payment again. It is the same for the same payment, even after a
 * restart; another tender, amount or reference is another payment, because the server would complete the first.
 */
export const paymentOfflineId = (
  orderId: string,
  attempt: string,
  payment: Omit<CreatePaymentDto, 'offlineId'>,
) => {
  const { paymentMethodId, amount, tip = 0, giftCardCode = '', reference } = payment;
  const named = reference ? [reference] : [];
  return derivePaymentOfflineId(
    orderId,
    [attempt, paymentMethodId, amount, tip, giftCardCode, ...named].join(),
  );
};
