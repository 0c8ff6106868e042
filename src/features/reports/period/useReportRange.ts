import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { rKeys } from '@/core/cache/queryKeys';
import { serviceNow } from '@/core/dates/serviceClock';
import { useDayStartHour } from '@/domain/branches/useDayStartHour';
import type { ReportRangeParams } from '@/domain/reports/periodReport';
import { type DayRange, type ReportRangePreset, rangeForPreset } from './reportRange';

type Choice = {
  preset: ReportRangePreset;
  compare: boolean;
  custom: DayRange | null;
  /** With each choice the days count anew: "Hoy" means today also after a long night. */
  madeAt: number;
};

/** The period that one screen reports on. */
export function useReportRange(initial: ReportRangePreset = 'month') {
  const client = useQueryClient();
  const startHour = useDayStartHour();
  const [{ preset, compare, custom, madeAt }, setChoice] = useState<Choice>(() => ({
    preset: initial,
    compare: false,
    custom: null,
    madeAt: serviceNow(),
  }));
  const change = (choice: Partial<Choice>) =>
    setChoice((current) => ({ ...current, ...choice, madeAt: serviceNow() }));
  const refreshPeriod = () =>
    client.invalidateQueries({ queryKey: rKeys.all }, { cancelRefetch: false });
  const days = (preset === 'custom' && custom) || rangeForPreset(preset, madeAt, startHour);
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
