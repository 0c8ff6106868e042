type Paper =
  /** Without being asked, if the branch wants that for such an order. */
  | { kind: 'first-ticket'; savedAs: 'encargo' | 'delivery' }
  | { kind: 'kitchen-ticket' }
  /** `footer` takes the place of the branch's own. */
  | { kind: 'receipt'; footer: string };

/** Puts an order on paper that was saved unpaid. It reports its failures itself. */
export type PrintSavedOrder = (orderId: string, paper: Paper) => Promise<unknown>;
