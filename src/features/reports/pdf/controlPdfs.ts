/*
 * Turns the control reports (margin, cash variance, payments across tills, cashiers, refunds and
 * inventory) into the plain data that reportHtml draws. Each export is a pure function from a
 * report to a title, a period and sections; `figures` takes finished texts under their labels,
 * `table` takes rows with one function per column. Values are formatted here, so the document
 * receives nothing but text. The margin export leans on the same missing-cost rules as the screen.
 */
import { formatCLP } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';
import { withDecimalComma } from '@/core/text/withDecimalComma';
import type { CashierPerformanceReport } from '@/domain/reports/useCashierPerformance';
import type { CashVarianceReport } from '@/domain/reports/useCashVariance';
import type { CrossCashierSettlementsReport } from '@/domain/reports/useCrossCashierSettlements';
import type { InventoryReport } from '@/domain/reports/useInventoryReport';
import type { MarginReport } from '@/domain/reports/useMarginReport';
import type { RefundsDiscountsReport } from '@/domain/reports/useRefundsDiscounts';
import { hasUnknownCost, lacksCosts, missingCosts } from '../margin/missingCosts';
import { countOrNone, NONE, pesosOrNone, reasonText } from '../rows/reportTexts';
import type { ReportExportData } from './reportHtml';
import { figures, periodOf, table } from './sections';

/**
 * The warning does two jobs: it goes into the document, and it decides whether a total cost of 0
 * can be believed. With a warning and cogs of 0, cost, margin and percentage all show NONE; with a
 * warning and cogs of 8000 they keep their figures, and the warning tells that they are partial.
 * Without a warning a cost of 0 is shown as it is.
 */
export function marginExport(report: MarginReport): ReportExportData {
  const warning = missingCosts(report);
  const { totals } = report;
  // Where costs are missing, nothing was cheap enough to cost 0.
  const ifCosted = (text: string) => (warning && Number(totals.cogs) === 0 ? NONE : text);
  return {
    title: 'Rentabilidad / Margen',
    subtitle: periodOf(report),
    warning,
    sections: [
      figures('Totales', {
        Ingresos: pesosOrNone(totals.revenue),
        'Costo (COGS)': ifCosted(pesosOrNone(totals.cogs)),
        Margen: ifCosted(pesosOrNone(totals.margin)),
        'Margen %': ifCosted(withDecimalComma(totals.marginPct ?? NONE)),
      }),
      table('Detalle', report.rows, {
        // Only a row with some known revenue gets the note. With revenue 20000 and
        // revenueMissingCost 5000 the name says that 5000 more were sold without a cost; with
        // revenue 0 that amount moves to the column Ingresos instead.
        Ítem: (row) =>
          lacksCosts(row) && !hasUnknownCost(row)
            ? `${row.name} (más ${formatCLP(row.revenueMissingCost)} sin costo cargado)`
            : row.name,
        // A row of unknown cost has a revenue of 0 by definition, so showing that field would hide
        // that it sold anything.
        Ingresos: (row) => formatCLP(hasUnknownCost(row) ? row.revenueMissingCost : row.revenue),
        // The cost and the margin give way to NONE together, since a margin without a cost would
        // mean nothing.
        Costo: (row) => (hasUnknownCost(row) ? NONE : formatCLP(row.cogs)),
        Margen: (row) => (hasUnknownCost(row) ? NONE : formatCLP(row.margin)),
      }),
    ],
  };
}

/**
 * The difference is taken from the report, not worked out from the expected and the counted cash,
 * so the three columns agree only as far as the report does.
 */
export const cashVarianceExport = (report: CashVarianceReport): ReportExportData => ({
  title: 'Caja / Arqueo por cajero',
  subtitle: periodOf(report),
  sections: [
    table('Por cajero', report.rows, {
      Cajero: ({ userName }) => userName,
      Sesiones: ({ sessionCount }) => countOrNone(sessionCount),
      Esperado: ({ expectedCash }) => formatCLP(expectedCash),
      Contado: ({ countedCash }) => formatCLP(countedCash),
      Diferencia: ({ difference }) => formatCLP(difference),
    }),
  ],
});

export const crossCashierExport = (report: CrossCashierSettlementsReport): ReportExportData => ({
  title: 'Cobros entre cajas',
  subtitle: periodOf(report),
  sections: [
    table(`Cobros (${countOrNone(report.count)})`, report.rows, {
      // An order without a number is told by the first six characters of its id, and has no "#",
      // so the two can be told apart: "#42" against "a1b2c3".
      Orden: ({ orderNumber, orderId }) => (orderNumber ? `#${orderNumber}` : orderId.slice(0, 6)),
      Monto: ({ amount }) => formatCLP(amount),
      'Tomada por': ({ takenCashierName }) => takenCashierName,
      'Cobrada por': ({ chargedCashierName }) => chargedCashierName,
    }),
  ],
});

export const cashierExport = (report: CashierPerformanceReport): ReportExportData => ({
  title: 'Rendimiento por cajero',
  subtitle: periodOf(report),
  sections: [
    table('Por cajero', report.rows, {
      Cajero: ({ userName }) => userName,
      Órdenes: ({ orderCount }) => countOrNone(orderCount),
      Ventas: ({ salesTotal }) => formatCLP(salesTotal),
      Ticket: ({ avgTicket }) => formatCLP(avgTicket),
      Devoluciones: ({ refundTotal }) => formatCLP(refundTotal),
    }),
  ],
});

/**
 * Refunds and discounts share this table, so their reasons must have the same shape. The type is
 * taken from refundsByReason, and the compiler checks discountsByReason against it.
 */
const reasonTable = (heading: string, reasons: RefundsDiscountsReport['refundsByReason']) =>
  table(heading, reasons, {
    Motivo: ({ reason }) => reasonText(reason),
    'Cant.': ({ count }) => countOrNone(count),
    Monto: ({ amount }) => formatCLP(amount),
  });

export const refundsExport = (report: RefundsDiscountsReport): ReportExportData => ({
  title: 'Devoluciones y descuentos',
  subtitle: periodOf(report),
  sections: [
    figures('Resumen', {
      'Ventas brutas': pesosOrNone(report.grossSales),
      Devoluciones: `${pesosOrNone(report.refundTotal)} (${countOrNone(report.refundCount)})`,
      Descuentos: pesosOrNone(report.discountTotal),
    }),
    reasonTable('Devoluciones por motivo', report.refundsByReason),
    reasonTable('Descuentos por motivo', report.discountsByReason),
  ],
});

/**
 * Items without a cost are not mentioned in the document, though the screen has a tile for them.
 * The count of low stock comes from its own field, not from the length of the table below it.
 */
export const inventoryExport = (report: InventoryReport): ReportExportData => ({
  title: 'Inventario',
  subtitle: periodOf(report),
  sections: [
    figures('Valuación', {
      'Valor total': pesosOrNone(report.valuation.totalValue),
      'Ítems valuados': countOrNone(report.valuation.itemsValued),
      'Bajo mínimo': countOrNone(report.lowStockCount),
    }),
    table('Bajo mínimo', report.lowStock, {
      Ítem: ({ name }) => name,
      Stock: ({ quantityOnHand }) => formatQuantity(quantityOnHand),
      // Without a reorder point the cell still needs a text, so it shows NONE, where the row on
      // the screen drops its subtitle.
      Mínimo: ({ reorderPoint }) => (reorderPoint ? formatQuantity(reorderPoint) : NONE),
    }),
  ],
});
