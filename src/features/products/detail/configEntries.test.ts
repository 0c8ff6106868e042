/*
 * Checks which screens each product type leads to, and in which order, for three sets of rights.
 * Titles and icons are left out of the comparison.
 */
import type { ProductType } from '@/domain/catalog/products/types';
import { preparationEntries, saleEntries } from './configEntries';

const EDITOR = { canEdit: true, canSeeStock: true };
const STOREKEEPER = { canEdit: false, canSeeStock: true };
const CASHIER = { canEdit: false, canSeeStock: false };

test.each<[ProductType, string[], string[], string[]]>([
  ['SIMPLE', ['edit'], ['inventory', 'modifiers'], ['inventory']],
  ['VARIANTED', ['edit', 'variants'], ['inventory', 'modifiers'], ['inventory']],
  ['BUNDLE', ['edit', 'bundle'], [], []],
  ['SERVICE', ['edit'], ['modifiers'], []],
])('a product of the type %s leads to %j, %j', (productType, sale, edited, stocked) => {
  // hasModifiers only changes a subtitle, so one value is enough for a test that compares screens.
  const product = { productType, hasModifiers: false };
  const prepared = (rights: typeof EDITOR) =>
    preparationEntries(product, rights).map(({ screen }) => screen);
  expect(saleEntries(product).map(({ screen }) => screen)).toEqual(sale);
  expect(prepared(EDITOR)).toEqual(edited);
  expect(prepared(STOREKEEPER)).toEqual(stocked);
  // Without either right the list is empty for each type, so the table needs no column for it.
  expect(prepared(CASHIER)).toEqual([]);
});
