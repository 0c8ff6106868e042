import { useState } from 'react';
import { useDayStartHour } from '@/domain/branches/useDayStartHour';
import type { ReportRangeParams } from '@/domain/reports/reportQueries';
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
  const startHour = useDayStartHour();
  const [{ preset, compare, custom, madeAt }, setChoice] = useState<Choice>(() => ({
    preset: initial,
    compare: false,
    custom: null,
    madeAt: Date.now(),
  }));
  const change = (choice: Partial<Choice>) =>
    setChoice((current) => ({ ...current, ...choice, madeAt: Date.now() }));
  const days = (preset === 'custom' && custom) || rangeForPreset(preset, madeAt, startHour);
  const params: ReportRangeParams = { ...days, ...(compare && { compare }) };
  return {
    preset,
    compare,
    custom,
    params,
    setPreset: (preset: ReportRangePreset) => change({ preset }),
    setCompare: (compare: boolean) => change({ compare }),
    /** Stays remembered while another period is shown. */
    setCustomRange: (dateFrom: string, dateTo: string) =>
      change({ preset: 'custom', custom: { dateFrom, dateTo } }),
  };
}

export type ReportRange = ReturnType<typeof useReportRange>;
