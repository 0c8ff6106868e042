type PaymentDetail = {
  /**
   * The number of a voucher, or the like: only kinds of payment that ask for it have one (`tenderKinds.ts`), and
   * another method has another. Otherwise it is the guest's, whatever pays.
   */
  isOfMethod: boolean;
  /** Why nobody pays this total without it, as people read it; null where they may leave it out. */
  whatIsMissing: (text: string, total: number) => string | null;
  /** For whoever has corrected it once the payment was in, with what it stays booked. */
  lost: (booked: string) => { title: string; description: string };
  /** What receipts and the order call it; null where they leave it out. */
  shownAs: string | null;
};

/**
 * What people tell of a payment, beside its method and its sums. Every way to charge asks for what stands here, keeps
 * it on the device and sends it to the service, under this name. New ones go last: the ids of payments are made of
 * them, in this order.
 */
const DETAILS = {
  /** The number of a voucher or a transfer. */
  reference: {
    isOfMethod: true,
    whatIsMissing: () => null,
    lost: (booked) => ({
      title: booked
        ? `El cobro quedó con la referencia ${booked}`
        : 'El cobro quedó sin referencia',
      description: 'Ya había entrado cuando la cambiaste.',
    }),
    shownAs: null,
  },
} satisfies Record<string, PaymentDetail>;

export type PaymentDetailName = keyof typeof DETAILS;
export const PAYMENT_DETAILS: Readonly<Record<PaymentDetailName, PaymentDetail>> = DETAILS;
export type PaymentDetails = { [Name in PaymentDetailName]?: string };
/** As the service tells them, which may leave some out. */
export type KnownDetails = { [Name in PaymentDetailName]?: string | null };

export const PAYMENT_DETAIL_NAMES = Object.keys(PAYMENT_DETAILS) as PaymentDetailName[];

export const eachDetail = <Value>(of: (name: PaymentDetailName) => Value) =>
  Object.fromEntries(PAYMENT_DETAIL_NAMES.map((name) => [name, of(name)])) as Record<
    PaymentDetailName,
    Value
  >;

export const NO_DETAILS = eachDetail(() => '');

/** What another method begins with: the number of one payment's voucher is not that of another. */
export const OF_OTHER_METHOD: PaymentDetails = Object.fromEntries(
  PAYMENT_DETAIL_NAMES.filter((name) => PAYMENT_DETAILS[name].isOfMethod).map((name) => [name, '']),
);

/** Of those that people are asked for, what this total can't be paid without. */
export const missingDetail = (asked: PaymentDetails, total: number): string | null =>
  PAYMENT_DETAIL_NAMES.map((name) => {
    const text = asked[name];
    return text === undefined ? null : PAYMENT_DETAILS[name].whatIsMissing(text, total);
  }).find(Boolean) ?? null;

/** Those of any payment, as they are sent: what is empty is left out. */
export const detailsOf = (payment: KnownDetails, names = PAYMENT_DETAIL_NAMES): PaymentDetails =>
  Object.fromEntries(
    names.flatMap((name) => {
      const text = payment[name]?.trim();
      return text ? [[name, text]] : [];
    }),
  );

/** For the id of a payment: corrected, it is another one, because the service would keep the first. */
export function detailsInId(payment: PaymentDetails): string[] {
  const texts = PAYMENT_DETAIL_NAMES.map((name) => payment[name] ?? '');
  return texts.slice(0, texts.findLastIndex(Boolean) + 1);
}

export const hasSameDetails = (one: KnownDetails, other: KnownDetails) =>
  PAYMENT_DETAIL_NAMES.every((name) => (one[name] ?? '').trim() === (other[name] ?? '').trim());
