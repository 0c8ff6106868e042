import { NO_DETAILS, type PaymentDetails } from './paymentDetails';

/** What people enter of one payment. */
export type TenderFields = Required<PaymentDetails> & {
  /** Null until somebody picks one. */
  pickedMethodId: string | null;
  /** Digits. */
  amountReceived: string;
  /** What was asked for when that was the exact sum; null where people have typed it. See `useExactCash`. */
  exactFor: string | null;
  giftCardCode: string;
  /** In whole pesos. */
  tip: number;
  /** Not one of those that the branch suggests. */
  isTipTyped: boolean;
};

/** What belongs to one kind of payment, or to every one. */
export type EnteredDetails = PaymentDetails &
  Partial<Pick<TenderFields, 'amountReceived' | 'giftCardCode'>>;

export const NO_TENDER: TenderFields = {
  pickedMethodId: null,
  amountReceived: '',
  exactFor: null,
  giftCardCode: '',
  ...NO_DETAILS,
  tip: 0,
  isTipTyped: false,
};

const FIELDS = Object.keys(NO_TENDER) as (keyof TenderFields)[];

/** Out of a record that holds more. */
export const tenderFieldsOf = (known: TenderFields) =>
  Object.fromEntries(FIELDS.map((field) => [field, known[field]])) as TenderFields;
