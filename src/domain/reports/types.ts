import type { ServerAmount } from '@/domain/orders/types';
import type { StatDirection } from '@/ui/stat/StatTile';

/** In per cent: 15 is fifteen of a hundred. */
type Percent = string | number;

/** Null without anything to compare with. */
type Change = { deltaPct?: Percent | null };

/**
 * Figures that belong together. The service may leave them out, and what nobody knows is not shown as 0.
 */
type Figures<Name extends string, Figure = ServerAmount> = Partial<Record<Name, Figure>>;

/** The first and the last day that an answer covers. */
type Period = { dateFrom: string; dateTo: string };

export type ReportKpi = Change & {
  /** "sales", "avgTicket", "margin", "refunds", "tips", "cash", "inventory", or one that is new. */
  key: string;
  label: string;
  /** Worded by the service: never formatted again. */
  value: string;
  direction?: StatDirection;
};

export type OverviewReport = Period & {
  kpis: ReportKpi[];
  salesSparkline: number[];
};

export type SalesTrendReport = Period & {
  totals: Figures<'total' | 'avgTicket' | 'discountTotal'> & Figures<'orderCount', number>;
  comparison?: { metrics?: Figures<'total' | 'orderCount' | 'avgTicket', Change> };
  /** A day, week or month each, the earliest first. */
  points: { period: string; total: ServerAmount }[];
  byChannel: { channel: string; total: ServerAmount }[];
  /** The largest first. */
  byCategory: { categoryName: string; total: ServerAmount }[];
};

export type SalesHeatmapReport = Period & {
  /** `dow` is 0 on Sundays. An hour without sales may be missing. */
  cells: { dow: number; hour: number; count: number; revenue: ServerAmount }[];
  peakCount?: number;
  peakRevenue?: ServerAmount;
};

export type MarginReport = Period & {
  totals: Figures<'revenue' | 'cogs' | 'margin'> & Figures<'marginPct', Percent | null>;
  comparison?: { metrics?: Figures<'margin' | 'revenue', Change> };
  coverage: Figures<'linesMissingCost', number> & Figures<'costCoveragePct', Percent | null>;
  rows: {
    id: string;
    name: string;
    revenue: ServerAmount;
    cogs: ServerAmount;
    margin: ServerAmount;
    marginPct: Percent | null;
    /** What was sold of it without a known cost, which the other figures leave out. */
    revenueMissingCost?: ServerAmount;
  }[];
};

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

export type CashVarianceReport = Period & {
  totalDifference: ServerAmount;
  totalAbsDifference: ServerAmount;
  reconciledSessions: number;
  rows: {
    userId: string;
    userName: string;
    sessionCount: number;
    shortSessions: number;
    expectedCash: ServerAmount;
    countedCash: ServerAmount;
    /** Counted less expected: negative where money is missing. */
    difference: ServerAmount;
    absDifference: ServerAmount;
    flagged: boolean;
  }[];
};

export type CrossCashierSettlementsReport = Period & {
  count: number;
  totalAmount: ServerAmount;
  /** The latest first. */
  rows: {
    paymentId: string;
    orderId: string;
    orderNumber: string | number | null;
    amount: ServerAmount;
    takenCashierName: string;
    chargedCashierName: string;
  }[];
};

export type PaymentsSummaryReport = Period & {
  /** Without tips. */
  totalAmount: ServerAmount;
  totalTips: ServerAmount;
  totalSurcharge: ServerAmount;
  methods: {
    paymentMethod: string;
    transactionCount: number;
    totalAmount: ServerAmount;
    totalTips: ServerAmount;
  }[];
  tipsByStaff: {
    staffUserId: string;
    staffName: string;
    allocationCount: number;
    amount: ServerAmount;
  }[];
};

type ReasonRow = { reason: string | null; count: number; amount: ServerAmount };

export type RefundsDiscountsReport = Period & {
  grossSales: ServerAmount;
  refundTotal: ServerAmount;
  refundCount: number;
  refundRatePct: Percent | null;
  discountTotal: ServerAmount;
  discountRatePct: Percent | null;
  refundsByReason: ReasonRow[];
  discountsByReason: ReasonRow[];
  authorizedBy: { approverUserId: string | null; approverName: string | null; count: number }[];
};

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
  movementsAvailable: boolean;
  movements: { type: string; count: number; totalDelta: string }[];
};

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

export type CashierPerformanceReport = Period & {
  totalSales: ServerAmount;
  totalRefunds: ServerAmount;
  totalDiscounts: ServerAmount;
  /** In ranked order. */
  rows: {
    userId: string;
    userName: string;
    orderCount: number;
    salesTotal: ServerAmount;
    avgTicket: ServerAmount;
    refundTotal: ServerAmount;
    flagged: boolean;
  }[];
};

/** The cash closing of one day. */
export type ZReport = {
  cashierName: string;
  openedAt: string;
  orderCount: number;
  totalSales: ServerAmount;
  openingFloat: ServerAmount;
  totalCashIn: ServerAmount;
  totalCashOut: ServerAmount;
  expectedCash: ServerAmount;
  /** Null when nobody counted. */
  countedCash: ServerAmount | null;
  difference: ServerAmount | null;
  paymentBreakdown: {
    paymentMethod: string;
    transactionCount: number;
    amount: ServerAmount;
    tips: ServerAmount;
  }[];
};
