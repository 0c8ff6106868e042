import type { ServerAmount } from '@/domain/orders/types';

/** What one unit sold of a variant consumes of one item. */
export type RecipeLine = {
  id: string;
  variantId: string;
  inventoryItemId: string;
  /** Decimal text, always in the item's own unit. */
  quantityRequired: string;
  /** The part that is lost in preparation, from "0" to less than "1". */
  wasteFactor: string;
};

export type RecipeCostLine = Pick<
  RecipeLine,
  'inventoryItemId' | 'quantityRequired' | 'wasteFactor'
> & {
  inventoryItemName: string;
  unit: string;
  lineCost: ServerAmount;
  /** Without a cost on record the margin is incomplete. */
  hasCost: boolean;
};

/** The costs of one unit sold, as the server computes them. */
export type RecipeCostBreakdown = {
  salePrice: ServerAmount;
  totalCost: ServerAmount;
  marginAmount: ServerAmount;
  marginPercent: ServerAmount;
  breakdown: RecipeCostLine[];
};

/** One variant's recipe: a product may have several. */
export type RecipeSummary = {
  productId: string;
  marginPercent: ServerAmount;
  hasMissingCost: boolean;
};
