import type { OverviewReport } from '@/domain/reports/useOverview';

/** Read off the text: as an instant, "2025-03-01" would be the last of February in Chile. */
const partsOf = (date = '') => {
  const [, year, month, day] = /^(\d{4})-(\d{2})-(\d{2})/.exec(date) ?? [];
  return year && month && day ? { year, day: `${Number(day)}/${Number(month)}` } : null;
};

/** "1/3 – 15/3": the days that an answer covers, with their years where these differ. */
export function periodLabel(report: Partial<OverviewReport> | undefined): string {
  const from = partsOf(report?.dateFrom);
  const to = partsOf(report?.dateTo);
  if (!from || !to) return 'Resumen del negocio';
  if (from.year === to.year) return `${from.day} – ${to.day}`;
  return `${from.day}/${from.year} – ${to.day}/${to.year}`;
}
