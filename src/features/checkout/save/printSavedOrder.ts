type Paper =
  /** `isSilent`: where no printer can take it, nobody hears of that. */
  | { kind: 'kitchen-ticket'; isSilent: boolean }
  /** `footer` takes the place of the branch's own. */
  | { kind: 'receipt'; footer: string };

/** Puts an order on paper that was saved unpaid. It reports its failures itself. */
export type PrintSavedOrder = (orderId: string, paper: Paper) => Promise<unknown>;
