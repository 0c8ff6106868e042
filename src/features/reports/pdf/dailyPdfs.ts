/*
 * Turns the sales, product, payment, heatmap, branch and till reports into the plain data that
 * reportHtml draws. Each export maps one report to a title, a subtitle and sections of formatted
 * text, and changes nothing in the report. Most take their subtitle from the period; the till
 * report names its cashier and opening time instead. That one also warns when its figures may not
 * cover the day: 3 closed tills give a warning with the number, null gives one without it, and 1
 * gives none.
 */
import { LOCALE } from '@/core/config/constants';
import { formatDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';
import { channelLabel } from '@/domain/reports/channelLabel';
import type { PaymentsSummaryReport } from '@/domain/reports/usePaymentsSummary';
import type {
  ProductPerformanceReport,
  ProductSales,
} from '@/domain/reports/useProductPerformance';
import type { SalesByBranchReport } from '@/domain/reports/useSalesByBranch';
import type { SalesHeatmapReport } from '@/domain/reports/useSalesHeatmap';
import type { SalesTrendReport } from '@/domain/reports/useSalesTrend';
import type { ZReport } from '@/domain/reports/useZReport';
import { countOrNone, pesosOrNone } from '../rows/reportTexts';
import type { ReportExportData } from './reportHtml';
import { figures, periodOf, table } from './sections';

/**
 * Caps the table of busiest hours. Cells without tickets are filtered out first, so a quiet period
 * gives a shorter table, not one filled up with zeros. The filter also makes a new array, which
 * matters because sort works in place and would otherwise reorder the cells of the report.
 */
const MOST_HOURS = 15;
/** From Sunday on. */
const WEEKDAYS = ['Dom', 'Lun', 'Mar', 'Mié', 'Jue', 'Vie', 'Sáb'];

/**
 * The totals and the two breakdowns are separate fields of the report; nothing here adds up the
 * channels or categories to check them against the total.
 */
export const salesExport = (report: SalesTrendReport): ReportExportData => ({
  title: 'Tendencia de ventas',
  subtitle: periodOf(report),
  sections: [
    figures('Resumen', {
      Ventas: pesosOrNone(report.totals.total),
      Órdenes: countOrNone(report.totals.orderCount),
      'Ticket promedio': pesosOrNone(report.totals.avgTicket),
      Descuentos: pesosOrNone(report.totals.discountTotal),
    }),
    table('Por canal', report.byChannel, {
      Canal: ({ channel }) => channelLabel(channel),
      Total: ({ total }) => formatCLP(total),
    }),
    table('Por categoría', report.byCategory, {
      Categoría: ({ categoryName }) => categoryName,
      Total: ({ total }) => formatCLP(total),
    }),
  ],
});

/**
 * Keeps the columns of the best and the worst sellers alike. Rows stay in the order of the report,
 * and a product that is in both lists is printed in both.
 */
const productTable = (heading: string, products: readonly ProductSales[]) =>
  table(heading, products, {
    Producto: ({ productName }) => productName,
    'Cant.': ({ quantity }) => formatQuantity(quantity),
    Ingresos: ({ revenue }) => formatCLP(revenue),
  });

export const productExport = (report: ProductPerformanceReport): ReportExportData => ({
  title: 'Top & Bottom productos',
  subtitle: periodOf(report),
  sections: [productTable('Top', report.top), productTable('Bottom', report.bottom)],
});

/**
 * The tips appear twice on purpose of the layout: by method in the first table, by person in the
 * second. They have a column of their own and are not added to the total of the method.
 */
export const paymentsExport = (report: PaymentsSummaryReport): ReportExportData => ({
  title: 'Pagos y propinas',
  subtitle: periodOf(report),
  sections: [
    table('Por método', report.methods, {
      Método: ({ paymentMethod }) => paymentMethod,
      'Transac.': ({ transactionCount }) => countOrNone(transactionCount),
      Total: ({ totalAmount }) => formatCLP(totalAmount),
      Propinas: ({ totalTips }) => formatCLP(totalTips),
    }),
    table('Propinas por persona', report.tipsByStaff, {
      Persona: ({ staffName }) => staffName,
      Monto: ({ amount }) => formatCLP(amount),
    }),
  ],
});

/** The hours that brought in most. */
const busiestHours = ({ cells }: SalesHeatmapReport) =>
  cells
    .filter(({ count }) => count > 0)
    .sort((a, b) => Number(b.revenue) - Number(a.revenue))
    .slice(0, MOST_HOURS);

/**
 * The two peaks come from the report and may belong to different hours: the hour with most tickets
 * need not be the one that earned most. The table is ranked by revenue.
 */
export const heatmapExport = (report: SalesHeatmapReport): ReportExportData => ({
  title: 'Mapa de calor de ventas',
  subtitle: periodOf(report),
  sections: [
    figures('Picos', {
      'Pico de tickets': countOrNone(report.peakCount),
      'Pico de ingresos': pesosOrNone(report.peakRevenue),
    }),
    table('Franjas más activas', busiestHours(report), {
      // `dow` is an index into WEEKDAYS, from 0 for Sunday to 6 for Saturday. A number outside
      // that range is printed as it is, so the row is not lost.
      Día: ({ dow }) => WEEKDAYS[dow] ?? String(dow),
      // Pads to two digits, so 9 becomes "09:00" and lines up with "13:00".
      Hora: ({ hour }) => `${String(hour).padStart(2, '0')}:00`,
      Tickets: ({ count }) => countOrNone(count),
      Ingresos: ({ revenue }) => formatCLP(revenue),
    }),
  ],
});

export const salesByBranchExport = (report: SalesByBranchReport): ReportExportData => ({
  title: 'Comparativa de sucursales',
  subtitle: periodOf(report),
  sections: [
    table('Por sucursal', report.rows, {
      Sucursal: ({ locationName }) => locationName,
      Órdenes: ({ orderCount }) => countOrNone(orderCount),
      Ventas: ({ salesTotal }) => formatCLP(salesTotal),
      // The average is that of the report, not sales divided by orders, so a branch without orders
      // causes no division by zero here.
      Ticket: ({ avgTicket }) => formatCLP(avgTicket),
    }),
  ],
});

/**
 * `timeZone` is that of the business: the service tells in UTC when the till was opened. `closedTills` of the
 * branch had closed that day, and the report tells of one. Null where nobody knows how many.
 */
export const zReportExport = (
  report: ZReport,
  timeZone: string,
  closedTills: number | null,
): ReportExportData => ({
  title: 'Cierre Z',
  warning:
    closedTills === null || closedTills > 1
      ? {
          title: closedTills
            ? `Es una de las ${closedTills} cajas que cerraron ese día`
            : 'Puede que ese día hayan cerrado otras cajas',
          description: 'Las cifras son solo de esta caja, no de todo el día.',
        }
      : null,
  subtitle: `${report.cashierName} · ${formatDateTime(report.openedAt, LOCALE, timeZone)}`,
  sections: [
    figures('Resumen', {
      Ventas: pesosOrNone(report.totalSales),
      'Fondo inicial': pesosOrNone(report.openingFloat),
      Ingresos: pesosOrNone(report.totalCashIn),
      Egresos: pesosOrNone(report.totalCashOut),
      Esperado: pesosOrNone(report.expectedCash),
      Contado: pesosOrNone(report.countedCash),
      Diferencia: pesosOrNone(report.difference),
      Órdenes: countOrNone(report.orderCount),
    }),
    table('Pagos', report.paymentBreakdown, {
      Método: ({ paymentMethod }) => paymentMethod,
      'Transac.': ({ transactionCount }) => countOrNone(transactionCount),
      Monto: ({ amount }) => formatCLP(amount),
      // Tips stand beside the amount and are not added to it.
      Propinas: ({ tips }) => formatCLP(tips),
    }),
  ],
});
