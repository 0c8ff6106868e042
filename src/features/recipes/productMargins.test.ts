/*
 * Checks how recipe margins are gathered by product, then sorted and filtered. The summaries are
 * built by hand with just the fields that matter, and products go by readable names as ids.
 */
import type { RecipeSummary } from '@/domain/stock/recipes/types';
import { filterByRecipe, sortByWorstMargin, worstMarginByProduct } from './productMargins';

/**
 * The margin is unknown and the result is cast, so the cases can pass strings, null or nonsense
 * where a number belongs.
 */
const summary = (productId: string, marginPercent: unknown, hasMissingCost = false) =>
  ({ productId, marginPercent, hasMissingCost }) as RecipeSummary;

// Number(null) is 0, so null stays as a margin of 0. undefined and 'x' become NaN and are skipped,
// which leaves the product without an entry.
test.each([
  ['the worst of several', [40, '-5', 22], [-5, false]],
  ['no margin on record', [null], [0, false]],
  ['nothing that is a number', [undefined, 'x'], undefined],
])('the margin of a product with %s', (_case, margins, expected) => {
  const status = worstMarginByProduct(margins.map((margin) => summary('Pan', margin))).get('Pan');
  expect(status && [status.marginPercent, status.hasMissingCost]).toEqual(expected);
});

test('one ingredient without a cost makes the margin incomplete, whichever recipe it is in', () => {
  // The lower margin comes from the first summary and the missing cost from the second, so the
  // result has to combine both.
  const margins = worstMarginByProduct([summary('Pan', 10), summary('Pan', 40, true)]);
  expect(margins.get('Pan')).toEqual({ marginPercent: 10, hasMissingCost: true });
});

test('the worst margins come first and products without one last, and a combo needs no recipe', () => {
  const products = [
    { id: 'Desayuno', productType: 'BUNDLE' as const },
    ...['Sopa', 'Pan', 'Agua', 'Té', 'Flan'].map((id) => ({ id, productType: 'SIMPLE' as const })),
  ];
  // The breakfast's own recipe is the bag, and says nothing of what it costs.
  const summaries = Object.entries({ Desayuno: 1, Pan: 50, Té: 50, Flan: 2 });
  // The products are passed so that the combo is left out. Otherwise its margin of 1 would put it
  // ahead of Flan.
  const margins = worstMarginByProduct(
    summaries.map(([id, margin]) => summary(id, margin)),
    products,
  );
  const ids = (rows: readonly { id: string }[]) => rows.map(({ id }) => id);
  // Flan has 2; Pan and Té tie at 50 and keep their order. The three without a margin follow in
  // theirs.
  expect(ids(sortByWorstMargin(products, margins))).toEqual([
    'Flan',
    'Pan',
    'Té',
    'Desayuno',
    'Sopa',
    'Agua',
  ]);
  expect(ids(filterByRecipe(products, margins, 'missing'))).toEqual(['Sopa', 'Agua']);
});
