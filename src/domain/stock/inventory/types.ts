/** One thing whose stock the business counts. Quantities and costs are decimal texts. */
export type InventoryItem = {
  id: string;
  name: string;
  /** "kg", "unidad", "caja" or whatever the business calls it. */
  unit: string;
  sku: string | null;
  quantityOnHand: string;
  /** At or below it the stock is low. */
  reorderPoint: string | null;
  /** Pesos paid for one unit. */
  unitCost: string | null;
  /** Recipes go on consuming an item that is not. */
  isActive: boolean;
  /** Counted when the first till of the day opens. */
  requiresOpeningCount: boolean;
};

export type InventoryItemsSummary = {
  totalItems: number;
  /** Items at or below their reorder point. */
  belowReorderCount: number;
  inventoryValue: string;
};

/** A product that consumes an item. */
export type InventoryItemUsage = {
  id: string;
  name: string;
  /** "modifier" for an option of the product, anything else for its recipe. */
  via: string;
};

/** The changes that people write by hand; the server writes others, such as sales and receipts. */
export type AdjustmentType = 'MANUAL_ADJUSTMENT' | 'WASTE_WRITE_OFF' | 'INITIAL_COUNT';

export type InventoryMovement = {
  id: string;
  type: AdjustmentType | 'ORDER_DEDUCTION' | 'ORDER_RETURN' | 'STOCK_RECEIPT' | (string & {});
  /** Signed; 0 and more came in. */
  delta: string;
  balanceAfter: string | null;
  createdByName: string | null;
  createdAt: string;
};
