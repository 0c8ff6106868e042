import { addDays, shortDay, shortDayAndYear } from '@/core/dates/calendarDate';
import type { ReportRangeParams } from '@/domain/reports/periodReport';
import type { StatDirection } from '@/ui/stat/StatTile';

export type ReportRangePreset = 'today' | 'week' | 'month' | 'custom';

/** Whole days "YYYY-MM-DD", both of them included. */
export type DayRange = Pick<ReportRangeParams, 'dateFrom' | 'dateTo'>;

/** `today` is the branch's business day. "custom" has no days of its own and stands for the month. */
export function rangeForPreset(preset: ReportRangePreset, today: string): DayRange {
  const firstDay = { today, week: addDays(today, -6) }[preset as string];
  return { dateFrom: firstDay ?? `${today.slice(0, 8)}01`, dateTo: today };
}

/** "1 mar – 15 mar", with the years where they differ. */
export function rangeShortLabel({ dateFrom, dateTo }: DayRange): string {
  const isOneYear = dateFrom.slice(0, 4) === dateTo.slice(0, 4);
  return [...new Set([dateFrom, dateTo])].map(isOneYear ? shortDay : shortDayAndYear).join(' – ');
}

/** Where a change leads; a missing or unreadable one leads nowhere. */
export function dirFromPct(change: string | number | null | undefined): StatDirection {
  const percent = Number(change ?? 0);
  if (percent > 0) return 'up';
  return percent < 0 ? 'down' : 'flat';
}

/** A change as a tile takes it. */
export const tileChange = (change?: { deltaPct?: string | number | null }) => ({
  deltaPct: change?.deltaPct ?? undefined,
  direction: dirFromPct(change?.deltaPct),
});

const PHRASES: Record<ReportRangePreset, string> = {
  today: 'hoy',
  week: 'en los últimos 7 días',
  month: 'este mes',
  custom: 'en el período elegido',
};

/** The period inside a sentence. */
export const presetPhrase = (preset: ReportRangePreset) => PHRASES[preset];
