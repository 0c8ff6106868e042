/*
 * Ranks the products that a branch sold in some days and, when both directions are asked for,
 * names the weakest and those that nobody bought. Sold lines are grouped by product into one set
 * of rows, from which both rankings are cut. The best are ranked by revenue, the weakest by
 * quantity.
 */
import { Decimal } from 'decimal.js';
import type { ProductPerformanceReport } from '@/domain/reports/useProductPerformance';
import type { Product } from '../../records/catalog';
import { rowsOf } from '../../state';
import { isOfferedAt } from '../variants';
import { type Asked, groupBy, largestFirst, percentOf, pesos } from './asked';
import { salesOf, sumOf } from './sales';
import { linesOf, productNamed, revenueOf, unitsOf } from './soldLines';

const DEFAULT_LIMIT = 10;

const isOnSale = ({ isActive, deletedAt }: Product) => isActive && !deletedAt;

export function productPerformance(asked: Asked): ProductPerformanceReport {
  const { state, branch, days, query } = asked;
  // A missing limit gives NaN, and like 0 or other text that isn't a number it falls back to 10.
  const limit = Number(query.limit) || DEFAULT_LIMIT;
  const lines = linesOf(salesOf(state, branch, days));
  const total = revenueOf(lines);
  // This map serves twice: for the rows, and below to tell which products are absent from the
  // sales.
  const sold = groupBy(lines, ({ item }) => item.productId);
  const rows = [...sold].map(([productId, own]) => {
    const revenue = revenueOf(own);
    return {
      productId,
      productName: productNamed(state, own),
      quantity: sumOf(own, ({ item }) => unitsOf(item)).toFixed(),
      revenue: pesos(revenue),
      mixPct: percentOf(revenue, total) ?? '0',
    };
  });
  // Without 'both', bottom and neverSold are empty lists, not missing fields.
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
      .filter(({ id }) => isOfferedAt(state, id, branch.id))
      .map(({ id, name }) => ({ productId: id, productName: name })),
  };
}
