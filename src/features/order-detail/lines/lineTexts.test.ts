/*
 * Checks the short texts of an order line and of its options: count or weight, names, details and
 * signed amounts. The helpers keep no state, so a case is just an input and the exact text
 * expected.
 */
import { dishesAndDetail, isOnlyVariant, itemDetail, itemName, qtyLabel } from './lineTexts';
import { optionAmount, optionText } from './optionTexts';

/**
 * Amounts are text, as in an order; a case overrides only what it is about.
 */
const option = {
  optionNameSnapshot: 'Palta',
  quantity: 1,
  lineTotal: '0.00',
  label: null as string | null,
};

// "ECHAR" in capitals adds nothing, since labels are compared in lower case.
it.each([
  [{}, '+ Palta', ''],
  [{ quantity: 2, lineTotal: '1600.00' }, '+ Palta ×2', '+ $1.600'],
  [{ isRemoval: true, lineTotal: '-500.00' }, 'Sin Palta', '-$500'],
  [{ label: 'ECHAR' }, '+ Palta', ''],
  [{ label: 'Extra' }, '+ Palta (Extra)', ''],
])('an option with %j reads "%s"', (change, text, amount) => {
  expect([optionText({ ...option, ...change }), optionAmount({ ...option, ...change })]).toEqual([
    text,
    amount,
  ]);
});

it('names a line by its weight or count, its variant, options and notes', () => {
  const line = { quantity: 3, measureQuantity: null, measureUnit: null };
  expect(qtyLabel(line)).toBe('3×');
  const weighed = { ...line, measureQuantity: '0.500', measureUnit: 'kg' };
  // The trailing zeros of "0.500" go, and a single piece needs no count.
  expect(qtyLabel({ ...weighed, quantity: 1 })).toBe('0.5 kg');
  expect(qtyLabel(weighed)).toBe('3× 0.5 kg');
  expect(itemName({ productNameSnapshot: 'Schop', variantNameSnapshot: 'Único' })).toBe(
    'Schop · Único',
  );
  expect(itemDetail({ options: [{ ...option, quantity: 2 }], notes: 'sin sal' })).toBe(
    'Palta ×2 · sin sal',
  );
  // Null and not an empty text, so that a caller can leave the row out.
  expect(itemDetail({ options: [], notes: null })).toBeNull();
  const dish = (name: string) => ({
    quantity: 1,
    productNameSnapshot: name,
    variantNameSnapshot: null,
  });
  const combo = { options: [], notes: 'sin sal', components: [dish('Charquicán'), dish('Agua')] };
  expect(dishesAndDetail(combo)).toBe('Charquicán · Agua · sin sal');
  // Case, accent and outer spaces do not matter, but the word has to be the whole name.
  expect(['único', ' UNICO ', 'Única', 'Único grande'].map(isOnlyVariant)).toEqual([
    true,
    true,
    false,
    false,
  ]);
});
