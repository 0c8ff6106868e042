import type { ReportExportSection } from './reportHtml';

/** Days as the service names them. */
export const periodOf = ({ dateFrom, dateTo }: { dateFrom?: string; dateTo?: string }) =>
  [dateFrom, dateTo].filter(Boolean).join(' – ');

/** One column each: its title, and what it says of a row. */
type Columns<Row> = Readonly<Record<string, (row: Row) => string>>;

export const table = <Row>(
  heading: string,
  rows: readonly Row[],
  columns: Columns<Row>,
): ReportExportSection => ({
  heading,
  columns: Object.keys(columns),
  rows: rows.map((row) => Object.values(columns).map((textOf) => textOf(row))),
});

/** A value beside each name. */
export const figures = (
  heading: string,
  values: Readonly<Record<string, string>>,
): ReportExportSection => ({
  heading,
  columns: ['Métrica', 'Valor'],
  rows: Object.entries(values),
});
