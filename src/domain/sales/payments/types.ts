import { boolean, type Infer, literal, number, omit, pick, string, type } from 'superstruct';
import { maybe, orNull } from '@/core/device/storedShapes';
import {
  eachDetail,
  type KnownDetails,
  PAYMENT_DETAIL_NAMES,
  type PaymentDetailName,
} from './tender/paymentDetails';
import type { PaymentMethodType } from './tender/tenderKinds';

export type PosPaymentMethod = {
  id: string;
  name: string;
  type: PaymentMethodType;
  isActive: boolean;
};

/** A payment method at one branch. Without such a record it costs nothing extra there. */
export type BranchPaymentMethod = {
  id: string;
  locationId: string;
  posPaymentMethodId: string;
  isEnabled: boolean;
  availableForTakeaway: boolean;
  availableForDelivery: boolean;
  surchargeEnabled: boolean;
  surchargeMode: SurchargeConfig['mode'];
  surchargeValue: string | number;
  surchargeApplication: 'PRE_TAX' | 'POST_TAX';
  surchargeIsTaxable: boolean;
  surchargeLabel?: string | null;
};

/** What the customer pays extra for using a payment method. */
export type SurchargeConfig = {
  mode: 'PERCENT' | 'FIXED';
  /** Percent or pesos, above 0. */
  value: number;
  application?: 'PRE_TAX' | 'POST_TAX';
};

/** By the id of the payment method. Those that cost nothing extra are not in it. */
export type SurchargeMap = ReadonlyMap<string, SurchargeConfig>;

export type OrderPayment = KnownDetails & {
  id: string;
  /** Not every server names it. */
  offlineId?: string | null;
  /** The till that it was booked on, where the server tells. */
  sessionId?: string | null;
  paymentMethodId: string;
  amount: string;
  tip?: string;
  /** What was handed over of cash, where the server was told and names it. */
  amountTendered?: string | null;
  /** Missing before the first refund. */
  refundedAmount?: string;
  /** Not every server names it. */
  createdAt?: string;
  /** "COMPLETED" and "PARTIALLY_REFUNDED" can be refunded; the server knows others. */
  status: string;
};

const details = eachDetail(() => maybe(string()));

/** A payment as it is sent. The device keeps it until its answer is there. */
export const paymentDto = type({
  paymentMethodId: string(),
  /** Without the tip. */
  amount: number(),
  /** By which the server recognises a payment that it already has. */
  offlineId: string(),
  tip: maybe(number()),
  amountTendered: maybe(number()),
  giftCardCode: maybe(string()),
  ...details,
});

export type CreatePaymentDto = Infer<typeof paymentDto>;

/** One that waits on the device, with what only the device has to know of it. */
export const queuedPayment = type({
  ...omit(paymentDto, ['giftCardCode']).schema,
  /** The server's id of a payment that it has, but that isn't completed yet. */
  paymentId: maybe(string()),
  /** It is a part of the drawer's cash. */
  isCash: maybe(boolean()),
  /**
   * An attempt by another tender, whose answer got lost. If it has paid, nothing else is due. With its details, also
   * where they were empty, it is this very payment before somebody corrected them.
   */
  insteadOf: maybe(
    pick(paymentDto, ['offlineId', 'paymentMethodId', 'amount', ...PAYMENT_DETAIL_NAMES]),
  ),
  /** Set for what its order no longer asked for: what others had paid of that. */
  paidElsewhere: maybe(number()),
});

export type QueuedPayment = Infer<typeof queuedPayment>;

/** Whoever has taken money, and the till that it belongs to. */
export const taker = type({ id: string(), name: string(), tillId: string() });

export type Taker = Readonly<Infer<typeof taker>>;

/** One of the parts that a sale is paid in, as the cashier enters it. */
export const splitLine = type({
  id: string(),
  /** Null until a tender is chosen. */
  methodId: orNull(string()),
  /** Digits: whole pesos. */
  amount: string(),
  giftCardCode: maybe(string()),
  ...details,
  /** What was sent of it. The money may be in, so that nobody may change the line any more. */
  sent: maybe(paymentDto),
  isPaid: maybe(literal(true)),
  /** Sent in vain, as far as anybody knows: another payment may take its place. It may still arrive. */
  earlier: maybe(paymentDto),
});

export type SplitLine = Infer<typeof splitLine>;

/** One of several payments of an order. */
export type SplitPaymentLine = Pick<
  CreatePaymentDto,
  'paymentMethodId' | 'amount' | 'offlineId' | 'tip' | 'giftCardCode' | PaymentDetailName
> & {
  /** A gift card pays what was agreed and never makes up for a difference. */
  fixedAmount?: true;
};
