import type {
  EffectiveModifierGroup,
  ModifierSelection,
} from '@/domain/catalog/modifier-selection/types';
import type { ModifierOption } from '@/domain/catalog/modifiers/types';
import type { DishWishes } from '@/domain/orders/dishWishes';
import type { BundleComponentSelection, DraftItem, DraftItemOption } from '@/domain/orders/types';
import type { NewLine } from '@/domain/sales/cart/cartLines';
import {
  type ProductChoices,
  type ProductOfLine,
  productLine,
} from '@/domain/sales/cart/productLine';

export type ChosenOption = {
  groupId: string;
  option: ModifierOption;
  qty: number;
  creditPoolId: string | null;
  ingredientMode: boolean;
};

/** The choices that the groups still offer: by group, and in each in the order of choosing. */
export const deriveChosen = (
  selection: ModifierSelection,
  groups: readonly EffectiveModifierGroup[],
): ChosenOption[] =>
  groups.flatMap(({ groupId, options, creditPoolId, ingredientMode }) =>
    (selection[groupId] ?? []).flatMap(({ optionId, qty }) => {
      const option = options.find(({ id }) => id === optionId);
      return option ? [{ groupId, option, qty, creditPoolId, ingredientMode }] : [];
    }),
  );

/** Free units by group and by pool. */
export const freeQuotasFor = (groups: readonly EffectiveModifierGroup[]) => ({
  byGroup: Object.fromEntries(groups.map((group) => [group.groupId, group.freeIncludedQuantity])),
  byPool: Object.fromEntries(
    groups.flatMap(({ creditPoolId, creditPoolCredits }) =>
      creditPoolId && creditPoolCredits != null ? [[creditPoolId, creditPoolCredits]] : [],
    ),
  ) as Record<string, number>,
});

type Configuration = Pick<
  ProductChoices,
  | 'variant'
  | 'unitPrice'
  | 'measureQuantity'
  | 'measureUnit'
  | 'isOpenPrice'
  | 'quantity'
  | keyof DishWishes
> & {
  product: ProductOfLine;
  groups: readonly EffectiveModifierGroup[];
  selection: ModifierSelection;
  combo?: {
    selections: BundleComponentSelection[];
    summary: string;
    parts: NonNullable<DraftItem['bundleParts']>;
  };
};

export function buildModifierDraft({
  product,
  groups,
  selection,
  combo,
  ...chosen
}: Configuration): NewLine {
  const quotas = freeQuotasFor(groups);
  return productLine(product, {
    ...chosen,
    options: deriveChosen(selection, groups).map(toLineOption),
    modifierFreeQuota: quotas.byGroup,
    modifierFreePoolQuota: quotas.byPool,
    ...(combo?.selections.length && { bundleComponentSelections: combo.selections }),
    ...(combo?.summary && { bundleSummary: combo.summary }),
    ...(combo?.parts.length && { bundleParts: combo.parts }),
  });
}

/** The cart tells lines apart by the text of their options: the order of these fields must stay. */
function toLineOption(chosen: ChosenOption): DraftItemOption {
  const { groupId, option, qty, creditPoolId, ingredientMode } = chosen;
  return {
    groupId,
    optionId: option.id,
    name: ingredientMode ? `Sin ${option.name}` : option.name,
    priceDelta: ingredientMode ? '0' : String(option.priceDelta),
    quantity: qty,
    // What is left out must not use up a free unit that something else could have.
    ...(creditPoolId && !ingredientMode && { creditPoolId }),
  };
}
