/*
 * Reports margins and product rankings from the lines sold in some days. The margin side reads
 * costs through one costReader and counts all revenue, also that of lines whose cost is unknown;
 * the coverage tells how far the margin can be relied on. The ranking side groups the same kind of
 * lines by product and cuts its lists from one set of rows.
 */
import { Decimal } from 'decimal.js';
import type { MarginReport, ProductPerformanceReport } from '@/domain/reports/types';
import type { Product } from '../../records/catalog';
import { rowsOf, type State } from '../../state';
import { type Asked, changesSince, groupBy, largestFirst, percentOf, pesos } from './asked';
import { salesOf, sumOf } from './sales';
import {
  categoryIdOf,
  categoryNamed,
  costReader,
  linesOf,
  type SoldLine,
  unitsOf,
} from './soldLines';

/**
 * Applies to top and bottom, each by itself; neverSold isn't cut.
 */
const DEFAULT_LIMIT = 10;

const revenueOf = (lines: readonly SoldLine[]) => sumOf(lines, ({ revenue }) => revenue);

/**
 * The present name of a product wins over the one kept on the line, which serves for products that
 * are no longer in the state.
 */
const productNamed = (state: State, id: string, lines: readonly SoldLine[]) =>
  state.products.get(id)?.name ?? lines[0]?.item.productNameSnapshot ?? '';

/** What goods brought in beyond their cost. Those of unknown cost count as if they cost nothing. */
export function marginOf(lines: readonly SoldLine[], costs: ReturnType<typeof costReader>) {
  const revenue = revenueOf(lines);
  // Rounds once, after summing. Three lines costing 0.4 each come to 1.2 and so to 1, where
  // rounding each first would give 0.
  const cogs = sumOf(lines, (line) => costs(line) ?? 0).toDecimalPlaces(0);
  return { revenue, cogs, margin: revenue.minus(cogs) };
}

export function margin({ state, branch, days, before, query }: Asked): MarginReport {
  // One reader serves the totals, the rows and the earlier days, so that all of them take their
  // costs from the same source.
  const costs = costReader(state);
  const lines = linesOf(salesOf(state, branch, days));
  const totals = marginOf(lines, costs);
  // Used for coverage alone; the totals above were summed over all the lines.
  const costed = lines.filter((line) => costs(line) !== null);
  const isByCategory = query.groupBy === 'category';
  const groups = groupBy(lines, ({ item }) =>
    isByCategory ? categoryIdOf(state, item) : item.productId,
  );
  // One known cost is enough for a percentage. With 6000 sold at a cost of 2000 and 4000 at an
  // unknown one, revenue is 10000, cogs 2000 and margin 8000. Where no line has a cost, the margin
  // equals the revenue, and marginPct is null instead of claiming that everything was earned.
  const wordsOf = (own: readonly SoldLine[]) => {
    const { revenue, cogs, margin: left } = marginOf(own, costs);
    const isCosted = own.some((line) => costs(line) !== null);
    return {
      revenue: pesos(revenue),
      cogs: pesos(cogs),
      margin: pesos(left),
      marginPct: isCosted ? percentOf(left, revenue) : null,
    };
  };
  // The comparison appears only when asked for: spreading false adds no field. Its changes are
  // reckoned from the raw sums, not from the worded ones.
  return {
    ...days,
    totals: wordsOf(lines),
    ...(query.compare === 'true' && {
      comparison: {
        metrics: changesSince(marginOf(linesOf(salesOf(state, branch, before)), costs), totals),
      },
    }),
    coverage: {
      linesMissingCost: lines.length - costed.length,
      costCoveragePct: percentOf(revenueOf(costed), totals.revenue),
    },
    rows: [...groups]
      .map(([id, own]) => ({
        id,
        name: isByCategory ? categoryNamed(state, id) : productNamed(state, id, own),
        ...wordsOf(own),
      }))
      .sort(largestFirst((row) => row.margin)),
  };
}

const isOnSale = ({ isActive, deletedAt }: Product) => isActive && !deletedAt;

export function productPerformance(asked: Asked): ProductPerformanceReport {
  const { state, branch, days, query } = asked;
  // Number of undefined is NaN, so a query without a limit gets 10, as does one with 0.
  const limit = Number(query.limit) || DEFAULT_LIMIT;
  const lines = linesOf(salesOf(state, branch, days));
  const total = revenueOf(lines);
  const sold = groupBy(lines, ({ item }) => item.productId);
  // The share of each product is taken from the exact revenue, before it is worded in pesos. Where
  // percentOf has no answer, it reads '0'.
  const rows = [...sold].map(([productId, own]) => {
    const revenue = revenueOf(own);
    return {
      productId,
      productName: productNamed(state, productId, own),
      quantity: sumOf(own, ({ item }) => unitsOf(item)).toFixed(),
      revenue: pesos(revenue),
      mixPct: percentOf(revenue, total) ?? '0',
    };
  });
  // Asking for one direction leaves bottom and neverSold empty. Sorting with toSorted keeps rows
  // untouched, so that neither list depends on the order of the other.
  const isWhole = query.direction === 'both';
  return {
    ...days,
    totalRevenue: pesos(total),
    top: rows.toSorted(largestFirst(({ revenue }) => revenue)).slice(0, limit),
    bottom: isWhole
      ? rows.toSorted((a, b) => new Decimal(a.quantity).comparedTo(b.quantity)).slice(0, limit)
      : [],
    neverSold: rowsOf(state.products, branch.tenantId)
      .filter((product) => isWhole && isOnSale(product) && !sold.has(product.id))
      .map(({ id, name }) => ({ productId: id, productName: name })),
  };
}
