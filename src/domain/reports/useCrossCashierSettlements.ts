/*
 * Fetches the payments of a period that name two cashiers, one for taking and one for charging.
 * `count` is the service's own figure and is not derived from `rows`, which may be a blank.
 */
import type { ServerAmount } from '@/domain/orders/types';
import { type Period, type ReportRangeParams, usePeriodReport } from './periodReport';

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

export const useCrossCashierSettlements = (params: ReportRangeParams) =>
  usePeriodReport<CrossCashierSettlementsReport>('cross-cashier-settlements', { rows: [] }, params);
