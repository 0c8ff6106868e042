/*
 * Turns a stored promotion into the flat text fields of the form, and those fields back into what
 * is written. Reading goes through `toFormValues`, which fills every gap with a default, so the
 * same call also serves a new promotion. Writing goes through `toPayload`, which picks the builder
 * of the chosen type from `RULES` and lays its result over the stored rule. The two directions
 * have to agree on field names, above all for free items, whose trigger fields are stored under
 * other names than the form uses.
 */
import { wholePesosText } from '@/core/money/wholePesosText';
import { plainQuantity } from '@/core/text/quantity';
import type {
  DiscountType,
  Promotion,
  PromotionInput,
  PromotionRule,
  PromotionType,
  SalesChannel,
} from '@/domain/sales/promotions/promotion';
import { dayOfPromotions, fromDay, throughDay } from '@/domain/sales/promotions/promotionDays';

/** One flat set for every type: what the chosen one has no use for is kept, and not sent. */
export type PromotionFormValues = {
  name: string;
  description: string;
  type: PromotionType;
  priority: string;
  isActive: boolean;
  salesChannel: SalesChannel;
  /** "AAAA-MM-DD" or empty, as `endDate`. */
  startDate: string;
  endDate: string;
  stackable: boolean;
  exclusiveGroup: string;
  discountType: DiscountType;
  discountValue: string;
  minOrderAmount: string;
  /** Of a free item, these three are what triggers it. */
  categoryIds: readonly string[];
  productIds: readonly string[];
  minQuantity: string;
  buyProductIds: readonly string[];
  buyQuantity: string;
  getProductIds: readonly string[];
  getQuantity: string;
  freeProductIds: readonly string[];
  freeQuantity: string;
};

/**
 * Only null and undefined become empty text. A stored 0 has to stay "0", which a plain truthiness
 * test would lose.
 */
const str = (stored: unknown) => (stored === null || stored === undefined ? '' : String(stored));
/**
 * Conditions and rewards are loosely typed, so anything that isn't an array reads as an empty
 * list. The elements themselves aren't checked.
 */
const arr = (stored: unknown): readonly string[] => (Array.isArray(stored) ? stored : []);
const dateOf = (instant: string | null | undefined) => (instant ? dayOfPromotions(instant) : '');

export function toFormValues(promotion?: Promotion): PromotionFormValues {
  const { conditions, rewards } = promotion ?? {};
  // The plain name wins as soon as it holds one id; an empty or missing list falls back to the
  // trigger name. A free item stored with `triggerProductIds: ['a']` therefore shows `productIds:
  // ['a']`.
  const fromTrigger = (name: string, trigger: string) =>
    arr(conditions?.[name]).length > 0 ? arr(conditions?.[name]) : arr(conditions?.[trigger]);
  // Any discount type other than 'FIXED' reads as 'PERCENT'. `minQuantity` falls back with `??`,
  // so a stored 0 is kept there, unlike the empty lists above.
  return {
    name: str(promotion?.name),
    description: str(promotion?.description),
    type: promotion?.type ?? 'ORDER_DISCOUNT',
    priority: String(promotion?.priority ?? 100),
    isActive: promotion?.isActive ?? true,
    salesChannel: promotion?.salesChannel ?? 'BOTH',
    startDate: dateOf(promotion?.startsAt),
    endDate: dateOf(promotion?.endsAt),
    stackable: promotion?.stackable ?? true,
    exclusiveGroup: str(promotion?.exclusiveGroup),
    discountType: rewards?.discountType === 'FIXED' ? 'FIXED' : 'PERCENT',
    discountValue: plainQuantity(str(rewards?.discountValue)) || '0',
    minOrderAmount: wholePesosText(str(conditions?.minOrderAmount)),
    categoryIds: fromTrigger('categoryIds', 'triggerCategoryIds'),
    productIds: fromTrigger('productIds', 'triggerProductIds'),
    minQuantity: str(conditions?.minQuantity ?? conditions?.minTriggerQuantity),
    buyProductIds: arr(conditions?.buyProductIds),
    buyQuantity: str(conditions?.buyQuantity),
    getProductIds: arr(conditions?.getProductIds),
    getQuantity: str(conditions?.getQuantity),
    freeProductIds: arr(rewards?.freeProductIds),
    freeQuantity: str(rewards?.freeQuantity),
  };
}

/** What the form leaves blank is sent without the field, also where the stored rule had it. */
const filled = (ids: readonly string[]) => (ids.length > 0 ? ids : undefined);
/**
 * "0" is text and gives 0; only blank text gives undefined. Text that is no number gives NaN, so
 * the values have to be checked before they get here.
 */
const numberOf = (text: string) => (text.trim() ? Number(text) : undefined);

const discountOf = ({ discountType, discountValue }: PromotionFormValues): PromotionRule => ({
  discountType,
  discountValue: Number(discountValue),
});
/**
 * The key is present even when its value is undefined. `toPayload` spreads it over the stored
 * conditions, and leaving the key out would let the old minimum survive a field that was cleared.
 */
const minimumOf = ({ minOrderAmount }: PromotionFormValues): PromotionRule => ({
  minOrderAmount: numberOf(minOrderAmount),
});

type Rules = Pick<PromotionInput, 'conditions' | 'rewards'>;

/**
 * Typed as a Record over `PromotionType`, so a new type doesn't compile until it has a builder
 * here.
 */
const RULES: Record<PromotionType, (values: PromotionFormValues) => Rules> = {
  ORDER_DISCOUNT: (values) => ({ conditions: minimumOf(values), rewards: discountOf(values) }),
  CUSTOM: (values) => ({ conditions: minimumOf(values), rewards: discountOf(values) }),
  ITEM_DISCOUNT: (values) => ({
    conditions: {
      categoryIds: filled(values.categoryIds),
      productIds: filled(values.productIds),
      minQuantity: numberOf(values.minQuantity),
    },
    rewards: discountOf(values),
  }),
  // A blank quantity counts as 1, while a typed "0" stays 0, because `??` only replaces undefined.
  // The id lists are sent even when empty.
  BUY_X_GET_Y: (values) => ({
    conditions: {
      buyProductIds: values.buyProductIds,
      buyQuantity: numberOf(values.buyQuantity) ?? 1,
      getProductIds: values.getProductIds,
      getQuantity: numberOf(values.getQuantity) ?? 1,
    },
    rewards: discountOf(values),
  }),
  FREE_ITEM: (values) => ({
    conditions: {
      triggerProductIds: filled(values.productIds),
      triggerCategoryIds: filled(values.categoryIds),
      minTriggerQuantity: numberOf(values.minQuantity),
      // Read from here as well, which would hide the ones above.
      productIds: undefined,
      categoryIds: undefined,
      minQuantity: undefined,
    },
    rewards: {
      freeProductIds: values.freeProductIds,
      freeQuantity: numberOf(values.freeQuantity) ?? 1,
    },
  }),
};

/** `stored` is the promotion before: of a rule of the same type, what the form doesn't know stays. */
export function toPayload(values: PromotionFormValues, stored?: Promotion): PromotionInput {
  const { type, isActive, salesChannel, stackable, startDate, endDate } = values;
  const rules = RULES[type](values);
  // Once the type changes, the stored rule no longer applies and the spreads below start from
  // nothing. An unknown condition of an ITEM_DISCOUNT survives a change of its name, but not a
  // switch to CUSTOM.
  const before = stored?.type === type ? stored : undefined;
  // In both spreads the stored rule comes first, so the form wins on every key its builder names.
  return {
    name: values.name.trim(),
    description: values.description.trim() || null,
    type,
    priority: Number(values.priority),
    isActive,
    salesChannel,
    startsAt: fromDay(startDate),
    endsAt: throughDay(endDate),
    stackable,
    exclusiveGroup: values.exclusiveGroup || null,
    conditions: { ...before?.conditions, ...rules.conditions },
    rewards: { ...before?.rewards, ...rules.rewards },
  };
}
