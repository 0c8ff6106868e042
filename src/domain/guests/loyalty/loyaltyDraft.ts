/** What to redeem once the order exists. */
export type LoyaltyIntent =
  { kind: 'POINTS'; points: number } | { kind: 'CASHBACK'; amount: number };

export type LoyaltyDraft = {
  intent: LoyaltyIntent | null;
  /** The pesos that it takes off the bill. */
  credit: number;
};

export const EMPTY_LOYALTY_DRAFT: LoyaltyDraft = { intent: null, credit: 0 };
