import { Refusal } from '../../engine/refusal';
import type { Asked } from './asked';
import { cashierPerformance, cashVariance } from './cashReports';
import { inventory } from './inventoryReport';
import { margin } from './marginReport';
import { crossCashierSettlements, paymentsSummary } from './paymentReports';
import { productPerformance } from './productPerformance';
import { refundsDiscounts } from './refundReport';
import { salesTrend } from './salesReports';
import { csvOf, type Table, xlsxOf } from './spreadsheet';

/** One list of a report, with a title for each field that goes into the file. */
const listed =
  <Report, Row>(
    answer: (asked: Asked) => Report,
    rowsIn: (report: Report) => readonly Row[],
    titles: Partial<Record<keyof Row, string>>,
  ) =>
  (asked: Asked): Table => {
    const fields = Object.keys(titles) as (keyof Row)[];
    const rows = rowsIn(answer(asked)).map((row) => fields.map((field) => cellOf(row[field])));
    return [Object.values<string>(titles as Record<string, string>), ...rows];
  };

/** Amounts travel as texts, and a spreadsheet shall add them up. */
const cellOf = (value: unknown) => {
  const text = String(value ?? '');
  return /^-?\d+(\.\d+)?$/.test(text) ? Number(text) : text;
};

export const TABLES: Readonly<Record<string, (asked: Asked) => Table>> = {
  'sales-trend': listed(salesTrend, ({ points }) => points, { period: 'Período', total: 'Ventas' }),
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
  }),
  'cross-cashier-settlements': listed(crossCashierSettlements, ({ rows }) => rows, {
    orderNumber: 'Orden',
    amount: 'Monto',
    takenCashierName: 'Tomada por',
    chargedCashierName: 'Cobrada por',
  }),
  'refunds-discounts': listed(
    refundsDiscounts,
    ({ refundsByReason, discountsByReason }) => [
      ...refundsByReason.map((row) => ({ ...row, kind: 'Devolución' })),
      ...discountsByReason.map((row) => ({ ...row, kind: 'Descuento' })),
    ],
    { kind: 'Tipo', reason: 'Motivo', count: 'Cantidad', amount: 'Monto' },
  ),
  inventory: listed(inventory, ({ lowStock }) => lowStock, {
    name: 'Ítem bajo mínimo',
    quantityOnHand: 'Stock',
    reorderPoint: 'Mínimo',
  }),
};

export function fileOf(table: Table, format = ''): Response {
  if (format === 'csv') {
    return new Response(csvOf(table), { headers: { 'Content-Type': 'text/csv; charset=utf-8' } });
  }
  if (format !== 'xlsx') throw new Refusal(400, null, 'El formato no es válido.');
  const type = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';
  return new Response(xlsxOf(table), { headers: { 'Content-Type': type } });
}
