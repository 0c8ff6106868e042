export type InventoryItem = {
  id: string;
  tenantId: string;
  name: string;
  unit: string;
  sku: string | null;
  quantityOnHand: string;
  reorderPoint: string | null;
  unitCost: string | null;
  isActive: boolean;
  requiresOpeningCount: boolean;
  /** The variant that is resold out of this stock; null for an ingredient. */
  backedVariantId: string | null;
  deletedAt: string | null;
};

/** What one branch has of a variant, where each branch counts for itself. */
export type BranchStock = {
  id: string;
  tenantId: string;
  branchId: string;
  variantId: string;
  quantityOnHand: string;
  reorderPoint: string | null;
  /** How much of it each order took, by the order's id. */
  soldBy: Record<string, string>;
};

export type StockMovement = {
  id: string;
  tenantId: string;
  inventoryItemId: string;
  type:
    | 'ORDER_DEDUCTION'
    | 'ORDER_RETURN'
    | 'MANUAL_ADJUSTMENT'
    | 'STOCK_RECEIPT'
    | 'INITIAL_COUNT'
    | 'WASTE_WRITE_OFF';
  delta: string;
  balanceAfter: string;
  notes: string | null;
  createdByName: string | null;
  /** The sale that moved the stock. */
  posOrderId: string | null;
  createdAt: string;
};

/** What one unit sold of a variant takes of an item. Unit stock has one such line, of 1. */
export type RecipeLine = {
  id: string;
  tenantId: string;
  variantId: string;
  inventoryItemId: string;
  quantityRequired: string;
  wasteFactor: string;
};

export type Supplier = {
  id: string;
  tenantId: string;
  name: string;
  contactName: string | null;
  email: string | null;
  phone: string | null;
  address: string | null;
  taxId: string | null;
  paymentTerms: string | null;
  leadTimeDays: number | null;
  isActive: boolean;
  deletedAt: string | null;
};

/** How one item is bought from one supplier. */
export type ProductSupplier = {
  id: string;
  tenantId: string;
  inventoryItemId: string;
  supplierId: string;
  purchaseUnit: string;
  packSize: string;
  costPerPurchaseUnit: string;
  minOrderQty: string | null;
  orderMultiple: string | null;
  isPreferred: boolean;
  isActive: boolean;
  deletedAt: string | null;
};

export type ProductionLine = {
  inventoryItemId: string;
  role: 'INPUT' | 'OUTPUT';
  quantity: number;
  wasteFactor: number;
};

/** What one batch takes from the stock, and what it adds. */
export type ProductionRecipe = {
  id: string;
  tenantId: string;
  name: string;
  notes: string | null;
  items: ProductionLine[];
  deletedAt: string | null;
};

/** One item's need on one day. */
export type ForecastDay = {
  id: string;
  tenantId: string;
  inventoryItemId: string;
  forecastDate: string;
  forecastedQty: string;
  confidence: number;
};

export type DemandAlert = {
  id: string;
  tenantId: string;
  inventoryItemId: string;
  alertType: 'LOW_STOCK_PREDICTED' | 'REORDER_RECOMMENDED';
  forecastDays: number;
  acknowledgedAt: string | null;
};
