/*
 * Registers the GET routes under /reports. Two tables map the path of a report to the function
 * that answers it, and one helper turns each table into routes that check a permission, read the
 * request with readAsked and send the answer as JSON. The z-report is registered by itself, as it
 * takes its date straight from the query and doesn't go through readAsked.
 */
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import type { PeriodReport } from '@/domain/reports/periodReport';
import { branchOf, need } from '../../engine/access';
import type { Flow } from '../../engine/service';
import { type Asked, readAsked } from './asked';
import { cashierPerformance, cashVariance, zReport } from './cashReports';
import { fileOf, TABLES } from './exports';
import { inventory } from './inventoryReport';
import { margin } from './marginReport';
import { overview } from './overview';
import { crossCashierSettlements, paymentsSummary } from './paymentReports';
import { productPerformance } from './productPerformance';
import { refundsDiscounts } from './refundReport';
import { branchNamed } from './sales';
import { salesByBranch, salesHeatmap, salesTrend } from './salesReports';

type Answers<Path extends PeriodReport> = Readonly<Record<Path, (asked: Asked) => object>>;

const DAILY = {
  overview,
  'sales-trend': salesTrend,
  'sales-heatmap': salesHeatmap,
  'product-performance': productPerformance,
  'payments-summary': paymentsSummary,
  'sales-by-branch': salesByBranch,
} satisfies Partial<Answers<PeriodReport>>;

/**
 * The type asks for exactly the reports that DAILY leaves out, so a new member of PeriodReport
 * doesn't compile until one of the two tables answers it.
 */
const DETAILED: Answers<Exclude<PeriodReport, keyof typeof DAILY>> = {
  margin,
  'cash-variance': cashVariance,
  'cross-cashier-settlements': crossCashierSettlements,
  'cashier-performance': cashierPerformance,
  'refunds-discounts': refundsDiscounts,
  inventory,
};

/** The figures of the caller's branch, counted anew from its orders, tills and stock at every call. */
export const reports: Flow = (api, service) => {
  const offer = (kinds: Partial<Answers<PeriodReport>>, permission: PermissionKey) => {
    for (const [path, answer] of Object.entries(kinds)) {
      api.get(`/reports/${path}`, (c) => {
        need(c.get('caller'), permission);
        return c.json(answer(readAsked(service, c)));
      });
      // A report without an entry here keeps its JSON route and gets no export.
      const tableOf = TABLES[path];
      if (!tableOf) continue;
      api.get(`/reports/${path}/export`, (c) => {
        need(c.get('caller'), permission);
        return fileOf(tableOf(readAsked(service, c)), c.req.query('format'));
      });
    }
  };
  // The table decides the permission: moving a report to the other one changes who may read it,
  // export included.
  offer(DAILY, 'REPORTS_DAILY');
  offer(DETAILED, 'REPORTS_FINANCIAL_DETAILED');

  api.get('/reports/z-report', (c) => {
    const caller = c.get('caller');
    need(caller, 'REPORTS_DAILY');
    const branch = branchNamed(service, branchOf(caller));
    return c.json(zReport(service, branch, c.req.query('date') ?? ''));
  });
};
