/*
 * Works out what sold goods brought in beyond their cost over a span of days, in total and by
 * product or category. Totals and rows both pass through figuresOf, which turns the sums of
 * marginOf into amounts for the screen. A line without a cost stays out of the revenue as well as
 * the cost, so coverage and revenueMissingCost tell how much the margin leaves unseen.
 */
import type { MarginReport } from '@/domain/reports/useMarginReport';
import { type Asked, changesSince, groupBy, largestFirst, percentOf, pesos } from './asked';
import { type MarginLine, marginLines } from './marginLines';
import { sumOf } from './sales';
import { categoryIdOf, categoryNamed, productNamed, revenueOf } from './soldLines';

/**
 * A cost of zero is a known one; null alone means unknown.
 */
const isCosted = ({ cost }: MarginLine) => cost !== null;

/** What goods of known cost brought in beyond it. */
export function marginOf(lines: readonly MarginLine[]) {
  const costed = lines.filter(isCosted);
  const revenue = revenueOf(costed);
  // The fallback to 0 is never reached for a null cost, since the filter above has dropped those
  // lines.
  const cogs = sumOf(costed, ({ cost }) => cost ?? 0);
  return { revenue, cogs, margin: revenue.minus(cogs) };
}

function figuresOf(lines: readonly MarginLine[]) {
  const { revenue, cogs, margin } = marginOf(lines);
  return {
    revenue: pesos(revenue),
    cogs: pesos(cogs),
    margin: pesos(margin),
    // Where more went back than came in, it would show a loss as a gain.
    marginPct: revenue.greaterThan(0) ? percentOf(margin, revenue) : null,
  };
}

export function margin({ state, branch, days, before, query }: Asked): MarginReport {
  const lines = marginLines(state, branch, days);
  const isByCategory = query.groupBy === 'category';
  const groups = groupBy(lines, ({ item }) =>
    isByCategory ? categoryIdOf(state, item) : item.productId,
  );
  // Coverage looks at sales alone, while totals and rows also take in the lines whose isSale is
  // false.
  const sold = lines.filter(({ isSale }) => isSale);
  const costed = sold.filter(isCosted);
  return {
    ...days,
    totals: figuresOf(lines),
    ...(query.compare === 'true' && {
      comparison: {
        metrics: changesSince(marginOf(marginLines(state, branch, before)), marginOf(lines)),
      },
    }),
    coverage: {
      linesMissingCost: sold.length - costed.length,
      costCoveragePct: percentOf(revenueOf(costed), revenueOf(sold)),
    },
    rows: [...groups]
      .map(([id, own]) => ({
        id,
        name: isByCategory ? categoryNamed(state, id) : productNamed(state, own),
        ...figuresOf(own),
        revenueMissingCost: pesos(revenueOf(own.filter((line) => !isCosted(line)))),
      }))
      .sort(largestFirst((row) => row.margin)),
  };
}
