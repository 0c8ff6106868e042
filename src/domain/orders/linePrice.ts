import type Decimal from 'decimal.js';
import { toDecimal } from '@/core/money/money';
import type { DraftItem } from './types';

export type PricedOption = {
  /** For one unit. */
  priceDelta: string | number;
  groupId?: string | null;
  creditPoolId?: string | null;
  /** 1 when absent. */
  quantity?: number;
};

type Quota = Readonly<Record<string, number>>;

/**
 * The one price rule of the till: dialog, cart, charge and offline receipt have to agree to the peso.
 * The result is not rounded. Without a base price the line costs nothing, options included.
 */
export function computeLinePrice(
  basePrice: string | number | null | undefined,
  options: readonly PricedOption[],
  quantity: number,
  freeByGroup?: Quota,
  freeByPool?: Quota,
): Decimal {
  if (!basePrice) return toDecimal(0);
  const chargedUnits = countChargedUnits(options, freeByGroup, freeByPool);
  return options
    .reduce(
      (sum, { priceDelta }, index) =>
        sum.plus(toDecimal(priceDelta).times(chargedUnits[index] ?? 0)),
      toDecimal(basePrice),
    )
    .times(quantity);
}

export const draftItemPrice = (line: Omit<DraftItem, 'localId'>) =>
  computeLinePrice(
    line.unitPrice,
    line.options,
    line.quantity,
    line.modifierFreeQuota,
    line.modifierFreePoolQuota,
  );

/**
 * What each option is charged for. Free units go to the options that were picked first, whatever they
 * cost. A group that draws on a pool uses only the pool's, never its own.
 */
export function countChargedUnits(
  options: readonly PricedOption[],
  freeByGroup: Quota = {},
  freeByPool: Quota = {},
): number[] {
  const left = { group: { ...freeByGroup }, pool: { ...freeByPool } };
  return options.map(({ groupId, creditPoolId, quantity = 1 }) => {
    const quota = creditPoolId ? left.pool : left.group;
    const owner = creditPoolId || groupId || '';
    const free = Math.min(quota[owner] ?? 0, quantity);
    quota[owner] = (quota[owner] ?? 0) - free;
    return quantity - free;
  });
}
