/*
 * Fetches a period's stock value, low stock and movements. Pages can read those three parts
 * without asking, since each has a blank, but a figure within `valuation` may still be missing.
 */
import {
  type Figures,
  type Period,
  type PeriodReportOptions,
  type ReportRangeParams,
  usePeriodReport,
} from './periodReport';

export type InventoryReport = Period & {
  valuation: Figures<'totalValue'> & Figures<'itemsValued' | 'itemsMissingCost', number>;
  /** May exceed the length of the list. */
  lowStockCount: number;
  lowStock: {
    inventoryItemId: string;
    name: string;
    quantityOnHand: string;
    reorderPoint: string | null;
  }[];
  /**
   * Gets no blank, so it is undefined when left out.
   */
  movementsAvailable: boolean;
  movements: { type: string; count: number; totalDelta: string }[];
};

export const useInventoryReport = (params: ReportRangeParams, options?: PeriodReportOptions) =>
  usePeriodReport<InventoryReport>(
    'inventory',
    { valuation: {}, lowStock: [], movements: [] },
    params,
    options,
  );
