import { toSafeDecimal } from '@/core/money/money';
import type { BundleItem, BundleItemGroup, ProductVariant } from '@/domain/catalog/products/types';
import { partName } from '@/domain/orders/comboParts';
import type { BundleComponentSelection, DraftItem } from '@/domain/orders/types';

export type ComboGroup = BundleItemGroup & { members: BundleItem[] };

/** A combo as the till offers it. */
export type Combo = {
  /** What always comes with it, unless it is optional and left out. */
  parts: BundleItem[];
  groups: ComboGroup[];
};

type ChosenVariant = Pick<ProductVariant, 'id' | 'name'>;

/** What the cashier chose. All ids are those of the combo's components, but for the groups'. */
export type ComboChoices = {
  /** Members by group, in the order of choosing. */
  groupChoice: Readonly<Record<string, readonly string[]>>;
  /** Optional parts that are left out. */
  excluded: Readonly<Record<string, boolean>>;
  /** Kept for a component that is left out, in case it returns. */
  variants: Readonly<Record<string, ChosenVariant>>;
};

export const NO_CHOICES: ComboChoices = { groupChoice: {}, excluded: {}, variants: {} };

type Sorted = { sortOrder: number };

const inOrder = <Row extends Sorted>(rows: readonly Row[]) =>
  [...rows].sort((a, b) => a.sortOrder - b.sortOrder);

export function toCombo(items: readonly BundleItem[], groups: readonly BundleItemGroup[]): Combo {
  const sorted = inOrder(items);
  return {
    parts: sorted.filter(({ groupId }) => !groupId),
    groups: inOrder(groups).map((group) => ({
      ...group,
      members: sorted.filter(({ groupId }) => groupId === group.id),
    })),
  };
}

export const componentName = (item: BundleItem) => item.childProductName || 'Componente';

/** The product whose variants the component lets the cashier choose from. */
export const variantedChildOf = (item: BundleItem) =>
  item.childProductType === 'VARIANTED' && !item.childVariantId ? item.childProductId : null;

const chosenMembers = ({ id, members }: ComboGroup, { groupChoice }: ComboChoices) =>
  (groupChoice[id] ?? []).flatMap((itemId) => members.find((member) => member.id === itemId) ?? []);

/** Answers the choices that it was given when the tap is refused. */
export function toggleGroupMember(
  choices: ComboChoices,
  group: ComboGroup,
  itemId: string,
): ComboChoices {
  const { id, minSelect, maxSelect } = group;
  const chosen = chosenMembers(group, choices).map((member) => member.id);
  const choose = (members: string[]) => ({
    ...choices,
    groupChoice: { ...choices.groupChoice, [id]: members },
  });
  if (chosen.includes(itemId)) {
    const isKept = maxSelect <= 1 && minSelect > 0;
    return isKept ? choices : choose(chosen.filter((other) => other !== itemId));
  }
  if (maxSelect <= 1) return choose([itemId]);
  return chosen.length < maxSelect ? choose([...chosen, itemId]) : choices;
}

/** Fewer members than the group asks for do, when it has no more. */
export const hasEnoughMembers = (group: ComboGroup, choices: ComboChoices) =>
  chosenMembers(group, choices).length >= Math.min(group.minSelect, group.members.length);

export const isComboGroupUnmet = (group: ComboGroup, choices: ComboChoices) =>
  !hasEnoughMembers(group, choices) || chosenMembers(group, choices).length > group.maxSelect;

/** Marked by hand, a component can still be sold. Without stock the service refuses the whole sale. */
export type SoldOut = 'marked' | 'short' | null;

const byChance: readonly SoldOut[] = [null, 'marked', 'short'];

/**
 * Most guests take what comes first of what there is: a group starts with it until somebody chooses. Nobody has to take
 * anything of one without a minimum.
 */
export function withDefaultMembers(
  choices: ComboChoices,
  { groups }: Combo,
  soldOutBy: (item: BundleItem) => SoldOut,
): ComboChoices {
  const defaults = groups.map(({ id, minSelect, members }) => {
    const offered = minSelect > 0 ? members : members.filter((one) => soldOutBy(one) !== 'short');
    const first = byChance
      .flatMap((chance) => offered.filter((one) => soldOutBy(one) === chance))
      .slice(0, Math.max(minSelect, 1));
    return [id, offered.filter((one) => first.includes(one)).map((member) => member.id)];
  });
  return { ...choices, groupChoice: { ...Object.fromEntries(defaults), ...choices.groupChoice } };
}

/** Whether nobody can take it, whatever they choose. */
export const lacksStock = ({ parts, groups }: Combo, isShort: (item: BundleItem) => boolean) =>
  parts.some((part) => !part.optional && isShort(part)) ||
  groups.some(
    ({ minSelect, members }) =>
      members.filter((member) => !isShort(member)).length < Math.min(minSelect, members.length),
  );

/** Those on sale. Undefined while nobody knows them. */
export type VariantsOf = (item: BundleItem) => readonly ProductVariant[] | undefined;

/** The combo costs the same with each of them. One without a price may be worth anything. */
function isNoDearer({ price }: ProductVariant, than: ProductVariant) {
  const [own, other] = [toSafeDecimal(price), toSafeDecimal(than.price)];
  return own.equals(other) || (own.greaterThan(0) && own.lessThan(other));
}

/**
 * Each component with its variant: the chosen one, else the first that is in stock and no dearer than the usual one,
 * else that one, sold out as it is. A restored choice has no name until the variants of its product are here. What is
 * sold no more has to be chosen again: no guest gets another size unasked.
 */
export function withDefaultVariants(
  choices: ComboChoices,
  { parts, groups }: Combo,
  variantsOf: VariantsOf,
  isShort: (item: BundleItem, variantId: string) => boolean = () => false,
): ComboChoices {
  const variants = [...parts, ...groups.flatMap(({ members }) => members)].flatMap((item) => {
    const offered = variantsOf(item);
    const chosen = choices.variants[item.id];
    const usual = chosen ? undefined : offered?.at(0);
    const isWanted = (one: ProductVariant) =>
      usual ? isNoDearer(one, usual) && !isShort(item, one.id) : one.id === chosen?.id;
    const known = offered?.find(isWanted) ?? usual;
    const variant = known ?? (offered ? undefined : chosen);
    return variant ? [[item.id, { id: variant.id, name: variant.name }]] : [];
  });
  return { ...choices, variants: Object.fromEntries(variants) };
}

/** What comes with it in a size that somebody has still to choose. */
export const itemWithoutVariant = (combo: Combo, choices: ComboChoices, variantsOf: VariantsOf) =>
  takenItems(combo, choices).find(
    (item) => !choices.variants[item.id] && (variantsOf(item) ?? []).length > 0,
  );

/** The choices as the order takes them. The cart tells combos apart by their order. */
export function comboSelections(
  { parts, groups }: Combo,
  choices: ComboChoices,
): BundleComponentSelection[] {
  const { excluded, variants } = choices;
  const named = parts.filter(({ id, optional }) => (optional ? !excluded[id] : variants[id]));
  const members = groups.flatMap((group) => chosenMembers(group, choices));
  return [...named, ...members].map(({ id: bundleItemId }) => {
    const variant = variants[bundleItemId];
    return { bundleItemId, ...(variant && { selectedVariantId: variant.id }) };
  });
}

const nameOf = (item: BundleItem) => item.childProductName || 'componente';

const leftOutBy =
  ({ excluded }: ComboChoices) =>
  ({ id, optional }: BundleItem) =>
    optional && excluded[id];

/** All that comes with it. */
export function takenItems({ parts, groups }: Combo, choices: ComboChoices): BundleItem[] {
  const isLeftOut = leftOutBy(choices);
  const members = groups.flatMap((group) => chosenMembers(group, choices));
  return [...parts.filter((part) => !isLeftOut(part)), ...members];
}

const asPart = (item: BundleItem, { variants }: ComboChoices) => ({
  quantity: item.quantity,
  productNameSnapshot: nameOf(item),
  variantNameSnapshot: variants[item.id]?.name || null,
  productId: item.childProductId ?? undefined,
  variantId: variants[item.id]?.id ?? item.childVariantId ?? undefined,
});

/** What the kitchen has to make for it, as the service tells it of an order. */
export const comboParts = (
  combo: Combo,
  choices: ComboChoices,
): NonNullable<DraftItem['bundleParts']> =>
  takenItems(combo, choices).map((item) => asPart(item, choices));

/** "sin Papas fritas, Bebida: Grande, Acompañamiento: Ensalada, Jugo (Chico)" */
export function comboSummary({ parts, groups }: Combo, choices: ComboChoices) {
  const { variants } = choices;
  const isLeftOut = leftOutBy(choices);
  return [
    ...parts.filter(isLeftOut).map((part) => `sin ${nameOf(part)}`),
    ...parts
      .filter((part) => !isLeftOut(part))
      .flatMap((part) => {
        const variant = variants[part.id];
        return variant ? `${nameOf(part)}: ${variant.name}` : [];
      }),
    ...groups.flatMap((group) => {
      const members = chosenMembers(group, choices).map((one) => partName(asPart(one, choices)));
      return members.length > 0 ? `${group.name}: ${members.join(', ')}` : [];
    }),
  ].join(', ');
}

/**
 * The choices that a line was ordered with. Null when it has a component that the combo has no more.
 * What it doesn't name was left out.
 */
export function seedBundleSelection(
  { parts, groups }: Combo,
  selections: readonly BundleComponentSelection[],
): ComboChoices | null {
  const known = new Set(
    [...parts, ...groups.flatMap(({ members }) => members)].map(({ id }) => id),
  );
  if (!selections.every(({ bundleItemId }) => known.has(bundleItemId))) return null;
  const ordered = selections.map(({ bundleItemId }) => bundleItemId);
  return {
    groupChoice: Object.fromEntries(
      groups.map(({ id, members }) => [
        id,
        ordered.filter((itemId) => members.some((member) => member.id === itemId)),
      ]),
    ),
    excluded: Object.fromEntries(
      parts
        .filter(({ id, optional }) => optional && !ordered.includes(id))
        .map(({ id }) => [id, true]),
    ),
    variants: Object.fromEntries(
      selections.flatMap(({ bundleItemId, selectedVariantId: id }) =>
        id ? [[bundleItemId, { id, name: '' }]] : [],
      ),
    ),
  };
}
