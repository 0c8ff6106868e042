import type { SalesByBranchReport } from '@/domain/reports/types';

type BranchRow = SalesByBranchReport['rows'][number];

/** Of two that sold the same, the one that comes first. */
export const bestBranch = (rows: readonly BranchRow[]) =>
  rows.reduce<BranchRow | undefined>(
    (best, row) => (best && Number(row.salesTotal) <= Number(best.salesTotal) ? best : row),
    undefined,
  );

export const shareOf = (value: number, total: number) =>
  total > 0 ? `${Math.round((value / total) * 100)}%` : '—';
