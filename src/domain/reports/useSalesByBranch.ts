/*
 * Asks the shared period query for `sales-by-branch`, passing an empty `rows` and no options. A
 * row's `locationId` may be null, but its `locationName` may not.
 */
import type { ServerAmount } from '@/domain/orders/types';
import { type Period, type ReportRangeParams, usePeriodReport } from './periodReport';

export type SalesByBranchReport = Period & {
  totalSales: ServerAmount;
  rows: {
    locationId: string | null;
    locationName: string;
    orderCount: number;
    salesTotal: ServerAmount;
    avgTicket: ServerAmount;
  }[];
};

export const useSalesByBranch = (params: ReportRangeParams) =>
  usePeriodReport<SalesByBranchReport>('sales-by-branch', { rows: [] }, params);
