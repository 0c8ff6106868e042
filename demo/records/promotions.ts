type Discount = { discountType?: 'PERCENT' | 'FIXED'; discountValue?: number };

/** What a promotion asks for. Each type reads its own fields, and keeps the rest. */
export type PromotionConditions = {
  minOrderAmount?: number;
  categoryIds?: string[];
  productIds?: string[];
  minQuantity?: number;
  buyProductIds?: string[];
  buyQuantity?: number;
  getProductIds?: string[];
  getQuantity?: number;
  triggerProductIds?: string[];
  triggerCategoryIds?: string[];
  minTriggerQuantity?: number;
};

export type PromotionRewards = Discount & { freeProductIds?: string[]; freeQuantity?: number };

export type Promotion = {
  id: string;
  tenantId: string;
  name: string;
  description: string | null;
  type: 'ORDER_DISCOUNT' | 'ITEM_DISCOUNT' | 'BUY_X_GET_Y' | 'FREE_ITEM' | 'CUSTOM';
  /** The lowest goes first. */
  priority: number;
  isActive: boolean;
  salesChannel: 'BOTH' | 'POS' | 'COMMERCE';
  startsAt: string | null;
  endsAt: string | null;
  stackable: boolean;
  /** Of the promotions that don't combine, those of one group exclude each other only. */
  exclusiveGroup: string | null;
  conditions: PromotionConditions;
  rewards: PromotionRewards;
  deletedAt: string | null;
};

/** With a code, a promotion waits until somebody types it. */
export type PromotionCode = {
  id: string;
  tenantId: string;
  promotionId: string;
  code: string;
  maxUses: number | null;
  maxUsesPerCustomer: number | null;
  validFrom: string | null;
  validTo: string | null;
  isActive: boolean;
  deletedAt: string | null;
};
