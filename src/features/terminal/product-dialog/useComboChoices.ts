import { useState } from 'react';
import type { BundleItem, BundleItemGroup, ProductVariant } from '@/domain/catalog/products/types';
import type { LineEditSeed } from '../types';
import {
  type ComboGroup,
  componentName,
  NO_CHOICES,
  seedBundleSelection,
  toCombo,
  toggleGroupMember,
  withDefaultMembers,
  withDefaultVariants,
} from './combo';

type ComboCatalog = {
  comboItems: BundleItem[] | undefined;
  comboGroups: BundleItemGroup[] | undefined;
  deletedProducts: ReadonlySet<string> | undefined;
  soldOutProducts: ReadonlySet<string>;
  componentVariants: (item: BundleItem) => readonly ProductVariant[];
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
  if (filledFor?.items !== items || filledFor.groups !== groups) {
    setFilledFor({ items, groups });
    if (!editing) {
      setChosen((before) => withDefaultMembers(before, combo));
    } else if (!filledFor) {
      const ordered = seedBundleSelection(combo, editing.bundleSelections ?? []);
      if (ordered) setChosen(ordered);
      else setSeedFailed(true);
    }
  }

  const isSoldOut = ({ childProductId }: BundleItem) =>
    catalog.soldOutProducts.has(childProductId ?? '');
  return {
    combo,
    isSoldOut,
    /** Whatever is chosen, so that the rows below its notice stay under the finger. */
    soldOut: [...combo.parts, ...combo.groups.flatMap(({ members }) => members)]
      .filter(isSoldOut)
      .map(componentName),
    /** What it always brought until somebody deleted it. Of a choice, guests take another one. */
    lost: items.filter((item) => !item.groupId && isDeleted(item)).map(componentName),
    choices: withDefaultVariants(chosen, combo, componentVariants),
    variantsOf: componentVariants,
    seedFailed,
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
