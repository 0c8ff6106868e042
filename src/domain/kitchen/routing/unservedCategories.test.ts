/*
 * Checks which categories are reported as received by no station, given the categories and ways of
 * eating that each station takes.
 */
import type { Category } from '@/domain/catalog/categories/types';
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import { unservedCategories } from './unservedCategories';

const category = (id: string, productCount = 3) => ({ id, productCount }) as Category;
/**
 * The uncooked ids are of unknown type so that a case can pass settings that are no list; those
 * are ignored, and 'shelf' is still reported.
 */
const station = (
  filterCategoryIds: string[],
  uncookedCategoryIds?: unknown,
  ...filterDiningModes: DiningMode[]
) => ({
  filterCategoryIds,
  filterDiningModes,
  configJson: { uncookedCategoryIds },
});

// Each row holds a name, the stations and the ids expected. A station open to all categories but
// only for deliveries leaves the tables uncovered, so 'ices' and 'shelf' are still missed.
it.each([
  ['a kitchen without screens', [], []],
  ['a station that receives everything', [station(['grill']), station([])], []],
  ['two stations', [station(['grill']), station(['bar'])], ['ices', 'shelf']],
  ['a shelf that needs no cook', [station(['grill', 'bar'], ['shelf'])], ['ices']],
  [
    'a station for all deliveries',
    [station(['grill']), station(['bar']), station([], [], 'DELIVERY')],
    ['ices', 'shelf'],
  ],
  [
    'a station for the tables, and one for the rest',
    [station([], [], 'DINE_IN'), station([], [], 'TAKEAWAY', 'DELIVERY'), station(['bar'])],
    [],
  ],
  ['no deliveries', [station([], [], 'DINE_IN', 'TAKEAWAY'), station(['bar'])], []],
  ['deliveries alone', [station([], [], 'DELIVERY')], []],
  ['settings that nobody can read', [station(['grill', 'bar'], 'shelf')], ['ices', 'shelf']],
])('finds what nobody would cook with %s', (_case, stations, missed) => {
  const menu = [category('grill'), category('bar'), category('ices'), category('shelf')];
  // Without products, 'empty' must not turn up in any case.
  const found = unservedCategories([...menu, category('empty', 0)], stations);
  expect(found.map(({ id }) => id)).toEqual(missed);
});
