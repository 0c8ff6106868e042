/*
 * Turns typed text into a redemption: the credit in pesos, the intent behind it, and an error or
 * null. It keeps nothing between calls. Entries that ask for nothing leave early; the rest is
 * checked by the rules for pesos or for points.
 */
import { toDecimal } from '@/core/money/money';
import { EMPTY_LOYALTY_DRAFT, type LoyaltyDraft } from '@/domain/guests/loyalty/loyaltyDraft';
import type { LoyaltyBalance } from '@/domain/guests/loyalty/types';

type Redemption = {
  balance: LoyaltyBalance | null;
  /** Points or pesos, as typed. */
  rawValue: string;
  isCashback: boolean;
  maxCredit: number;
  /** Pesos for one point. */
  pointValue: number;
  /** The fewest points at once; 0 for none. */
  threshold: number;
};

type Outcome = LoyaltyDraft & { error: string | null };

const refuse = (error: string): Outcome => ({ ...EMPTY_LOYALTY_DRAFT, error });

export function computeLoyaltyRedeem({ balance, rawValue, ...rules }: Redemption): Outcome {
  // An empty text gives 0 and 'mil' gives NaN; both end as an empty draft without an error.
  const value = Number(rawValue);
  // Only points are cut to whole ones: '700.9' counts as 700, and '0.9' as nothing typed.
  const wanted = rules.isCashback ? value : Math.floor(value);
  if (!balance || !Number.isFinite(wanted) || wanted <= 0) {
    return { ...EMPTY_LOYALTY_DRAFT, error: null };
  }
  return rules.isCashback
    ? redeemCashback(wanted, Number(balance.cashbackBalance), rules)
    : redeemPoints(wanted, balance.points, rules);
}

type Rules = Omit<Redemption, 'balance' | 'rawValue'>;

function redeemCashback(amount: number, available: number, { maxCredit }: Rules): Outcome {
  // Negated so that a balance that is NaN is refused too; amount > available would let it through.
  if (!(amount <= available)) return refuse('Supera el cashback disponible.');
  if (amount > maxCredit) return refuse('Supera el total a pagar.');
  return { credit: amount, intent: { kind: 'CASHBACK', amount }, error: null };
}

function redeemPoints(points: number, available: number, rules: Rules): Outcome {
  const { threshold, pointValue, maxCredit } = rules;
  if (!(points <= available)) return refuse('Supera los puntos disponibles.');
  if (points < threshold) return refuse(`Mínimo ${threshold} puntos para canjear.`);
  // Plain floats make 1.1 × 3 slightly more than 3.3, which would then exceed a maxCredit of 3.3.
  const credit = toDecimal(pointValue).times(points).toNumber();
  if (credit > maxCredit) return refuse('El crédito supera el total a pagar.');
  return { credit, intent: { kind: 'POINTS', points }, error: null };
}
