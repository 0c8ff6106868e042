import { toDecimal } from '@/core/money/money';
import type { ModifierChoice, ModifierSelection } from '@/domain/catalog/modifier-selection/types';
import { countChargedUnits } from '@/domain/orders/linePrice';
import type { DraftItem, DraftItemOption } from '@/domain/orders/types';

/** What the product's dialog shows chosen when it opens for a line of the cart. */
export function selectionFromOptions(options: readonly DraftItemOption[]): ModifierSelection {
  const selection: Record<string, ModifierChoice[]> = {};
  for (const { groupId, optionId, quantity } of options) {
    selection[groupId] = [...(selection[groupId] ?? []), { optionId, qty: quantity }];
  }
  return selection;
}

export type OptionCharge = {
  /** It costs nothing on this line. */
  included: boolean;
  /** For one unit of the line. */
  amount: number;
};

/** What each option of a line adds to its price. */
export function optionCharges(
  options: readonly DraftItemOption[],
  freeByGroup?: DraftItem['modifierFreeQuota'],
  freeByPool?: DraftItem['modifierFreePoolQuota'],
): OptionCharge[] {
  const units = countChargedUnits(options, freeByGroup, freeByPool);
  return options.map(({ priceDelta }, index) => {
    const amount = toDecimal(priceDelta).times(units[index] ?? 0);
    return { included: amount.isZero(), amount: amount.plus(0).toNumber() };
  });
}
