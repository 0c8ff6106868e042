import { toDecimal } from '@/core/money/money';
import { readIfAllowed } from '@/core/writes/readIfAllowed';
import { latestMovements } from './moveOnce';
import type { InventoryItem, InventoryMovement } from './types';

/** The item after a count, or the movement that the count left behind when its answer was lost. */
type CountAnswer = InventoryItem | InventoryMovement;

const NOTHING = { surplus: toDecimal(0), isRepeated: false };

/**
 * What other counts did to the stock between the moment when it was read and the moment when this one was
 * booked: both took off what was missing. Sales of that moment are right to count. `isRepeated` tells of the
 * same count, which systems send again by themselves when its line breaks.
 */
export async function countedMeanwhile(id: string, counted: string, answer: CountAnswer) {
  const { quantityOnHand, balanceAfter }: Partial<InventoryItem & InventoryMovement> = answer ?? {};
  const left = toDecimal(quantityOnHand ?? balanceAfter ?? counted);
  if (left.equals(counted)) return NOTHING;
  const movements = await readIfAllowed(() => latestMovements(id));
  const at =
    movements?.findIndex((one) => isCount(one) && left.equals(one.balanceAfter ?? Number.NaN)) ??
    -1;
  const [own, ...earlier] = movements?.slice(at) ?? [];
  if (at < 0 || !own) return NOTHING;
  const stockSeen = toDecimal(counted).minus(own.delta);
  const first = earlier.findIndex(
    ({ balanceAfter, delta }) =>
      balanceAfter !== null && toDecimal(balanceAfter).minus(delta).equals(stockSeen),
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
