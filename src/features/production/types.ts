import type { ServerAmount } from '@/domain/orders/types';

/** What a run takes from the stock, or adds to it. */
type LineRole = 'INPUT' | 'OUTPUT';

export type ProductionRecipeLine = {
  inventoryItemId: string;
  role: LineRole;
  /** For one batch, in the item's own unit. */
  quantity: number;
  /** The part of an input that is lost, from 0 to less than 1. */
  wasteFactor?: number;
};

export type ProductionRecipe = {
  id: string;
  name: string;
  notes?: string | null;
  items: ProductionRecipeLine[];
};

export type ProductionRecipeInput = Omit<ProductionRecipe, 'id' | 'notes'> & { notes?: string };

/** A recipe so many times over, or once what its lines say. */
export type ProductionRunInput = { notes?: string } & (
  | { recipeId: string; multiplier: number }
  | { items: Omit<ProductionRecipeLine, 'wasteFactor'>[] }
);

export type ProductionRun = {
  movements: {
    inventoryItemId: string;
    inventoryItemName: string;
    /** Signed. */
    delta: ServerAmount;
  }[];
};
