import { useState } from 'react';
import type { ReportRangeParams } from '@/domain/reports/reportQueries';
import { type DayRange, type ReportRangePreset, rangeForPreset } from './reportRange';

type Choice = { preset: ReportRangePreset; compare: boolean; custom: DayRange | null };

/** The days are read off the calendar with each choice: "Hoy" means today also after a long night. */
const chosen = (choice: Choice) => {
  const { preset, compare, custom } = choice;
  const days = (preset === 'custom' && custom) || rangeForPreset(preset, new Date());
  const params: ReportRangeParams = { ...days, ...(compare && { compare }) };
  return { ...choice, params };
};

/** The period that one screen reports on. */
export function useReportRange(initial: ReportRangePreset = 'month') {
  const [range, setRange] = useState(() =>
    chosen({ preset: initial, compare: false, custom: null }),
  );
  const change = (choice: Partial<Choice>) =>
    setRange((current) => chosen({ ...current, ...choice }));
  return {
    ...range,
    setPreset: (preset: ReportRangePreset) => change({ preset }),
    setCompare: (compare: boolean) => change({ compare }),
    /** Stays remembered while another period is shown. */
    setCustomRange: (dateFrom: string, dateTo: string) =>
      change({ preset: 'custom', custom: { dateFrom, dateTo } }),
  };
}

export type ReportRange = ReturnType<typeof useReportRange>;
