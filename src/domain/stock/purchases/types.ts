/** Quantities count in the line's own unit. They and the costs are decimal texts. */
export type PurchaseOrderItem = {
  id: string;
  inventoryItemId: string;
  inventoryItemName: string | null;
  quantityOrdered: string;
  /** Over all deliveries. */
  quantityReceived: string;
  /** What the supplier promised; null until then. */
  confirmedQuantity: string | null;
  unit: string | null;
  /** Pesos for one unit. */
  unitCost: string;
};

export type PurchaseOrderStatus =
  | 'DRAFT'
  | 'APPROVED'
  | 'SENT'
  | 'CONFIRMED'
  | 'PARTIALLY_RECEIVED'
  | 'RECEIVED'
  | 'CANCELLED'
  | (string & {});

/** What the business asks of one supplier. */
export type PurchaseOrder = {
  id: string;
  /** By which people call the order. */
  poNumber: string;
  status: PurchaseOrderStatus;
  supplierId: string;
  supplierName: string | null;
  orderDate: string;
  /** A day, not an instant. */
  expectedDate: string | null;
  totalAmount: string;
  notes: string | null;
  /** Part of the link under which the supplier finds the order. */
  publicToken: string | null;
  items?: PurchaseOrderItem[];
};

export type PoConfig = { approvalRequired: boolean };

export type CreatePurchaseOrderDto = {
  supplierId: string;
  expectedDate?: string;
  notes?: string;
  items: {
    inventoryItemId: string;
    /** In the item's unit, or in the supplier's packs where the line names how they sell it. */
    quantityOrdered: string;
    unitCost: string;
    productSupplierId?: string;
  }[];
};

export type ReceivePurchaseOrderDto = {
  items: { purchaseOrderItemId: string; quantity: string }[];
  /** The same for every attempt at one delivery, which is booked once. */
  offlineId: string;
};
