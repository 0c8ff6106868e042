import type { Href } from 'expo-router';
import type { CashVarianceReport } from '@/domain/reports/useCashVariance';
import type { InventoryReport } from '@/domain/reports/useInventoryReport';
import type { MarginReport } from '@/domain/reports/useMarginReport';
import type { OverviewReport } from '@/domain/reports/useOverview';
import type { ProductPerformanceReport } from '@/domain/reports/useProductPerformance';
import type { RefundsDiscountsReport } from '@/domain/reports/useRefundsDiscounts';
import type { SalesHeatmapReport } from '@/domain/reports/useSalesHeatmap';
import type { SalesTrendReport } from '@/domain/reports/useSalesTrend';

/** One piece of advice. */
export type Insight = {
  id: string;
  /** "bad" is urgent. */
  tone: 'bad' | 'warn' | 'info' | 'good';
  title: string;
  body: string;
  /** Where something can be done about it. */
  to?: Href;
  actionLabel?: string;
  /** The highest comes first. */
  priority: number;
};

/** A report is missing when it failed, or when the user may not see it. */
export type InsightInput = {
  overview?: OverviewReport;
  sales?: SalesTrendReport;
  products?: ProductPerformanceReport;
  heatmap?: SalesHeatmapReport;
  margin?: MarginReport;
  cash?: CashVarianceReport;
  refunds?: RefundsDiscountsReport;
  inventory?: InventoryReport;
  /** Others may sell well what this one doesn't. */
  hasOtherBranches?: boolean;
  /** Inside a sentence: "este mes". */
  periodLabel: string;
  money: (amount: number) => string;
};

/** Says something, or nothing. */
export type InsightRule = (input: InsightInput) => Insight | null;

/** From when on a figure is worth a word. */
export const THRESHOLDS = {
  salesDropPct: -10,
  salesRisePct: 10,
  refundRatePct: 5,
  discountRatePct: 10,
  lowMarginPct: 15,
  neverSoldMin: 3,
  channelConcentrationPct: 85,
  starProductMixPct: 20,
} as const;
