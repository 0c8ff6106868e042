/** Something of which only so much can be sold in a day. Quantities are decimal texts. */
export type LimitedItem = {
  inventoryItemId: string;
  name: string;
  unit: string;
  /** What the system holds now. */
  expectedQuantity: string;
};

export type OpeningCountStatus = {
  /** Today's count is recorded. */
  done: boolean;
  /** No till opens without the count, unless somebody answers for leaving it out. */
  required: boolean;
  items: LimitedItem[];
  requireManagerPinToSkip: boolean;
  /** The branch's working day, which may end after midnight. */
  businessDate: string;
};

export type OpeningCountEntryLine = LimitedItem & {
  countedQuantity: string;
  /** Counted minus expected. */
  variance: string;
};

/** The count of one working day. */
export type OpeningCountEntry = {
  id: string;
  businessDate: string;
  lines: OpeningCountEntryLine[];
};

export type CountLine = { inventoryItemId: string; countedQuantity: number };
