/** What people enter of one payment. */
export type TenderFields = {
  /** Null until somebody picks one. */
  pickedMethodId: string | null;
  /** As `cashField` keeps it. */
  amountReceived: string;
  giftCardCode: string;
  reference: string;
  /** In whole pesos. */
  tip: number;
  /** Not one of those that the branch suggests. */
  isTipTyped: boolean;
};

/** What belongs to one kind of payment. */
export type EnteredDetails = Partial<
  Pick<TenderFields, 'amountReceived' | 'giftCardCode' | 'reference'>
>;

export const NO_TENDER: TenderFields = {
  pickedMethodId: null,
  amountReceived: '',
  giftCardCode: '',
  reference: '',
  tip: 0,
  isTipTyped: false,
};
