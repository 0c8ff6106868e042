type CountLine = {
  inventoryItemId: string;
  expectedQuantity: string;
  countedQuantity: string;
};

/** What a branch counted on one working day. */
export type OpeningCount = {
  id: string;
  tenantId: string;
  branchId: string;
  businessDate: string;
  lines: CountLine[];
};
