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
  const daysOf = (choice: Pick<Choice, 'preset' | 'custom'>) =>
    (choice.preset === 'custom' && choice.custom) || rangeForPreset(choice.preset, dayOf(now));
  const days = daysOf({ preset, custom });
  const params: ReportRangeParams = { ...days, ...(compare && { compare }) };

  /**
   * Where nobody can pull the page down, people choose the same period to read it again. On the first of a month,
   * "Hoy" and "Mes" are the same days.
   */
  function choosePeriod(choice: Pick<Choice, 'preset' | 'custom'>) {
    change(choice);
    const next = daysOf(choice);
    if (next.dateFrom !== days.dateFrom || next.dateTo !== days.dateTo) return;
    void client.invalidateQueries({ queryKey: rKeys.all }, { cancelRefetch: false });
  }

  return {
    preset,
    compare,
    custom,
    params,
    setPreset: (next: ReportRangePreset) => choosePeriod({ preset: next, custom }),
    setCompare: (compare: boolean) => change({ compare }),
    /** Stays remembered while another period is shown. */
    setCustomRange: (dateFrom: string, dateTo: string) =>
      choosePeriod({ preset: 'custom', custom: { dateFrom, dateTo } }),
  };
}

export type ReportRange = ReturnType<typeof useReportRange>;
