import type { ServerAmount } from '@/domain/orders/types';

/** A business runs one program at a time: points, or a part of each sale back in pesos. */
export type LoyaltyProgram = {
  name: string;
  type: 'POINTS' | 'CASHBACK';
  /** What earning is computed on. */
  earnBasis: 'NET_PRE_TAX' | 'SUBTOTAL' | 'GROSS';
  isActive: boolean;
  /** Earned for every `unitAmount` pesos. */
  pointsPerUnitSpent: number;
  unitAmount: ServerAmount;
  /** The fewest points that can be redeemed at once. */
  redemptionThreshold: number;
  /** What one redeemed point is worth, in pesos. */
  pointValueAmount: ServerAmount;
  /** Null: points never expire. */
  pointsExpiryDays: number | null;
  cashbackPercent: ServerAmount | null;
  /** Null: no cap, here and below. */
  dailyEarnPointCap: number | null;
  perOrderEarnPointCap: number | null;
  tiers: LoyaltyTier[];
  rules: LoyaltyRule[];
};

/** Customers who gathered `minPoints` earn `multiplier` times as much. */
export type LoyaltyTier = LoyaltyTierInput & { id: string };

export type LoyaltyTierInput = {
  name: string;
  minPoints: number;
  multiplier: ServerAmount;
};

/** What does not earn, or earns more. */
export type LoyaltyRule = {
  id: string;
  /** "EARN_LIMIT" comes from older programs; the app never creates one. */
  ruleType: 'EXCLUSION' | 'EARN_MULTIPLIER' | 'EARN_LIMIT';
  scope: 'PRODUCT' | 'CATEGORY' | 'ALL';
  productId: string | null;
  categoryId: string | null;
  multiplier: ServerAmount | null;
};

export type LoyaltyRuleInput = Pick<LoyaltyRule, 'ruleType' | 'scope'> &
  Partial<Pick<LoyaltyRule, 'productId' | 'categoryId' | 'multiplier'>>;

export type LoyaltyAccount = {
  id: string;
  /** The phone, e-mail or RUT that the account was opened with. */
  identifier: string;
  points: number;
  /** All that were ever earned. */
  lifetimePoints: number;
  cashbackBalance: ServerAmount;
};

export type LoyaltyBalance = {
  found: boolean;
  identifier?: string;
  /** For a customer without an account: what one could be opened with, the best first. */
  suggestedIdentifiers?: string[];
  points: number;
  cashbackBalance: ServerAmount;
  tier?: { name: string } | null;
};

export type LoyaltyTransaction = {
  id: string;
  type: 'EARN' | 'REDEEM' | 'EXPIRE' | 'ADJUST' | 'CASHBACK_EARN' | 'CASHBACK_REDEEM';
  /** Negative for what was taken off. */
  points: number;
  balanceAfter: number;
  createdAt: string;
};

/** What the business owes to its customers. */
export type LoyaltyLiability = {
  pointsOutstanding: number;
  pointsValueClp: ServerAmount;
  cashbackOutstanding: ServerAmount;
  totalClp: ServerAmount;
};
