/*
 * Brings choices made earlier into line with what is offered now, for a dish's options and for a
 * combo's parts. Both ways drop what is gone, cut from the end what exceeds a group's maximum, and
 * fill up to its minimum. Options are judged per group against the full choice and merged
 * afterwards, while parts pass from one group to the next. The given lists are never changed.
 */
import { groupUnits, isGroupOverfull } from '@/domain/catalog/modifier-selection/groupRules';
import type { EffectiveModifierGroup } from '@/domain/catalog/modifier-selection/types';
import type { BundleItem, BundleItemGroup } from '@/domain/catalog/products/types';
import type { BundleComponentSelection, PosOrderItemDto } from '@/domain/orders/types';

type Option = NonNullable<PosOrderItemDto['options']>[number];

/** What is left of the chosen options, and as many others as the groups ask for. */
export function fitOptions(
  chosen: readonly Option[],
  groups: readonly EffectiveModifierGroup[],
): Option[] {
  const changes = groups.map((group) => fitGroup(chosen, group));
  const dropped = changes.flatMap((change) => change.dropped);
  const isOffered = ({ modifierOptionId }: Option) =>
    groups.some(({ options }) => options.some(({ id }) => id === modifierOptionId));
  // Dropped options are compared as objects, so of two equal entries only the one that was cut
  // goes.
  return [
    ...chosen.filter((option) => isOffered(option) && !dropped.includes(option)),
    ...changes.flatMap((change) => change.added),
  ];
}

function fitGroup(chosen: readonly Option[], group: EffectiveModifierGroup) {
  const isOf = ({ modifierOptionId }: Option) =>
    group.options.some(({ id }) => id === modifierOptionId);
  const own = chosen.filter(isOf);
  const dropped: Option[] = [];
  // The last chosen goes first. `own` is a filtered copy, so `splice` leaves `chosen` alone.
  while (isGroupOverfull(group, unitsOf(own))) dropped.push(...own.splice(-1));

  const { required, minSelect } = group;
  // A required group with a minimum of 0 still asks for 1. An optional one with a minimum of 2
  // asks for 2 if something of it is left, otherwise for nothing.
  const wanted = required ? Math.max(minSelect, 1) : own.length > 0 ? minSelect : 0;
  // Defaults come first, then the smallest extra charge.
  const others = group.options
    .filter(({ id }) => own.every(({ modifierOptionId }) => modifierOptionId !== id))
    .sort(
      (a, b) =>
        Number(b.isDefault) - Number(a.isDefault) || Number(a.priceDelta) - Number(b.priceDelta),
    );
  const added = others
    .slice(0, Math.max(0, wanted - unitsOf(own)))
    .map(({ id }): Option => ({ modifierOptionId: id }));
  return { dropped, added };
}

const unitsOf = (options: readonly Option[]) =>
  groupUnits(
    options.map(({ modifierOptionId, quantity = 1 }) => ({
      optionId: modifierOptionId,
      qty: quantity,
    })),
  );

/**
 * What is left of a combo's chosen parts, and as many others as its groups ask for. `items` are those that there still
 * are.
 */
export function fitParts(
  chosen: readonly BundleComponentSelection[],
  items: readonly BundleItem[],
  groups: readonly BundleItemGroup[],
): BundleComponentSelection[] {
  const kept = chosen.filter(({ bundleItemId }) => items.some(({ id }) => id === bundleItemId));
  // Entries are counted here, not quantities: with a `maxSelect` of 2, the third goes. Parts
  // outside these groups stay.
  return groups.reduce((selections, { id: ownId, minSelect, maxSelect }) => {
    const members = items.filter(({ groupId }) => groupId === ownId).map(({ id }) => id);
    const isMember = ({ bundleItemId }: BundleComponentSelection) => members.includes(bundleItemId);
    const own = selections.filter(isMember);
    const others = members.filter((id) => own.every(({ bundleItemId }) => bundleItemId !== id));
    return [
      ...selections.filter((one) => !own.slice(maxSelect).includes(one)),
      ...others
        .slice(0, Math.max(0, minSelect - own.length))
        .map((bundleItemId) => ({ bundleItemId })),
    ];
  }, kept);
}
