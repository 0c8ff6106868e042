/*
 * Checks how cart lines become request lines. The first test lays each variation over one plain
 * coffee and compares what mapDraftItem returns; the second runs buildRoundAddItems twice to see
 * that a resent round keeps its ids.
 */
import { buildRoundAddItems, mapDraftItem } from './orderItems';
import type { DraftItem } from './types';

const coffee: DraftItem = {
  localId: '1-a',
  productId: 'coffee',
  variantId: null,
  name: 'Café',
  quantity: 2,
  unitPrice: '1800.00',
  options: [],
  notes: null,
  modifierFreeQuota: {},
};

const CHOSEN = [{ bundleItemId: 'juice', selectedVariantId: 'large' }, { bundleItemId: 'tea' }];

const option = { groupId: 'g', name: 'Leche', priceDelta: '300' };

// Each row gives the fields laid over the coffee and those expected on top of its three basic
// ones. A weight of 0 must survive, an option's quantity is sent only above 1, and tea gets no
// selectedVariantId.
it.each<[string, Partial<DraftItem>, object]>([
  ['a plain line', {}, {}],
  ['a variant and a note', { variantId: 'v', notes: 'Tibio' }, { variantId: 'v', notes: 'Tibio' }],
  ['an open price', { isOpenPrice: true }, { openPrice: 1800 }],
  ['a weight of zero', { measureQuantity: 0, measureUnit: 'kg' }, { measureQuantity: 0 }],
  [
    'options',
    {
      options: [
        { ...option, optionId: 'one', quantity: 1 },
        { ...option, optionId: 'two', quantity: 2, creditPoolId: 'p' },
      ],
    },
    { options: [{ modifierOptionId: 'one' }, { modifierOptionId: 'two', quantity: 2 }] },
  ],
  [
    'a combo',
    { bundleComponentSelections: CHOSEN, bundleSummary: 'Jugo (grande), té' },
    { bundleComponentSelections: CHOSEN },
  ],
])('sends %s without what only the device needs', (_case, line, sent) => {
  // toEqual ignores keys that are undefined, which is how mapDraftItem leaves a field out.
  expect(mapDraftItem({ ...coffee, ...line })).toEqual({
    productId: 'coffee',
    quantity: 2,
    unitPrice: '1800.00',
    ...sent,
  });
});

it('gives the items of a repeated round the same ids', () => {
  const idsOf = (lines: DraftItem[]) =>
    buildRoundAddItems(lines, 'round').map(({ offlineId }) => offlineId);
  // The lines differ in localId alone, so only that can keep their ids apart.
  const round = [coffee, { ...coffee, localId: '2-b' }];
  expect(idsOf(round)).toEqual(idsOf(round));
  expect(new Set(idsOf(round)).size).toBe(2);
});
