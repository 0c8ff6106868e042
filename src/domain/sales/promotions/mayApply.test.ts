/*
 * Runs mayApply on one fixed sale against a table of promotions, each row giving its name, the
 * expected answer and the promotion. The builders fill in what a row leaves out, so that it shows
 * what decides it. All rows share the sale, so a changed quantity or subtotal moves the limits
 * that several of them sit on.
 */
import { mayApply } from './mayApply';
import type { Promotion, PromotionRule, PromotionType } from './promotion';

/**
 * Apart from FREE_ITEM, mayApply answers false without a discountValue above 0, whatever the
 * conditions.
 */
const TENTH = { discountType: 'PERCENT', discountValue: 10 };

const promotion = (
  type: PromotionType,
  conditions: PromotionRule,
  rewards: PromotionRule = TENTH,
) => ({ type, conditions, rewards }) as Promotion;

/** Two beers for $4.000 each, and a pie for $3.000. */
const SALE = {
  lines: [
    { productId: 'beer', categoryIds: ['on tap', 'drinks'], quantity: 2 },
    { productId: 'pie', categoryIds: ['starters'], quantity: 1 },
  ],
  subtotal: 11_000,
};

/**
 * With one unit received, beer for beer needs buyQuantity + 1 units: the sale's 2 beers are enough
 * for buying 1, but not for buying 2.
 */
const buy = (buyProductIds: string[], buyQuantity: number, getProductIds: string[]) => ({
  buyProductIds,
  buyQuantity,
  getProductIds,
  getQuantity: 1,
});

// The weekdays row would pass by its amount, as 11,000 is at least 1; the extra condition alone
// makes it false.
it.each<[string, boolean, Promotion]>([
  ['the whole order', true, promotion('ORDER_DISCOUNT', {})],
  ['exactly the least amount', true, promotion('CUSTOM', { minOrderAmount: 11_000 })],
  ['less than that', false, promotion('ORDER_DISCOUNT', { minOrderAmount: 11_001 })],
  ['nothing off', false, promotion('ORDER_DISCOUNT', {}, { discountValue: '0' })],
  ['a category above', true, promotion('ITEM_DISCOUNT', { categoryIds: ['drinks'] })],
  ['another category', false, promotion('ITEM_DISCOUNT', { categoryIds: ['desserts'] })],
  ['too few of it', false, promotion('ITEM_DISCOUNT', { productIds: ['beer'], minQuantity: 3 })],
  ['2x1', true, promotion('BUY_X_GET_Y', buy(['beer'], 1, ['beer']))],
  ['3x2 with two', false, promotion('BUY_X_GET_Y', buy(['beer'], 2, ['beer']))],
  ['one with another', true, promotion('BUY_X_GET_Y', buy(['beer'], 2, ['pie']))],
  ['one without the other', false, promotion('BUY_X_GET_Y', buy(['beer'], 1, ['tea']))],
  [
    'a gift that is there',
    true,
    promotion(
      'FREE_ITEM',
      { triggerCategoryIds: ['drinks'], minTriggerQuantity: 2 },
      { freeProductIds: ['pie'] },
    ),
  ],
  [
    'a gift that is missing',
    false,
    promotion('FREE_ITEM', { triggerCategoryIds: ['drinks'] }, { freeProductIds: ['tea'] }),
  ],
  ['a rule made by hand', false, promotion('CUSTOM', { minOrderAmount: 1, weekdays: [3] })],
  ['a kind that nobody knows', false, promotion('NEW' as PromotionType, {})],
])('%s: %s', (_what, expected, one) => {
  expect(mayApply(one, SALE)).toBe(expected);
});
