export type PurchaseOrderLine = {
  id: string;
  inventoryItemId: string;
  /** The pack that the line counts in; null where it counts in the item's own unit. */
  productSupplierId: string | null;
  quantityOrdered: string;
  quantityReceived: string;
  confirmedQuantity: string | null;
  unitCost: string;
};

export type PurchaseOrder = {
  id: string;
  tenantId: string;
  poNumber: string;
  status:
    | 'DRAFT'
    | 'APPROVED'
    | 'SENT'
    | 'CONFIRMED'
    | 'PARTIALLY_RECEIVED'
    | 'RECEIVED'
    | 'CANCELLED';
  supplierId: string;
  orderDate: string;
  expectedDate: string | null;
  notes: string | null;
  publicToken: string | null;
  lines: PurchaseOrderLine[];
  /** How the devices call the receipts that are booked. */
  receiptIds: string[];
};
