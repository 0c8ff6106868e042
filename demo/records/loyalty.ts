/**
 * Describes a program that rewards customers with points or cashback. Its tiers and rules are
 * nested inside it and so carry no tenantId, while accounts and transactions are records of their
 * own. A transaction points at its account by accountId.
 */
export type LoyaltyTier = { id: string; name: string; minPoints: number; multiplier: string };

export type LoyaltyRule = {
  id: string;
  ruleType: 'EXCLUSION' | 'EARN_MULTIPLIER' | 'EARN_LIMIT';
  /**
   * Tells which id below matters: productId for PRODUCT, categoryId for CATEGORY, neither for ALL.
   */
  scope: 'PRODUCT' | 'CATEGORY' | 'ALL';
  productId: string | null;
  categoryId: string | null;
  multiplier: string | null;
};

export type LoyaltyProgram = {
  id: string;
  tenantId: string;
  name: string;
  type: 'POINTS' | 'CASHBACK';
  earnBasis: 'NET_PRE_TAX' | 'SUBTOTAL' | 'GROSS';
  isActive: boolean;
  pointsPerUnitSpent: number;
  unitAmount: string;
  redemptionThreshold: number;
  pointValueAmount: string;
  pointsExpiryDays: number | null;
  cashbackPercent: string | null;
  dailyEarnPointCap: number | null;
  perOrderEarnPointCap: number | null;
  tiers: LoyaltyTier[];
  rules: LoyaltyRule[];
};

export type LoyaltyAccount = {
  id: string;
  tenantId: string;
  identifier: string;
  customerId: string | null;
  points: number;
  lifetimePoints: number;
  cashbackBalance: string;
};

export type LoyaltyTransaction = {
  id: string;
  tenantId: string;
  accountId: string;
  posOrderId: string | null;
  type: 'EARN' | 'REDEEM' | 'EXPIRE' | 'ADJUST' | 'CASHBACK_EARN' | 'CASHBACK_REDEEM';
  /** Pesos for cashback. */
  points: number;
  /**
   * The balance with this entry counted in, so that it can be read without adding up the earlier
   * ones.
   */
  balanceAfter: number;
  createdAt: string;
};
