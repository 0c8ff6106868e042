import Decimal from 'decimal.js';
import { wishesOf } from '@/domain/orders/dishWishes';
import { mapDraftItem } from '@/domain/orders/orderItems';
import type { DraftItem } from '@/domain/orders/types';

export type NewLine = Omit<DraftItem, 'localId'>;

/**
 * Adds to the first line that is the same thing, or appends a new one. After a change of price all of
 * them cost what the last one does.
 */
export function addLine(lines: readonly DraftItem[], added: NewLine): DraftItem[] {
  const thing = textOfThing(added);
  const same = lines.find((line) => textOfThing(line) === thing);
  if (!same) return [...lines, { ...added, localId: newLocalId() }];
  const { unitPrice, pricedIn } = added;
  return lines.map((line) =>
    line === same
      ? { ...line, unitPrice, pricedIn, quantity: line.quantity + added.quantity }
      : line,
  );
}

/** Lines that were in the cart in one branch, as they are in another: what they cost there may not hold here. */
export const linesInBranch = (
  lines: readonly DraftItem[],
  earlier: string | null,
  branchId: string | null,
): DraftItem[] =>
  lines.map(({ pricedIn = earlier ?? undefined, ...line }) =>
    pricedIn === undefined || pricedIn === branchId ? line : { ...line, pricedIn },
  );

/** Whatever the service gets of two lines tells them apart, but for their number and a listed price. */
const textOfThing = (line: NewLine) =>
  JSON.stringify({
    ...mapDraftItem(line),
    quantity: undefined,
    unitPrice: line.isOpenPrice ? line.unitPrice : undefined,
    options: line.options,
  });

/** Whether the same is sold, whatever that costs by now and however guests want it. */
export const areSameDishes = (lines: readonly DraftItem[], others: readonly DraftItem[]) =>
  lines === others || textOfDishes(lines) === textOfDishes(others);

const textOfDishes = (lines: readonly DraftItem[]) =>
  JSON.stringify(
    lines.map((line) => ({
      ...mapDraftItem({ ...line, ...wishesOf() }),
      unitPrice: undefined,
    })),
  );

export const dearestTypedPrice = (lines: readonly DraftItem[]) =>
  Decimal.max(0, ...lines.flatMap((line) => (line.isOpenPrice ? [line.unitPrice] : [])));

const newLocalId = () => `${Date.now()}-${Math.random().toString(36).slice(2, 9)}`;
