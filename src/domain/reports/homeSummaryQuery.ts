import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import type { ServerAmount } from '@/domain/orders/types';

/** What needs somebody's attention. A count that is missing, empty or 0 does not. */
export type HomeAlerts = {
  lowStockCount?: number | null;
  forgottenShifts?: number | null;
  recentRefundsCount?: number | null;
  demandAlerts?: number | null;
  /** Of the latest count of a till: negative where cash is missing. */
  lastArqueoDifference?: ServerAmount | null;
};

export type SalesToday = {
  total: ServerAmount;
  /** Against yesterday: "up", "down" or "flat". */
  direction: string;
  deltaVsYesterdayPct?: number | null;
  /** Until the same hour. */
  deltaVsLastWeekPct?: number | null;
  sparkline?: number[] | null;
  orderCount: number;
  avgTicket: ServerAmount;
};

export type TodayReservation = {
  id: string;
  startAt: string;
  customerName?: string | null;
  partySize: number;
};

export type ActiveStaffShift = {
  id: string;
  userName: string;
  clockedInAt: string;
  ageHours: number;
  /** Open for so long that somebody must have forgotten it. */
  isStale: boolean;
};

export type TillClosure = {
  id: string;
  closedAt?: string | null;
  difference?: ServerAmount | null;
};

/** The business day of one branch, as the service sums it up. Whatever is missing counts as empty. */
export type HomeSummary = {
  branchId?: string;
  /** "YYYY-MM-DD" */
  date?: string;
  /** Missing for people who may not see it. */
  salesToday?: SalesToday | null;
  /** The open till, which tells nothing of its cash where people count blind. */
  cashSession?: { expectedCash?: ServerAmount | null } | null;
  onlinePending?: { count?: number; oldestAgeMinutes?: number };
  alerts?: HomeAlerts | null;
  reservationsToday?: TodayReservation[] | null;
  activeShifts?: ActiveStaffShift[] | null;
  /** The latest first. */
  recentClosures?: TillClosure[] | null;
};

/** The shell reads it on every screen, so it stays fresh wherever the user works. */
export const homeSummaryQuery = (branchId: string | null) =>
  queryOptions({
    queryKey: ['home', 'summary', branchId],
    queryFn: branchId
      ? ({ signal }) => apiClient.get('home/summary', { signal }).json<HomeSummary>()
      : skipToken,
    staleTime: 30_000,
    refetchInterval: 60_000,
    refetchOnWindowFocus: true,
  });

export const useHomeSummary = () => useQuery(homeSummaryQuery(useCurrentBranchId()));
