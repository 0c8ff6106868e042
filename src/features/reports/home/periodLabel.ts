import type { OverviewReport } from '@/domain/reports/types';

/** Read off the text: as an instant, "2025-03-01" would be the last of February in Chile. */
const dayAndMonth = (date = '') => {
  const [, month, day] = /^\d{4}-(\d{2})-(\d{2})/.exec(date) ?? [];
  return month && day ? `${Number(day)}/${Number(month)}` : null;
};

/** "1/3 – 15/3": the days that an answer covers. */
export function periodLabel(report: Partial<OverviewReport> | undefined): string {
  const from = dayAndMonth(report?.dateFrom);
  const to = dayAndMonth(report?.dateTo);
  return from && to ? `${from} – ${to}` : 'Resumen del negocio';
}
