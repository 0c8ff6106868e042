/*
 * Checks how much a set of promotions takes off a sale. Each case gives order lines, promotions
 * and the expected discount; takenOff puts the promotions into a fresh state, asks deductionsFor
 * for the deductions and lets totalsOf add them up as adjustments. The amounts therefore depend on
 * the rules and on the pricing together.
 */
import type { Promotion } from '../records/promotions';
import type { Adjustment, OrderItem } from '../records/sales';
import { emptyState, put } from '../state';
import { totalsOf } from './pricing';
import { deductionsFor } from './promotionRules';

/**
 * The price is for one unit. The time is part of the id, so the same product ordered in two rounds
 * makes two distinct lines.
 */
const line = (productId: string, quantity: number, price: number, at = '21:00') =>
  ({
    id: `${productId} ${at}`,
    productId,
    quantity,
    lineTotal: String(price * quantity),
    depositTotal: '0',
    createdAt: `2026-09-17T${at}:00.000Z`,
  }) as OrderItem;

/**
 * Three units worth 12300 in all: 3900, 3900 and 4500.
 */
const BEERS = [line('schop', 2, 3900), line('ale', 1, 4500)];
const ALL = ['schop', 'ale'];
/**
 * On BEERS the 4500 is paid and one 3900 is free. The other 3900 then finds no partner, so the
 * discount is 3900.
 */
const twoForOne: Partial<Promotion> = {
  type: 'BUY_X_GET_Y',
  conditions: { buyProductIds: ALL, buyQuantity: 1, getProductIds: ALL, getQuantity: 1 },
  rewards: { discountType: 'PERCENT', discountValue: 100 },
};
const tenth = { rewards: { discountType: 'PERCENT', discountValue: 10 } } as const;

/** Two rounds, of which the second came when the happy hour was over. */
const LATE = [
  line('schop', 2, 3900),
  line('schop', 1, 3900, '22:05'),
  line('tea', 1, 2805, '22:05'),
];
/**
 * Splits LATE between its rounds: 7800 ordered at 21:00 falls inside, 6705 ordered at 22:05
 * outside. sinceTen is the other half.
 */
const untilTen = { endsAt: '2026-09-17T21:59:59.000Z' };
const sinceTen = { startsAt: '2026-09-17T22:00:00.000Z' };
const halfSchop: Partial<Promotion> = {
  type: 'ITEM_DISCOUNT',
  conditions: { productIds: ['schop'] },
  rewards: { discountType: 'PERCENT', discountValue: 50 },
};

/**
 * The position of a promotion is its priority, so the cases list them in the order in which they
 * are considered. Its own fields come last and replace the defaults.
 */
function takenOff(items: OrderItem[], ...promotions: Partial<Promotion>[]): number {
  const state = emptyState();
  promotions.forEach((special, index) => {
    put(state.promotions, {
      id: `p${index}`,
      tenantId: 't1',
      type: 'ORDER_DISCOUNT',
      priority: index,
      isActive: true,
      salesChannel: 'BOTH',
      startsAt: null,
      endsAt: null,
      stackable: true,
      exclusiveGroup: null,
      conditions: {},
      rewards: {},
      ...special,
    } as Promotion);
  });
  const deductions = deductionsFor({ state }, { tenantId: 't1', items }, undefined);
  const adjustments = deductions.flatMap(({ discounts }) =>
    discounts.map((discount) => ({ type: 'DISCOUNT', ...discount }) as Adjustment),
  );
  return Number(totalsOf({ ...UNTAXED, items, adjustments }).discountTotal);
}

/**
 * takenOff may refer to this constant from above because it first runs inside a test, when the
 * whole module has been evaluated.
 */
const UNTAXED = { deliveryFee: '0', taxRate: 0, taxModeSnapshot: 'INCLUSIVE' } as const;

// A tenth of the late round is 670.5, expected as 671. The minimums of 7801 and 12301 each lie one
// above what counts, 7800 and 12300. Where two promotions combine, the tenth is still taken from
// the full 12300, hence 1230 on top of 3900.
it.each([
  ['the cheaper one of each pair is free', BEERS, [twoForOne], 3900],
  ['one alone has no pair', [line('schop', 1, 3900)], [twoForOne], 0],
  ['it is over', BEERS, [{ ...tenth, endsAt: '2026-09-17T20:59:59.000Z' }], 0],
  ['it is over, but not for what was ordered before', LATE, [{ ...halfSchop, ...untilTen }], 3900],
  ['nor off the whole order', LATE, [{ ...tenth, ...untilTen }], 780],
  ['it began after the first round', LATE, [{ ...tenth, ...sinceTen }], 671],
  [
    'what was ordered since counts for no minimum',
    LATE,
    [{ ...tenth, ...untilTen, conditions: { minOrderAmount: 7801 } }],
    0,
  ],
  ['it was switched off', LATE, [{ ...halfSchop, ...untilTen, isActive: false }], 0],
  [
    'two that follow each other',
    LATE,
    [
      { ...halfSchop, ...untilTen, stackable: false },
      { ...tenth, ...sinceTen, stackable: false },
    ],
    3900 + 671,
  ],
  ['only on the web', BEERS, [{ ...tenth, salesChannel: 'COMMERCE' }], 0],
  ['too small an order', BEERS, [{ ...tenth, conditions: { minOrderAmount: 12_301 } }], 0],
  ['two that combine', BEERS, [twoForOne, tenth], 3900 + 1230],
  ['one that combines with no other', BEERS, [twoForOne, { ...tenth, stackable: false }], 3900],
  [
    'one that excludes its own group only',
    BEERS,
    [twoForOne, { ...tenth, stackable: false, exclusiveGroup: 'bebidas' }],
    3900 + 1230,
  ],
  [
    'a gift for whoever buys two',
    [...BEERS, line('nuts', 2, 1500)],
    [
      {
        type: 'FREE_ITEM',
        conditions: { triggerProductIds: ['schop'], minTriggerQuantity: 2 },
        rewards: { freeProductIds: ['nuts'], freeQuantity: 1 },
      },
    ],
    1500,
  ],
] as [string, OrderItem[], Partial<Promotion>[], number][])(
  '%s',
  (_case, items, promotions, amount) => {
    expect(takenOff(items, ...promotions)).toBe(amount);
  },
);
