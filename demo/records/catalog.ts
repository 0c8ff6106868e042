/*
 * Describes what a business sells and how it can be paid, as flat records that point at each other
 * by id. A Product has no price of its own: its Variants carry one, and a BranchPrice can replace
 * it in one branch. A ModifierGroup reaches a product through a ModifierAssignment, whose numbers
 * a ModeRule or a VariantRule may override. Money is held as strings and counts as numbers. Only
 * categories, products, modifier groups and payment methods have a deletedAt, so the other records
 * carry no mark of deletion.
 */
import type { PaymentMethodType } from '@/domain/sales/payments/tender/tenderKinds';

export type DiningMode = 'DINE_IN' | 'TAKEAWAY' | 'DELIVERY';

export type Category = {
  id: string;
  tenantId: string;
  name: string;
  description: string | null;
  /**
   * Null for a category that stands under no other.
   */
  parentId: string | null;
  color: string | null;
  iconUrl: string | null;
  imageUrl: string | null;
  ticketPriority: number;
  printStation: string | null;
  isActive: boolean;
  sortOrder: number;
  deletedAt: string | null;
};

export type Product = {
  id: string;
  tenantId: string;
  name: string;
  description: string | null;
  productType: 'SIMPLE' | 'VARIANTED' | 'BUNDLE' | 'SERVICE';
  salesChannel: 'BOTH' | 'POS' | 'COMMERCE';
  categoryId: string | null;
  taxRateId: string | null;
  isActive: boolean;
  ageRestriction: number | null;
  depositAmount: string | null;
  requiresConfirmation: boolean;
  imageUrl: string | null;
  defaultDiningMode: DiningMode | null;
  /** The branches where it is sold out. */
  soldOutAt: string[];
  deletedAt: string | null;
};

/** What a product is until somebody says otherwise. */
export const plainProduct = (): Omit<Product, 'id' | 'tenantId' | 'deletedAt'> => ({
  name: '',
  description: null,
  productType: 'SIMPLE',
  salesChannel: 'BOTH',
  categoryId: null,
  taxRateId: null,
  isActive: true,
  ageRestriction: null,
  depositAmount: null,
  requiresConfirmation: false,
  imageUrl: null,
  defaultDiningMode: null,
  soldOutAt: [],
});

/**
 * The form of a product that is sold at a price, with its own codes and its own switch for
 * inventory.
 */
export type Variant = {
  id: string;
  tenantId: string;
  productId: string;
  name: string;
  price: string;
  cost: string | null;
  sku: string | null;
  barcode: string | null;
  sellBy: 'UNIT' | 'WEIGHT' | 'OPEN';
  measureUnit: 'kg' | 'g' | 'L' | null;
  trackInventory: boolean;
  isActive: boolean;
  sortOrder: number;
};

/** What one branch changes of a variant. */
export type BranchPrice = {
  id: string;
  tenantId: string;
  variantId: string;
  locationId: string;
  /** Null: the general one. */
  price: string | null;
  isAvailable: boolean;
};

/**
 * One part of a combo. The combo and the part are both products, so two product ids stand here.
 */
export type BundleItem = {
  id: string;
  tenantId: string;
  /** The combo. */
  productId: string;
  childProductId: string;
  childVariantId: string | null;
  quantity: number;
  optional: boolean;
  /**
   * The BundleItemGroup that the part is chosen from; null for a part outside any group.
   */
  groupId: string | null;
  sortOrder: number;
};

export type BundleItemGroup = {
  id: string;
  tenantId: string;
  productId: string;
  name: string;
  /**
   * The bounds of the choice: with 1 here and 2 below, one or two parts are picked.
   */
  minSelect: number;
  maxSelect: number;
  sortOrder: number;
};

export type ModifierOption = {
  id: string;
  tenantId: string;
  modifierGroupId: string;
  name: string;
  description: string | null;
  label: string | null;
  /**
   * Added to the price of what the option is chosen for, not a full price.
   */
  priceDelta: string;
  sortOrder: number;
  isActive: boolean;
  isDefault: boolean;
  linkedVariantId: string | null;
};

/** What choosing an option takes out of the stock. */
export type OptionRecipe = {
  id: string;
  tenantId: string;
  modifierOptionId: string;
  inventoryItemId: string;
  quantityRequired: string;
};

export type ModifierGroup = {
  id: string;
  tenantId: string;
  name: string;
  description: string | null;
  ticketPriority: number;
  isActive: boolean;
  deletedAt: string | null;
};

/** One group as one product offers it. */
export type ModifierAssignment = {
  id: string;
  tenantId: string;
  productId: string;
  modifierGroupId: string;
  minSelect: number;
  maxSelect: number;
  required: boolean;
  /**
   * How many choices cost nothing extra. A rule for a dining mode or a variant can set another
   * number.
   */
  freeIncludedQuantity: number;
  allowMultiple: boolean;
  ingredientMode: boolean;
  displayMode: 'AUTO' | 'ALWAYS_VISIBLE' | 'HIDDEN_UNTIL_EXPAND' | 'INFO_ONLY';
  /**
   * The CreditPool that the group draws its free choices from; null where it shares none.
   */
  creditPoolId: string | null;
  sortOrder: number;
};

/** Free choices that several groups of one product share. */
export type CreditPool = {
  id: string;
  tenantId: string;
  productId: string;
  name: string;
  credits: number;
};

/**
 * Ties a number of credits to one variant within one pool, apart from the credits of the pool
 * itself.
 */
export type PoolVariantRule = {
  id: string;
  tenantId: string;
  creditPoolId: string;
  productVariantId: string;
  credits: number;
};

/** Null leaves the assignment's number in force. */
type RuleNumbers = {
  minSelect: number | null;
  maxSelect: number | null;
  freeIncludedQuantity: number | null;
};

/**
 * Other numbers for one dining mode. Each of the three stands alone, so a rule can change
 * maxSelect and leave the other two null.
 */
export type ModeRule = RuleNumbers & {
  id: string;
  tenantId: string;
  productModifierGroupId: string;
  diningMode: DiningMode;
};

/**
 * Other numbers for one variant, under the same reading of null as in ModeRule.
 */
export type VariantRule = RuleNumbers & {
  id: string;
  tenantId: string;
  productModifierGroupId: string;
  productVariantId: string;
  /**
   * Another modifier group for this variant; null keeps the usual one.
   */
  modifierGroupIdOverride: string | null;
};

/** Every kind of payment that the app takes. */
export const PAYMENT_METHOD_TYPES: { readonly [Kind in PaymentMethodType]: Kind } = {
  CASH: 'CASH',
  CARD: 'CARD',
  DIGITAL_WALLET: 'DIGITAL_WALLET',
  TRANSFER: 'TRANSFER',
  GIFT_CARD: 'GIFT_CARD',
  ONLINE: 'ONLINE',
  OTHER: 'OTHER',
};

export type PaymentMethod = {
  id: string;
  tenantId: string;
  name: string;
  type: PaymentMethodType;
  isActive: boolean;
  deletedAt: string | null;
};

/** How one branch takes a payment method. */
export type BranchPaymentMethod = {
  id: string;
  tenantId: string;
  locationId: string;
  posPaymentMethodId: string;
  isEnabled: boolean;
  availableForTakeaway: boolean;
  availableForDelivery: boolean;
  surchargeEnabled: boolean;
  surchargeMode: 'PERCENT' | 'FIXED';
  /**
   * Read together with surchargeMode: "10" means ten percent under PERCENT and an amount of 10
   * under FIXED.
   */
  surchargeValue: string;
  surchargeApplication: 'PRE_TAX' | 'POST_TAX';
  surchargeIsTaxable: boolean;
  /**
   * May be missing as well as null, so a reader has to expect both.
   */
  surchargeLabel?: string | null;
};
