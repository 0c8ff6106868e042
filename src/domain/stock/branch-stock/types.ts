/** What one branch has of a variant, in businesses that count by branch. Quantities are decimal texts. */
export type BranchStockRow = {
  id: string;
  variantId: string;
  productName: string | null;
  variantName: string | null;
  variantSku?: string | null;
  quantityOnHand: string;
  reorderPoint: string | null;
};

export type BranchStockSummary = {
  totalVariants: number;
  belowReorderCount: number;
  inventoryValue: string;
};
