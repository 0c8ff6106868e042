/**
 * Builds query keys from the general to the particular: 'report', the report's name, then its
 * parameters. Query matching goes by the front of a key, so `all` reaches every report at once.
 */
type Params = object;

/** Each query adds the branch that it is about. */
export const rKeys = {
  all: ['report'],
  overview: (params: Params) => ['report', 'overview', params],
  salesTrend: (params: Params) => ['report', 'sales-trend', params],
  // The key says 'heatmap' where the request path says 'sales-heatmap'; the hook passes the two
  // apart, so they need not agree.
  heatmap: (params: Params) => ['report', 'heatmap', params],
  margin: (params: Params) => ['report', 'margin', params],
  productPerf: (params: Params) => ['report', 'product-performance', params],
  cashVariance: (params: Params) => ['report', 'cash-variance', params],
  crossCashierSettlements: (params: Params) => ['report', 'cross-cashier-settlements', params],
  cashierPerformance: (params: Params) => ['report', 'cashier-performance', params],
  salesByBranch: (params: Params) => ['report', 'sales-by-branch', params],
  paymentsSummary: (params: Params) => ['report', 'payments-summary', params],
  refundsDiscounts: (params: Params) => ['report', 'refunds-discounts', params],
  inventory: (params: Params) => ['report', 'inventory', params],
  zReport: (params: Params) => ['report', 'z-report', params],
} as const;
