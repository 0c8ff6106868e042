import { toDecimal } from '@/core/money/money';
import { readIfAllowed } from '@/core/writes/readIfAllowed';
import { latestMovements } from './moveOnce';
import type { InventoryItem, InventoryMovement } from './types';

/** The item after a count, or the movement that the count left behind when its answer was lost. */
type CountAnswer = Pick<InventoryItem, 'quantityOnHand'> | InventoryMovement;

/**
 * What other people's counts did to the stock between the moment when it was read and the moment when this
 * count was booked: both took off what was missing. Sales of that moment are right to count.
 */
export async function countedMeanwhile(id: string, counted: string, answer: CountAnswer) {
  const left = 'quantityOnHand' in answer ? answer.quantityOnHand : answer.balanceAfter;
  const none = toDecimal(0);
  if (toDecimal(left ?? counted).equals(counted)) return none;
  const movements = await readIfAllowed(() => latestMovements(id));
  const at = movements?.findIndex((one) => isCount(one) && one.balanceAfter === left) ?? -1;
  const [own, ...earlier] = movements?.slice(at) ?? [];
  if (at < 0 || !own) return none;
  const stockSeen = toDecimal(counted).minus(own.delta);
  const first = earlier.findIndex(
    ({ balanceAfter, delta }) =>
      balanceAfter !== null && toDecimal(balanceAfter).minus(delta).equals(stockSeen),
  );
  return earlier
    .slice(0, first + 1)
    .filter(isCount)
    .reduce((sum, { delta }) => sum.plus(delta), none);
}

const isCount = ({ type }: InventoryMovement) => type === 'INITIAL_COUNT';
