/** What people enter of one payment, beside its tip. */
export type TenderFields = {
  /** Null until somebody picks one. */
  pickedMethodId: string | null;
  /** As `cashField` keeps it. */
  amountReceived: string;
  giftCardCode: string;
  reference: string;
};

export const NO_TENDER: TenderFields = {
  pickedMethodId: null,
  amountReceived: '',
  giftCardCode: '',
  reference: '',
};
