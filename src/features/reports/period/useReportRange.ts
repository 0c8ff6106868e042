import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { rKeys } from '@/core/cache/queryKeys';
import { useBusinessDay } from '@/domain/branches/useBusinessDay';
import { useMinute } from '@/domain/live/clock/useMinute';
import type { ReportRangeParams } from '@/domain/reports/periodReport';
import { type DayRange, type ReportRangePreset, rangeForPreset } from './reportRange';

type Choice = { preset: ReportRangePreset; compare: boolean; custom: DayRange | null };

/** The period that one screen reports on. On a phone that slept over night, "Hoy" is the new day. */
export function useReportRange(initial: ReportRangePreset = 'month') {
  const client = useQueryClient();
  const dayOf = useBusinessDay();
  const now = useMinute();
  const [{ preset, compare, custom }, setChoice] = useState<Choice>({
    preset: initial,
    compare: false,
    custom: null,
  });
  const change = (choice: Partial<Choice>) => setChoice((current) => ({ ...current, ...choice }));
  const refreshPeriod = () =>
    client.invalidateQueries({ queryKey: rKeys.all }, { cancelRefetch: false });
  const days = (preset === 'custom' && custom) || rangeForPreset(preset, dayOf(now));
  const params: ReportRangeParams = { ...days, ...(compare && { compare }) };
  return {
    preset,
    compare,
    custom,
    params,
    // Where nobody can pull the page down, people choose the same period to read it again.
    setPreset(next: ReportRangePreset) {
      change({ preset: next });
      if (next === preset) void refreshPeriod();
    },
    setCompare: (compare: boolean) => change({ compare }),
    /** Stays remembered while another period is shown. */
    setCustomRange(dateFrom: string, dateTo: string) {
      change({ preset: 'custom', custom: { dateFrom, dateTo } });
      if (dateFrom === days.dateFrom && dateTo === days.dateTo) void refreshPeriod();
    },
  };
}

export type ReportRange = ReturnType<typeof useReportRange>;
