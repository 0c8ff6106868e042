import type { Decimal } from 'decimal.js';
import { toDecimal } from '@/core/money/money';
import { latestMovements } from './moveOnce';
import type { InventoryItem, InventoryMovement } from './types';

const NOTHING = { surplus: toDecimal(0), isRepeated: false };

/**
 * The stock that a count has left: its answer is the item, or the movement that it left behind when that was
 * lost.
 */
export function leftByCount(counted: string, answer: InventoryItem | InventoryMovement) {
  const { quantityOnHand, balanceAfter }: Partial<InventoryItem & InventoryMovement> = answer ?? {};
  return toDecimal(quantityOnHand || balanceAfter || counted);
}

/**
 * What other counts did to the stock between the moment when it was read and the moment when this one was
 * booked: both took off what was missing. Sales of that moment are right to count. `isRepeated` tells of the
 * same count, which systems send again by themselves when its line breaks.
 */
export async function countedMeanwhile(id: string, counted: string, left: Decimal) {
  const movements = await latestMovements(id);
  const at = movements.findIndex(
    (one) => isCount(one) && left.equals(one.balanceAfter || Number.NaN),
  );
  const [own, ...earlier] = movements.slice(at);
  if (at < 0 || !own) return NOTHING;
  const stockSeen = toDecimal(counted).minus(own.delta);
  const first = earlier.findIndex(
    ({ balanceAfter, delta }) =>
      balanceAfter && toDecimal(balanceAfter).minus(delta).equals(stockSeen),
  );
  const counts = earlier.slice(0, first + 1).filter(isCount);
  return {
    surplus: counts.reduce((sum, { delta }) => sum.plus(delta), toDecimal(0)),
    isRepeated: counts.every(
      ({ delta, createdByName }) =>
        toDecimal(delta).equals(own.delta) && createdByName === own.createdByName,
    ),
  };
}

const isCount = ({ type }: InventoryMovement) => type === 'INITIAL_COUNT';
