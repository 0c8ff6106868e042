import { useState } from 'react';
import type { BundleItem, BundleItemGroup, ProductVariant } from '@/domain/catalog/products/types';
import type { LineEditSeed } from '../types';
import {
  type ComboChoices,
  type ComboGroup,
  componentName,
  itemWithoutVariant,
  NO_CHOICES,
  seedBundleSelection,
  takenItems,
  toCombo,
  toggleGroupMember,
  type VariantsOf,
  withDefaultMembers,
  withDefaultVariants,
} from './combo';

type ComboCatalog = {
  comboItems: BundleItem[] | undefined;
  comboGroups: BundleItemGroup[] | undefined;
  deletedProducts: ReadonlySet<string> | undefined;
  soldOutProducts: ReadonlySet<string>;
  minimumAgeOf: (item: BundleItem) => number;
  componentVariants: VariantsOf;
};

/** What is chosen of a combo, once its components are known. */
export function useComboChoices(catalog: ComboCatalog, editing?: LineEditSeed) {
  const { comboItems: items, comboGroups: groups, deletedProducts, componentVariants } = catalog;
  const [chosen, setChosen] = useState(NO_CHOICES);
  const [filledFor, setFilledFor] = useState<{ items: unknown; groups: unknown }>();
  const [seedFailed, setSeedFailed] = useState(false);
  if (!items || !groups) return undefined;

  const isDeleted = ({ childProductId }: BundleItem) =>
    deletedProducts?.has(childProductId ?? '') ?? false;
  const combo = toCombo(
    items.filter((item) => !isDeleted(item)),
    groups,
  );
  const ordered = editing && seedBundleSelection(combo, editing.bundleSelections ?? []);
  if (filledFor?.items !== items || filledFor.groups !== groups) {
    setFilledFor({ items, groups });
    if (!editing) {
      setChosen((before) => withDefaultMembers(before, combo));
    } else if (!filledFor) {
      if (ordered) setChosen(ordered);
      else setSeedFailed(true);
    }
  }

  const isLost = ({ id, minSelect, members }: ComboGroup) =>
    minSelect > 0 && members.length === 0 && items.some(({ groupId }) => groupId === id);
  const minimumAge = (choices: ComboChoices) =>
    Math.max(0, ...takenItems(combo, choices).map(catalog.minimumAgeOf));
  /** Also what is offered in no size any more. */
  const isSoldOut = (item: BundleItem) =>
    catalog.soldOutProducts.has(item.childProductId ?? '') || componentVariants(item)?.length === 0;
  const choices = withDefaultVariants(chosen, combo, componentVariants);
  const withoutVariant = itemWithoutVariant(combo, choices, componentVariants);
  return {
    combo,
    isSoldOut,
    /** Whatever is chosen, so that the rows below its notice stay under the finger. */
    soldOut: [...combo.parts, ...combo.groups.flatMap(({ members }) => members)]
      .filter(isSoldOut)
      .map(componentName),
    /** What it always brought until somebody deleted it. Of a choice, guests take another one while there is any. */
    lost: [
      ...items.filter((item) => !item.groupId && isDeleted(item)).map(componentName),
      ...combo.groups.filter(isLost).map(({ name }) => name),
    ],
    choices,
    /** Its name, where the size that was ordered is sold no more. */
    withoutVariant: withoutVariant && componentName(withoutVariant),
    variantsOf: componentVariants,
    seedFailed,
    /** Of its guest, in years, for what comes with it. */
    minimumAge: minimumAge(chosen),
    /** Somebody has looked at that before. */
    minimumAgeBefore: ordered ? minimumAge(ordered) : 0,
    toggleMember: (group: ComboGroup, itemId: string) =>
      setChosen((before) => toggleGroupMember(before, group, itemId)),
    toggleExcluded: (itemId: string) =>
      setChosen((before) => ({
        ...before,
        excluded: { ...before.excluded, [itemId]: !before.excluded[itemId] },
      })),
    setVariant: (itemId: string, variant: Pick<ProductVariant, 'id' | 'name'>) =>
      setChosen((before) => ({
        ...before,
        variants: { ...before.variants, [itemId]: variant },
      })),
  };
}

export type ComboChooser = NonNullable<ReturnType<typeof useComboChoices>>;
