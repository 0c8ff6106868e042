import {
  array,
  boolean,
  coerce,
  defaulted,
  literal,
  nullable,
  number,
  pattern,
  record,
  string,
  type,
  union,
} from 'superstruct';
import { maybe, orNull } from '@/core/device/storedShapes';
import { dishWishes } from './dishWishes';

const decimalText = pattern(string(), /^-?\d+(\.\d+)?$/);

/** The service sends most prices as decimal text, and some as numbers. */
const price = coerce(decimalText, number(), String);

const freeUnits = record(
  string(),
  coerce(number(), literal(null), () => 0),
);

/** Two lines are one when their options read the same as text, so the order of fields counts. */
const option = type({
  groupId: string(),
  optionId: string(),
  name: string(),
  /** Decimal text for one unit; "0" for an ingredient that is left out. */
  priceDelta: price,
  quantity: number(),
  /** Only in a group that draws on a shared pool of free units. */
  creditPoolId: maybe(string()),
  ticketPriority: maybe(number()),
});

const comboPart = type({
  quantity: number(),
  productNameSnapshot: string(),
  variantNameSnapshot: nullable(string()),
  /** Of whose stock it takes. */
  productId: maybe(string()),
  /** Its size, where it comes in several. */
  variantId: maybe(string()),
});

/** One line of the cart, before the server knows about it. The device keeps it. */
export const draftItem = type({
  /** Its identity in the cart. The ids of a round's items are derived from it. */
  localId: string(),
  productId: string(),
  /** Null for a product without a choice of variants. */
  variantId: orNull(string()),
  /** With the variant in parentheses. */
  name: string(),
  /** 1 for weighed and open-price lines. */
  quantity: number(),
  /**
   * Decimal text, without options: the listed price, the amount that the cashier typed, or the price
   * of the weighed amount.
   */
  unitPrice: price,
  /** The other branch whose price this still is. */
  pricedIn: maybe(string()),
  /** The product's deposit for one returnable container, which the server adds to the order. */
  depositAmount: maybe(nullable(union([number(), decimalText]))),
  /** In percent, for a product with a rate of its own. */
  taxRate: maybe(number()),
  /** In the order of choosing, in which free units are used up. */
  options: array(option),
  /** All else that the kitchen has to know belongs there, too. */
  ...dishWishes.schema,
  /** Free units by modifier group. */
  modifierFreeQuota: defaulted(freeUnits, {}),
  /** Free units by credit pool, which several groups may share. */
  modifierFreePoolQuota: maybe(freeUnits),
  /** The weight, with three decimals. */
  measureQuantity: maybe(number()),
  measureUnit: maybe(string()),
  /** The price was typed at the sale. */
  isOpenPrice: maybe(boolean()),
  bundleComponentSelections: maybe(
    array(type({ bundleItemId: string(), selectedVariantId: maybe(string()) })),
  ),
  /** The choices of a combo in one line. */
  bundleSummary: maybe(string()),
  /** All that it brings with them, for papers that don't wait for the service. */
  bundleParts: maybe(array(comboPart)),
});
