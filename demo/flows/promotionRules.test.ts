import type { Service } from '../engine/service';
import type { Promotion } from '../records/promotions';
import type { OrderItem } from '../records/sales';
import { emptyState, put } from '../state';
import { deductionsFor } from './promotionRules';

const line = (productId: string, quantity: number, price: number) =>
  ({ id: productId, productId, quantity, lineTotal: String(price * quantity) }) as OrderItem;

const BEERS = [line('schop', 2, 3900), line('ale', 1, 4500)];
const ALL = ['schop', 'ale'];
const twoForOne: Partial<Promotion> = {
  type: 'BUY_X_GET_Y',
  conditions: { buyProductIds: ALL, buyQuantity: 1, getProductIds: ALL, getQuantity: 1 },
  rewards: { discountType: 'PERCENT', discountValue: 100 },
};
const tenth = { rewards: { discountType: 'PERCENT', discountValue: 10 } } as const;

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
  const service = { state, clock: { iso: () => '2026-09-17T21:00:00.000Z' } } as Service;
  return deductionsFor(service, { tenantId: 't1', items }, undefined).reduce(
    (sum, { amount }) => sum + amount.toNumber(),
    0,
  );
}

it.each([
  ['the cheaper one of each pair is free', BEERS, [twoForOne], 3900],
  ['one alone has no pair', [line('schop', 1, 3900)], [twoForOne], 0],
  ['it is over', BEERS, [{ ...tenth, endsAt: '2026-09-17T20:59:59.000Z' }], 0],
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
