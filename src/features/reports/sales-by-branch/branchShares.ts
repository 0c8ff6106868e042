import type { SalesByBranchReport } from '@/domain/reports/useSalesByBranch';
import { highest } from '../rows/highest';

/** Of two that sold the same, the one that comes first. */
export const bestBranch = (rows: SalesByBranchReport['rows']) =>
  highest(rows, ({ salesTotal }) => Number(salesTotal));

export const shareOf = (value: number, total: number) =>
  total > 0 ? `${Math.round((value / total) * 100)}%` : '—';
