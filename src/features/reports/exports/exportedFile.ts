/*
 * Holds the parts of an export that need no network or device: the types of each format, the
 * file's name, the bare base64 and the words for a failure.
 */
import type { ReportRangeParams } from '@/domain/reports/periodReport';

/** How apps and devices know each format. */
export const FILE_TYPE = {
  csv: { mimeType: 'text/csv', typeIdentifier: 'public.comma-separated-values-text' },
  xlsx: {
    mimeType: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
    typeIdentifier: 'org.openxmlformats.spreadsheetml.sheet',
  },
} as const;

export type ExportFormat = keyof typeof FILE_TYPE;

/** "margen_2025-03-01_2025-03-31.xlsx" */
export function exportFileName(
  stem: string,
  { dateFrom, dateTo }: Partial<ReportRangeParams>,
  format: ExportFormat,
): string {
  // Missing and empty parts drop out, so no stray underscore is left: "productos" without days
  // stays "productos".
  const name = [stem, dateFrom, dateTo].filter(Boolean).join('_').toLowerCase();
  return `${name.replace(/[^a-z\d._-]+/g, '-')}.${format}`;
}

/**
 * Without a comma indexOf gives -1, and the slice from 0 returns the whole text.
 */
export const base64FromDataUrl = (url: string) => url.slice(url.indexOf(',') + 1);

/** What to say when the service answered with that status, or not at all. */
export function exportFailure(status: unknown): { title: string; description: string } {
  if (status === 404) {
    return { title: 'Ese reporte no está disponible', description: 'Probá con otro período.' };
  }
  // No status at all becomes NaN, which is not >= 500, and so gets the advice about the
  // connection.
  return Number(status) >= 500
    ? {
        title: 'El servidor no pudo armar el archivo',
        description: 'Reintentá en unos segundos.',
      }
    : {
        title: 'No se pudo exportar el reporte',
        description: 'Revisá tu conexión y reintentá.',
      };
}
