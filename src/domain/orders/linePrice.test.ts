/*
 * Holds the line price rule to the golden cases and to some edge cases of its own. `priceOf` turns
 * a case into the arguments of `computeLinePrice`, and results are compared as exact decimal text,
 * so even a fraction of a peso fails.
 */
import { toDecimal } from '@/core/money/money';
import { computeLinePrice } from './linePrice';
import { GOLDEN_LINE_PRICING_CASES } from './linePricingCases';

/** The line as the terminal builds it: an ingredient that is left out costs nothing. */
function priceOf(
  { basePrice, groups, pools, options }: (typeof GOLDEN_LINE_PRICING_CASES)[number],
  quantity: number,
) {
  const groupOf = (groupId: string) => groups.find((group) => group.groupId === groupId);
  return computeLinePrice(
    basePrice,
    options.map(({ groupId, priceDelta, units }) => ({
      groupId,
      creditPoolId: groupOf(groupId)?.creditPoolId,
      priceDelta: groupOf(groupId)?.ingredientMode ? '0' : priceDelta,
      quantity: units,
    })),
    quantity,
    Object.fromEntries(groups.map((group) => [group.groupId, group.freeIncludedQuantity])),
    pools,
  );
}

it.each(GOLDEN_LINE_PRICING_CASES)('$name', (example) => {
  const total = priceOf(example, 1);
  expect(total.toFixed()).toBe(example.expectedLineTotal);
  // The quantity multiplies last, so each unit of the line brings its own free units and two cost
  // exactly twice one.
  expect(priceOf(example, 2).toFixed()).toBe(toDecimal(total).times(2).toFixed());
  const rate = toDecimal(example.taxRatePct);
  // The total contains the tax: 5800 × 19 / 119 gives 926.05.
  const tax = total.times(rate).div(rate.plus(100));
  expect(tax.toFixed(2)).toBe(example.expectedTaxInclusive);
});

it.each([
  ['no base price', [null, 700], '0'],
  ['an empty base price', ['', 700], '0'],
  ['a base price of zero as text', ['0.00', 700], '700'],
  ['cents that floats get wrong', ['0.1', 0.2], '0.3'],
] as const)('%s', (_case, [basePrice, priceDelta], expected) => {
  expect(computeLinePrice(basePrice, [{ priceDelta }], 1).toFixed()).toBe(expected);
});

it("never adds a pool's free units to those of the group", () => {
  const units = (creditPoolId?: string) => [
    { groupId: 'g', creditPoolId, priceDelta: '100', quantity: 5 },
  ];
  // The pool leaves 5 − 1 = 4 units to charge. Without a pool the group's 3 leave 2, and a pool
  // without credits leaves all 5.
  expect(computeLinePrice('1000', units('p'), 1, { g: 3 }, { p: 1 }).toFixed()).toBe('1400');
  expect(computeLinePrice('1000', units(), 1, { g: 3 }, { p: 1 }).toFixed()).toBe('1200');
  expect(computeLinePrice('1000', units('other'), 1, { g: 3 }, { p: 1 }).toFixed()).toBe('1500');
});
