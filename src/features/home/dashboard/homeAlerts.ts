/*
 * Tells whether any home alert has something to say; null, zero and "0.00" do not.
 */
import type { HomeAlerts } from '@/domain/reports/homeSummaryQuery';

/**
 * Required makes the compiler demand each alert's key here, and hasAnyAlert looks only at these
 * keys.
 */
export const EMPTY_ALERTS: Readonly<Required<HomeAlerts>> = {
  lowStockCount: null,
  forgottenShifts: null,
  recentRefundsCount: null,
  demandAlerts: null,
  lastArqueoDifference: null,
};

/** Amounts come as texts: a balanced till differs by "0.00". */
export const isAlertSet = (value: HomeAlerts[keyof HomeAlerts]) => Boolean(Number(value));

export const hasAnyAlert = (alerts: HomeAlerts | null | undefined) =>
  Object.keys(EMPTY_ALERTS).some((key) => isAlertSet(alerts?.[key as keyof HomeAlerts]));
