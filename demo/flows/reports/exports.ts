/*
 * Turns reports into tables and tables into files. TABLES holds one function per report path,
 * which takes what was asked and answers rows of cells, and fileOf writes such a table as CSV or
 * as a spreadsheet. All entries but the sales trend are built by listed, which runs the report,
 * picks its rows and keeps the fields that have a title.
 */
import type { ReportFilePath } from '@/core/navigation/reports';
import type { RefundsDiscountsReport } from '@/domain/reports/useRefundsDiscounts';
import { Refusal } from '../../engine/refusal';
import type { InventoryItem } from '../../records/stock';
import { isLow, stockOf } from '../inventoryItems';
import type { Asked } from './asked';
import { cashierPerformance, cashVariance } from './cashReports';
import { stockValue } from './inventoryReport';
import { margin } from './marginReport';
import { crossCashierSettlements, paymentsSummary } from './paymentReports';
import { productPerformance } from './productPerformance';
import { refundsDiscounts } from './refundReport';
import { salesFile } from './salesFile';
import { csvOf, type Table, xlsxOf } from './spreadsheet';

/** One list of a report, with a title for each field that goes into the file. */
const listed =
  <Report, Row>(
    answer: (asked: Asked) => Report,
    rowsIn: (report: Report) => readonly Row[],
    titles: Partial<Record<keyof Row, string>>,
  ) =>
  (asked: Asked): Table => {
    // The order of the titles is the order of the columns, for the heading and the cells alike. A
    // field without a title stays out of the file.
    const fields = Object.keys(titles) as (keyof Row)[];
    // cellOf is declared further down, which works because this runs only when a report is asked
    // for, after the module has loaded.
    const rows = rowsIn(answer(asked)).map((row) => fields.map((field) => cellOf(row[field])));
    return [Object.values<string>(titles as Record<string, string>), ...rows];
  };

/**
 * Values each item as a list of one, so the rows follow the same rule as the total of the
 * inventory report: an item with stock below zero is worth 0.00.
 */
const itemsIn = (items: readonly InventoryItem[]) =>
  items.map((item) => ({ ...item, value: stockValue([item]).toFixed(2), isLow: isLow(item) }));

type ReasonRow = RefundsDiscountsReport['refundsByReason'][number];

/**
 * Refunds and discounts share one table, and kind tells their rows apart.
 */
const reasonRow = (kind: string, { reason, ...row }: ReasonRow) => ({
  ...row,
  kind,
  reason: reason ?? 'Sin motivo',
});

/** Amounts travel as texts, and a spreadsheet shall add them up. */
const cellOf = (value: unknown) => {
  // Only a yes is written, so that flagged rows stand out in a column of empty cells.
  if (typeof value === 'boolean') return value ? 'Sí' : '';
  // Null and undefined become an empty cell, not a zero.
  const text = String(value ?? '');
  // The whole text has to be a plain number: "1500.00" becomes 1500 and "-20.5" becomes -20.5,
  // while "10 kg" stays text.
  return /^-?\d+(\.\d+)?$/.test(text) ? Number(text) : text;
};

type Tables<Path extends string> = Readonly<Record<Path, (asked: Asked) => Table>>;

/**
 * The check at the end makes the compiler demand a table for each ReportFilePath, while the
 * declared type allows any string as a key, so whoever looks one up has to handle a path without a
 * table. The product table replaces the query that was asked, so that the file has all products
 * instead of the few that a screen shows, and it gives those never sold zeros to fill the same
 * columns.
 */
export const TABLES: Tables<string> = {
  'sales-trend': salesFile,
  'product-performance': listed(
    (asked) => productPerformance({ ...asked, query: { direction: 'both', limit: 'Infinity' } }),
    ({ top, neverSold }) => [
      ...top,
      ...neverSold.map((product) => ({ ...product, quantity: '0', revenue: '0', mixPct: '0' })),
    ],
    {
      productName: 'Producto',
      quantity: 'Cantidad',
      revenue: 'Ingresos',
      mixPct: '% de los ingresos',
    },
  ),
  'payments-summary': listed(paymentsSummary, ({ methods }) => methods, {
    paymentMethod: 'Método',
    transactionCount: 'Transacciones',
    totalAmount: 'Total',
    totalTips: 'Propinas',
  }),
  margin: listed(margin, ({ rows }) => rows, {
    name: 'Ítem',
    revenue: 'Ingresos',
    cogs: 'Costo',
    margin: 'Margen',
    marginPct: 'Margen %',
    revenueMissingCost: 'Ingresos sin costo conocido',
  }),
  'cash-variance': listed(cashVariance, ({ rows }) => rows, {
    userName: 'Cajero',
    sessionCount: 'Sesiones',
    expectedCash: 'Esperado',
    countedCash: 'Contado',
    difference: 'Diferencia',
  }),
  'cashier-performance': listed(cashierPerformance, ({ rows }) => rows, {
    userName: 'Cajero',
    orderCount: 'Órdenes',
    salesTotal: 'Ventas',
    avgTicket: 'Ticket promedio',
    refundTotal: 'Devoluciones',
    flagged: 'Alerta',
  }),
  'cross-cashier-settlements': listed(crossCashierSettlements, ({ rows }) => rows, {
    orderNumber: 'Orden',
    amount: 'Monto',
    takenCashierName: 'Tomada por',
    chargedCashierName: 'Cobrada por',
  }),
  'refunds-discounts': listed(
    refundsDiscounts,
    ({ refundsByReason, discountsByReason, authorizedBy }) => [
      ...refundsByReason.map((row) => reasonRow('Devolución', row)),
      ...discountsByReason.map((row) => reasonRow('Descuento', row)),
      ...authorizedBy.map(({ approverName, count }) => ({
        kind: 'Autorizó devoluciones',
        reason: approverName ?? 'Sistema',
        count,
        amount: '',
      })),
    ],
    { kind: 'Tipo', reason: 'Motivo', count: 'Cantidad', amount: 'Monto' },
  ),
  inventory: listed(({ state, branch }) => stockOf(state, branch.tenantId), itemsIn, {
    name: 'Ítem',
    quantityOnHand: 'Stock',
    unit: 'Unidad',
    unitCost: 'Costo unitario',
    value: 'Valor',
    reorderPoint: 'Mínimo',
    isLow: 'Bajo mínimo',
  }),
} satisfies Tables<ReportFilePath>;

export function fileOf(table: Table, format = ''): Response {
  if (format === 'csv') {
    return new Response(csvOf(table), { headers: { 'Content-Type': 'text/csv; charset=utf-8' } });
  }
  // Anything but the two known formats is refused before a file is made.
  if (format !== 'xlsx') throw new Refusal(400, null, 'El formato no es válido.');
  const type = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';
  return new Response(xlsxOf(table), { headers: { 'Content-Type': type } });
}
