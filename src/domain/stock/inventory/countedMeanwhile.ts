import { toDecimal } from '@/core/money/money';
import { readIfAllowed } from '@/core/writes/readIfAllowed';
import { latestMovements } from './moveOnce';
import type { InventoryItem, InventoryMovement } from './types';

/** The item after a count, or the movement that the count left behind when its answer was lost. */
type CountAnswer = InventoryItem | InventoryMovement;

/**
 * What other people's counts did to the stock between the moment when it was read and the moment when this
 * count was booked: both took off what was missing. Sales of that moment are right to count.
 */
export async function countedMeanwhile(id: string, counted: string, answer: CountAnswer) {
  const { quantityOnHand, balanceAfter }: Partial<InventoryItem & InventoryMovement> = answer ?? {};
  const left = toDecimal(quantityOnHand ?? balanceAfter ?? counted);
  const none = toDecimal(0);
  if (left.equals(counted)) return none;
  const movements = await readIfAllowed(() => latestMovements(id));
  const at =
    movements?.findIndex((one) => isCount(one) && left.equals(one.balanceAfter ?? Number.NaN)) ??
    -1;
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
