/*
 * Finds where money gets lost: thin margins, costs not entered, cash differences, refunds,
 * discounts and low stock. Each rule takes its one report from the input and returns null when
 * that is missing or gives no cause; otherwise it returns finished texts with a target. The rules
 * share no state, and only `priority` ranks them against each other.
 */
import { counted } from '@/core/text/counted';
import { formatDeltaPct } from '@/ui/stat/formatDeltaPct';
import { highest } from '../rows/highest';
import { percentText } from '../rows/reportTexts';
import { type InsightRule, THRESHOLDS } from './insight';
import { firstNames, num } from './insightTexts';

const MOST_PRODUCTS = 3;

/**
 * At most three products are named, those with the most revenue, so the title says 3 even when
 * more have a low margin.
 */
export const lowMargin: InsightRule = ({ margin }) => {
  // The filter makes a new array, so the sort that follows doesn't reorder the rows of the report
  // itself.
  const rows = (margin?.rows ?? [])
    .filter(({ marginPct, revenue }) => {
      // An unknown margin must stay null here: `Number(null)` is 0 and would pass for a low one.
      const percent = num(marginPct);
      return percent !== null && percent < THRESHOLDS.lowMarginPct && Number(revenue) > 0;
    })
    .sort((a, b) => Number(b.revenue) - Number(a.revenue))
    .slice(0, MOST_PRODUCTS);
  if (rows.length === 0) return null;
  const products = rows.length === 1 ? 'Un producto vende' : `${rows.length} productos venden`;
  const names = rows.map(({ name, marginPct }) => `${name} (${percentText(marginPct)})`).join(', ');
  return {
    id: 'low-margin',
    tone: 'bad',
    priority: 90,
    title: `${products} pero casi no dejan`,
    body: `${names}. Por debajo del ${THRESHOLDS.lowMarginPct}% conviene subir el precio o revisar la receta.`,
    to: '/reports/margin',
    actionLabel: 'Ver margen',
  };
};

/**
 * There is no threshold: one sold line without a cost is enough.
 */
export const missingCost: InsightRule = ({ margin }) => {
  const count = margin?.coverage.linesMissingCost ?? 0;
  if (count <= 0) return null;
  const lines = counted(count, 'línea vendida no tiene', 'líneas vendidas no tienen');
  return {
    id: 'missing-cost',
    tone: 'warn',
    priority: 60,
    title: 'Tu margen está incompleto',
    body: `${lines} costo cargado, así que el margen real es otro. Cargá el costo de esos productos.`,
    to: '/reports/margin',
    actionLabel: 'Ver margen',
  };
};

export const cashVariance: InsightRule = ({ cash, money }) => {
  const flagged = (cash?.rows ?? []).filter((row) => row.flagged);
  // Compared without the sign, as missing and surplus cash weigh the same: -6000 beats 4000. The
  // text then shows the difference with its sign.
  const worst = highest(flagged, ({ difference }) => Math.abs(Number(difference)));
  if (!worst) return null;
  const cashiers = flagged.length === 1 ? 'cajero descuadró' : 'cajeros descuadraron';
  return {
    id: 'cash-variance',
    tone: 'bad',
    priority: 95,
    title: `${flagged.length} ${cashiers} la caja`,
    body: `El mayor es ${worst.userName}, con ${money(Number(worst.difference))} de diferencia. Revisá los cierres antes de que se vuelva costumbre.`,
    to: '/reports/cash-variance',
    actionLabel: 'Ver arqueo',
  };
};

/**
 * Speaks from 5 per cent on. The reason named is the one with the highest amount, not the most
 * frequent; an empty or missing reason reads "sin motivo", and with no reasons listed the body
 * gives general advice.
 */
export const refundRate: InsightRule = ({ refunds, money }) => {
  const rate = num(refunds?.refundRatePct);
  if (!refunds || rate === null || rate < THRESHOLDS.refundRatePct) return null;
  const dearest = highest(refunds.refundsByReason, ({ amount }) => Number(amount));
  return {
    id: 'refund-rate',
    tone: 'bad',
    priority: 85,
    title: `Devolviste el ${formatDeltaPct(rate)} de lo que vendiste`,
    body: dearest
      ? `El motivo que más plata se llevó es "${dearest.reason || 'sin motivo'}" (${money(Number(dearest.amount))}). Atacá esa causa primero.`
      : 'Revisá los motivos de devolución para encontrar la causa.',
    to: '/reports/refunds-discounts',
    actionLabel: 'Ver devoluciones',
  };
};

/**
 * Reads the same report as `refundRate` but with a limit of its own, so one report can yield both
 * pieces.
 */
export const discountRate: InsightRule = ({ refunds }) => {
  const rate = num(refunds?.discountRatePct);
  if (rate === null || rate < THRESHOLDS.discountRatePct) return null;
  return {
    id: 'discount-rate',
    tone: 'warn',
    priority: 75,
    title: `Los descuentos se llevaron el ${formatDeltaPct(rate)} de las ventas`,
    body: 'Mirá quién los autoriza y con qué motivo: a este ritmo el descuento dejó de ser excepción.',
    to: '/reports/refunds-discounts',
    actionLabel: 'Ver descuentos',
  };
};

export const lowStock: InsightRule = ({ inventory }) => {
  // The number comes from the service's count, not from the length of the list: 1204 with two
  // names gives "Harina, Azúcar y otros".
  const count = inventory?.lowStockCount ?? 0;
  if (count <= 0) return null;
  const names = inventory?.lowStock.map(({ name }) => name) ?? [];
  return {
    id: 'low-stock',
    tone: 'warn',
    priority: 80,
    title: `${counted(count, 'insumo está', 'insumos están')} bajo el mínimo`,
    // The service may count more than it names.
    body: `${names.length > 0 ? `${firstNames(names, count)}. ` : ''}Reponé antes de tener que sacar platos de la carta.`,
    to: '/inventory',
    actionLabel: 'Ir a inventario',
  };
};
