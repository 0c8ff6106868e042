import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { fewOf } from '@/core/text/fewOf';
import type { useSoldOutProducts } from '@/domain/catalog/availability/useSoldOutProducts';
import type { BundleItem, BundleItemGroup, ProductVariant } from '@/domain/catalog/products/types';
import { partName } from '@/domain/orders/comboParts';
import type { LineEditSeed } from '../types';
import {
  type ComboChoices,
  type ComboGroup,
  comboParts,
  componentName,
  itemWithoutVariant,
  lacksStock,
  NO_CHOICES,
  type SoldOut,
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
  soldOut: ReturnType<typeof useSoldOutProducts>;
  minimumAgeOf: (item: BundleItem) => number;
  componentVariants: VariantsOf;
};

/** What is chosen of a combo, once its components are known. */
export function useComboChoices(catalog: ComboCatalog, quantity: number, editing?: LineEditSeed) {
  const { comboItems: items, comboGroups: groups, deletedProducts, componentVariants } = catalog;
  const [chosen, setChosen] = useState(NO_CHOICES);
  const [isSeeded, setSeeded] = useState(editing === undefined);
  const [seedFailed, setSeedFailed] = useState(false);
  if (!items || !groups) return undefined;

  const isDeleted = ({ childProductId }: BundleItem) =>
    deletedProducts?.has(childProductId ?? '') ?? false;
  const combo = toCombo(
    items.filter((item) => !isDeleted(item)),
    groups,
  );
  const ordered = editing && seedBundleSelection(combo, editing.bundleSelections ?? []);
  if (!isSeeded) {
    setSeeded(true);
    if (ordered) setChosen(ordered);
    else setSeedFailed(true);
  }

  /** Without a size, all of them count that guests may choose. */
  function isShort(item: BundleItem, variantId = item.childVariantId): boolean {
    const sizes = variantId ? [] : (componentVariants(item) ?? []);
    if (sizes.length > 0) return sizes.every(({ id }) => isShort(item, id));
    const sold = { productId: item.childProductId ?? '', variantId };
    return catalog.soldOut.isShort(sold, item.quantity);
  }
  /** What is offered in no size any more counts as marked. */
  function soldOutBy(item: BundleItem): SoldOut {
    if (isShort(item)) return 'short';
    const isMarked = catalog.soldOut.marked.has(item.childProductId ?? '');
    return isMarked || componentVariants(item)?.length === 0 ? 'marked' : null;
  }
  const isSoldOut = (item: BundleItem) => soldOutBy(item) !== null;
  const usual = withDefaultVariants(NO_CHOICES, combo, componentVariants, isShort).variants;
  /** A choice doesn't start with what is left in a dearer size only. */
  const soldOutAtStart = (item: BundleItem) =>
    isShort(item, usual[item.id]?.id) ? 'short' : soldOutBy(item);
  /** What is on the screen, sizes included, as if somebody had chosen each. */
  function asShown(before: ComboChoices): ComboChoices {
    const members = withDefaultMembers(before, combo, soldOutAtStart);
    const { variants } = withDefaultVariants(members, combo, componentVariants, isShort);
    const shown = takenItems(combo, members).flatMap(({ id }) => {
      const variant = variants[id];
      return variant ? [[id, variant]] : [];
    });
    return { ...members, variants: { ...Object.fromEntries(shown), ...before.variants } };
  }
  /** From the first choice on, nothing changes by itself. */
  const choose = (change: (before: ComboChoices) => ComboChoices) =>
    setChosen((before) => asShown(change(asShown(before))));

  const isLost = ({ id, minSelect, members }: ComboGroup) =>
    minSelect > 0 && members.length === 0 && items.some(({ groupId }) => groupId === id);
  const minimumAge = (choices: ComboChoices) =>
    Math.max(0, ...takenItems(combo, choices).map(catalog.minimumAgeOf));
  const taken = withDefaultMembers(chosen, combo, soldOutAtStart);
  const choices = withDefaultVariants(taken, combo, componentVariants, isShort);
  const withoutVariant = itemWithoutVariant(combo, choices, componentVariants);
  const parts = comboParts(combo, choices);
  const line = { productId: '', quantity, bundleParts: parts };
  const short = parts.filter((part) => catalog.soldOut.isShort(part, 0, line));
  const isGone = short.some((part) => catalog.soldOut.isShort(part, 1));
  return {
    combo,
    isSoldOut,
    /** Whatever is chosen, so that the rows below its notice stay under the finger. */
    soldOut: [...combo.parts, ...combo.groups.flatMap(({ members }) => members)]
      .filter(isSoldOut)
      .map(componentName),
    /** Whatever is chosen, too: something that it needs is out of stock. */
    isUnsellable: lacksStock(combo, (item) => isShort(item)),
    /** What the service would refuse the sale for. */
    shortage: short.length > 0 && {
      title: isGone ? 'Agotado' : 'No queda tanto',
      names: [...new Set(short.map(partName))],
    },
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
    minimumAge: minimumAge(taken),
    /** Somebody has looked at that before. */
    minimumAgeBefore: ordered ? minimumAge(ordered) : 0,
    /** Guests have agreed to what they were told. */
    keepAsShown: () => choose((before) => before),
    toggleMember(group: ComboGroup, itemId: string) {
      const isFull = toggleGroupMember(choices, group, itemId) === choices && group.maxSelect > 1;
      if (isFull) tellFull(group, choices);
      else choose((before) => toggleGroupMember(before, group, itemId));
    },
    toggleExcluded: (itemId: string) =>
      choose((before) => ({
        ...before,
        excluded: { ...before.excluded, [itemId]: !before.excluded[itemId] },
      })),
    setVariant: (itemId: string, variant: Pick<ProductVariant, 'id' | 'name'>) =>
      choose((before) => ({
        ...before,
        variants: { ...before.variants, [itemId]: variant },
      })),
  };
}

/** Among many rows, what is ticked may be out of sight, and another tap would seem to have chosen. */
const tellFull = ({ id, name, members, maxSelect }: ComboGroup, { groupChoice }: ComboChoices) =>
  addToast({
    title: `${name}: ya hay ${maxSelect} elegidos`,
    description: `Quitá uno para cambiarlo: ${fewOf(
      members.filter((one) => groupChoice[id]?.includes(one.id)).map(componentName),
    )}`,
    color: 'warning',
    dedupeKey: 'combo group full',
  });

export type ComboChooser = NonNullable<ReturnType<typeof useComboChoices>>;
