/*
 * Tests, without rendering, how form values become a payload and are read back, which problem the
 * schema reports first, and how a promotion is summed up in lists. Most cases start from a blank
 * form and name only what they change. The user store is shared state: the date test sets its time
 * zone and must put it back.
 */
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import {
  type Promotion,
  promotionShortSummary,
  whyNotInForce,
} from '@/domain/sales/promotions/promotion';
import { firstProblem } from './promotionSchema';
import { type PromotionFormValues, toFormValues, toPayload } from './promotionValues';

/**
 * The spaces around the name are deliberate: such a name still passes the schema.
 */
const values = (changes: Partial<PromotionFormValues>) => ({
  ...toFormValues(),
  name: ' Promo ',
  ...changes,
});
/**
 * Changes are laid over the top level, so a given `conditions` or `rewards` replaces the whole
 * object instead of being merged into it.
 */
const promotion = (changes: Partial<Promotion>): Promotion => ({
  id: 'p1',
  ...toPayload(values({})),
  ...changes,
});
/**
 * The JSON round trip drops keys whose value is undefined, as sending would. Without it,
 * `not.toHaveProperty` could fail on a key that is present but undefined.
 */
const sent = (input: object) => JSON.parse(JSON.stringify(input));

it('writes each kind of rule with its own fields, and reads it back', () => {
  const lists = { categoryIds: ['beers'], productIds: ['schop'], buyProductIds: ['schop'] };
  // All the lists are filled at once, so each exact comparison below also proves that the lists of
  // the other types are not sent.
  const typed = values({ ...lists, getProductIds: ['schop'], freeProductIds: ['nuts'] });
  const ruleOf = (changes: Partial<PromotionFormValues>) => {
    const { conditions, rewards } = sent(toPayload({ ...typed, ...changes }));
    return [conditions, rewards];
  };
  const tenth = { discountType: 'PERCENT', discountValue: 10 };
  // A minimum of '0' is sent as the number 0, not left out.
  expect(ruleOf({ minOrderAmount: '0', discountValue: '10' })).toEqual([
    { minOrderAmount: 0 },
    tenth,
  ]);
  const beers = ruleOf({ type: 'ITEM_DISCOUNT', minQuantity: '2', discountValue: '10' });
  expect(beers).toEqual([{ categoryIds: ['beers'], productIds: ['schop'], minQuantity: 2 }, tenth]);
  expect(toFormValues(promotion({ conditions: beers[0] }))).toMatchObject({ minQuantity: '2' });
  // Blank quantities are sent as 1, matching the placeholders of the form.
  for (const [buys, gets, buyQuantity, getQuantity] of [
    ['', '', 1, 1],
    ['3', '2', 3, 2],
  ] as const) {
    const typedRule = { type: 'BUY_X_GET_Y', buyQuantity: buys, getQuantity: gets } as const;
    expect(ruleOf({ ...typedRule, discountValue: '10' })).toEqual([
      { buyProductIds: ['schop'], buyQuantity, getProductIds: ['schop'], getQuantity },
      tenth,
    ]);
  }
  // For a gift, `productIds`, `categoryIds` and `minQuantity` go out under trigger names, and the
  // rewards carry no discount.
  const gift = ruleOf({ type: 'FREE_ITEM', minQuantity: '3', freeQuantity: '2' });
  expect(gift).toEqual([
    { triggerProductIds: ['schop'], triggerCategoryIds: ['beers'], minTriggerQuantity: 3 },
    { freeProductIds: ['nuts'], freeQuantity: 2 },
  ]);
  const [conditions, rewards] = gift;
  // Both are false to show that a stored false survives being read back and isn't taken for a
  // missing value.
  const paused = { isActive: false, stackable: false };
  expect(
    toFormValues(promotion({ type: 'FREE_ITEM', conditions, rewards, ...paused })),
  ).toMatchObject({
    ...paused,
    productIds: ['schop'],
    categoryIds: ['beers'],
    minQuantity: '3',
    freeQuantity: '2',
  });
});

it('lasts through its last day, and reads the same dates back', () => {
  const dates = { startDate: '2025-03-01', endDate: '2025-03-31' };
  // Whatever zone the device is set to.
  useCurrentUserStore.setState({ timeZone: 'Pacific/Easter' });
  // Easter Island is five hours behind UTC on these dates. Its midnight on 1 March is 05:00 UTC,
  // and the last second of 31 March, 23:59:59, falls on 1 April at 04:59:59 UTC.
  const payload = toPayload(values(dates));
  expect(payload).toMatchObject({
    startsAt: '2025-03-01T05:00:00.000Z',
    endsAt: '2025-04-01T04:59:59.000Z',
  });
  expect(toFormValues(promotion(payload))).toMatchObject(dates);
  // Reset so that the zone doesn't leak into later tests.
  useCurrentUserStore.setState(useCurrentUserStore.getInitialState());
  expect(toPayload(values({}))).toMatchObject({ startsAt: null, endsAt: null });
});

it('leaves alone what it does not know of a rule made by hand', () => {
  // The form has no input for `weekdays` or `points`, and shows no products for CUSTOM.
  const stored = promotion({
    type: 'CUSTOM',
    conditions: { minOrderAmount: 5000, weekdays: [1, 2], productIds: ['schop'] },
    rewards: { discountType: 'FIXED', discountValue: 1000, points: 5 },
  });
  // Blanking the minimum must remove its key while the unknown ones stay.
  const fields = { ...toFormValues(stored), minOrderAmount: '' };
  expect(sent(toPayload(fields, stored))).toMatchObject({
    conditions: { weekdays: [1, 2], productIds: ['schop'] },
    rewards: { discountType: 'FIXED', discountValue: 1000, points: 5 },
  });
  expect(sent(toPayload(fields, stored)).conditions).not.toHaveProperty('minOrderAmount');
  // Under another type the stored conditions no longer apply, so none of them is carried over.
  const otherKind = toPayload({ ...fields, type: 'ORDER_DISCOUNT' }, stored);
  expect(sent(otherKind).conditions).toEqual({});
});

// The number is the step counted from 0, and null means no problem. With ITEM_DISCOUNT and 30
// February two rules are broken; the missing product on step 1 is reported before the date on step
// 2, although the date rule stands earlier in the schema. Starting and ending on the same day is
// allowed.
it.each([
  [{ name: '  ' }, 0, 'El nombre es obligatorio'],
  [{ discountValue: '150' }, 0, 'El porcentaje no puede superar 100'],
  [{ discountValue: '150', discountType: 'FIXED' }, null, null],
  // The field is out of sight, and what it holds isn't sent.
  [{ discountValue: '150', type: 'FREE_ITEM', freeProductIds: ['nuts'] }, null, null],
  [{ endDate: '2025-02-30', type: 'ITEM_DISCOUNT' }, 1, 'Elige al menos una categoría o producto'],
  [{ endDate: '2025-02-30' }, 2, 'Fecha inválida'],
  [
    { startDate: '2025-03-02', endDate: '2025-03-01' },
    2,
    'La fecha de fin no puede ser anterior al inicio',
  ],
  [{ startDate: '2025-03-01', endDate: '2025-03-01' }, null, null],
  [{ type: 'BUY_X_GET_Y', buyProductIds: ['schop'] }, 1, 'Elige producto(s) de compra y de regalo'],
  [
    { type: 'FREE_ITEM', freeProductIds: ['nuts'], freeQuantity: '0' },
    1,
    'Cantidad inválida (entero ≥ 1)',
  ],
] as [Partial<PromotionFormValues>, number | null, string | null][])(
  'the first problem of %j',
  (changes, step, message) => {
    const found = firstProblem(values(changes));
    expect(found && [found.step, found.message]).toEqual(message && [step, message]);
  },
);

// In the first row two are bought and the missing `getQuantity` counts as one, so the customer
// takes 3 and pays 2. In the third, a value without a discount type reads as a percentage.
it.each([
  [{ type: 'BUY_X_GET_Y', conditions: { buyQuantity: '2' } }, '3x2'],
  [{ rewards: { discountType: 'FIXED', discountValue: 1500 } }, 'Descuento de orden · $1.500'],
  [{ type: 'CUSTOM', rewards: { discountValue: 12.5 } }, 'Personalizada · 12,5%'],
  [{ type: 'FREE_ITEM' }, 'Ítem gratis'],
] as [Partial<Promotion>, string][])('%j reads "%s"', (changes, summary) => {
  expect(promotionShortSummary(promotion(changes))).toBe(summary);
});

// The third row ended twelve hours before `now`. The last is both switched off and not yet begun,
// and being inactive wins.
it.each([
  [true, null, null, null],
  [true, null, '2025-03-15T02:59:59.000Z', null],
  [true, null, '2025-03-14T02:59:59.000Z', 'Vencida'],
  [true, '2025-03-14T03:00:00.000Z', null, null],
  [true, '2025-04-01T03:00:00.000Z', '2025-04-09T02:59:59.000Z', 'Desde el 1 abr'],
  [false, '2025-04-01T03:00:00.000Z', null, 'Inactiva'],
])(
  'a promotion switched on (%p) from %s to %s is listed as %s',
  (isActive, startsAt, endsAt, reason) => {
    // A fixed moment is passed in, so the result doesn't depend on the day the test runs.
    const now = Date.parse('2025-03-14T15:00:00.000Z');
    expect(whyNotInForce(promotion({ isActive, startsAt, endsAt }), now)).toBe(reason);
  },
);
