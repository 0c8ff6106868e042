/*
 * Puts a loyalty movement into words: a label by its type, the signed amount and the balance left,
 * in points or pesos.
 */
import { formatCLP } from '@/core/money/money';
import { formatPoints } from '@/domain/guests/loyalty/loyaltyPoints';
import type { LoyaltyTransaction } from '@/domain/guests/loyalty/types';

type MovementType = LoyaltyTransaction['type'];

const LABELS: Readonly<Record<MovementType, string>> = {
  EARN: 'Acumulación',
  REDEEM: 'Canje',
  EXPIRE: 'Vencimiento',
  ADJUST: 'Ajuste',
  CASHBACK_EARN: 'Cashback',
  CASHBACK_REDEEM: 'Canje cashback',
};

const isInPesos = (type: MovementType) => type === 'CASHBACK_EARN' || type === 'CASHBACK_REDEEM';

/** What a movement was, by how much, and what it left. Those of cashback are in pesos. */
export function movementTexts({
  type,
  points,
  balanceAfter,
}: Pick<LoyaltyTransaction, 'type' | 'points' | 'balanceAfter'>) {
  // Pesos lose their sign here because signOf sets it in front: 1500 of cashback becomes '+' and
  // '$1.500'.
  const amountOf = (amount: number) =>
    isInPesos(type) ? formatCLP(Math.abs(amount)) : `${formatPoints(amount)} pts`;
  return {
    label: LABELS[type] ?? '',
    amount: signOf(points) + amountOf(points),
    balance: amountOf(balanceAfter),
  };
}

/**
 * The minus is the typographic one, not a hyphen; comparisons need the same character.
 */
function signOf(points: number) {
  if (points === 0) return '';
  return points > 0 ? '+' : '−';
}
