export type Supplier = {
  id: string;
  name: string;
  contactName?: string | null;
  email?: string | null;
  phone?: string | null;
  address?: string | null;
  /** The RUT. */
  taxId?: string | null;
  paymentTerms?: string | null;
  leadTimeDays: number | null;
  isActive: boolean;
};

/** Null takes away what is stored. */
export type SupplierInput = { name: string } & Partial<
  Record<'contactName' | 'email' | 'phone' | 'address' | 'taxId' | 'paymentTerms', string | null>
> & { leadTimeDays?: number | null };

/** How one item is bought from one supplier. Quantities and costs are decimal texts. */
export type ProductSupplierLink = {
  id: string;
  inventoryItemId: string;
  supplierId: string;
  supplierName: string | null;
  /** What the supplier sells: a box, a sack. */
  purchaseUnit: string;
  /** How much of the item, in the item's own unit, one purchase unit holds. */
  packSize: string;
  costPerPurchaseUnit: string;
  /** In purchase units, as `orderMultiple`. */
  minOrderQty: string | null;
  orderMultiple: string | null;
  isPreferred: boolean;
  isActive: boolean;
};

/** A link never changes its item or its supplier. */
type ProductSupplierChanges = Pick<
  ProductSupplierLink,
  'purchaseUnit' | 'packSize' | 'costPerPurchaseUnit' | 'isPreferred'
> & { minOrderQty?: string; orderMultiple?: string };

export type NewProductSupplier = ProductSupplierChanges &
  Pick<ProductSupplierLink, 'inventoryItemId' | 'supplierId'>;
