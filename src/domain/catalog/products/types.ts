import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import type { ServerAmount } from '@/domain/orders/types';

/** A "BUNDLE" is a combo of other products. */
export type ProductType = 'SIMPLE' | 'VARIANTED' | 'BUNDLE' | 'SERVICE';

/** Per unit, per weight, or at a price that is typed at the sale. */
export type SellBy = 'UNIT' | 'WEIGHT' | 'OPEN';

export type MeasureUnit = 'kg' | 'g' | 'L';

/** What the business sells, as people describe it. */
export type ProductInput = {
  name: string;
  description?: string | null;
  productType?: ProductType;
  /** In the shop, on the web, or both. */
  salesChannel?: 'BOTH' | 'POS' | 'COMMERCE';
  categoryId?: string | null;
  taxRateId?: string | null;
  /** False takes it off sale without deleting it. */
  isActive?: boolean;
  /** The buyer's least age in years. */
  ageRestriction?: number | null;
  /** For a container that comes back. */
  depositAmount?: ServerAmount | null;
  /** Holds back the whole order until somebody accepts it, wherever it came from. */
  requiresConfirmation?: boolean;
};

export type Product = Required<ProductInput> & {
  id: string;
  imageUrl: string | null;
  /** The lowest one of a product with variants. */
  defaultPrice: ServerAmount | null;
  hasModifiers: boolean;
  sellBy: SellBy;
  measureUnit: MeasureUnit | null;
  /** False while it is sold out at the active branch. */
  isAvailableAtBranch: boolean;
  /** Preselected when the product starts a cart without a table. */
  defaultDiningMode: DiningMode | null;
};

export type VariantInput = {
  name: string;
  price: ServerAmount;
  cost?: ServerAmount | null;
  sku?: string | null;
  barcode?: string | null;
  sellBy?: SellBy;
  /** Only for what is sold by weight. */
  measureUnit?: MeasureUnit | null;
  trackInventory?: boolean;
  isActive?: boolean;
};

/** One form that a product is sold in. The first one carries the price of a plain product. */
export type ProductVariant = Required<VariantInput> & {
  id: string;
  productId: string;
  sortOrder: number;
  /**
   * At the active branch, where that has one of its own, as `withBranchPrices` has found it. `price` is the general
   * one, which the office changes.
   */
  branchPrice?: ServerAmount | null;
  /** False where the active branch doesn't sell it. */
  isAvailableAtBranch?: boolean;
};

export type BundleItemInput = {
  childProductId: string | null;
  quantity: number;
  /** The customer may leave it out. */
  optional: boolean;
  /** The choice that it belongs to. Null for a fixed part of the combo. */
  groupId: string | null;
};

/** One component of a combo. */
export type BundleItem = BundleItemInput & {
  id: string;
  childProductName?: string;
  childProductType?: ProductType;
  /** Null for a component whose variant is chosen at the sale. */
  childVariantId?: string | null;
  sortOrder: number;
};

export type BundleItemGroupInput = { name: string; minSelect: number; maxSelect: number };

/** A choice between components of a combo. */
export type BundleItemGroup = BundleItemGroupInput & { id: string; sortOrder: number };

/** What one branch changes of a variant. */
export type VariantBranchPrice = {
  id: string;
  locationId: string;
  /** Null for the general price. */
  price: ServerAmount | null;
  /** False where the variant is not sold. */
  isAvailable: boolean;
};
