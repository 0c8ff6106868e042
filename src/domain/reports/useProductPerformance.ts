import type { ServerAmount } from '@/domain/orders/types';
import {
  type Percent,
  type Period,
  type PeriodReportOptions,
  type ReportRangeParams,
  usePeriodReport,
} from './periodReport';

export type ProductSales = {
  productId: string;
  productName: string;
  quantity: string | number;
  revenue: ServerAmount;
  /** Its share of the period's revenue. */
  mixPct: Percent;
};

export type ProductPerformanceReport = Period & {
  totalRevenue: ServerAmount;
  top: ProductSales[];
  bottom: ProductSales[];
  neverSold: { productId: string; productName: string }[];
};

/** `limit` is the length of each list; "both" asks for the least sold, too. */
export const useProductPerformance = (
  params: ReportRangeParams & { direction?: 'both'; limit: number },
  options?: PeriodReportOptions,
) =>
  usePeriodReport<ProductPerformanceReport>(
    'product-performance',
    { top: [], bottom: [], neverSold: [] },
    params,
    options,
  );
