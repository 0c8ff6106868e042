/*
 * Reads the sales for movements and chances: the change against the period before, orders against
 * ticket, the best and the weakest hour, the leading product, idle products and reliance on one
 * channel. Figures may arrive as text, so the rules convert them before they compare. A rule
 * returns null when its figures are missing or its limit isn't reached. The two rules on hours
 * both start from `busySlots`; the others work alone.
 */
import { formatQuantity } from '@/core/text/quantity';
import { formatDeltaPct } from '@/ui/stat/formatDeltaPct';
import { highest } from '../rows/highest';
import { type InsightInput, type InsightRule, THRESHOLDS } from './insight';
import { firstNames, num, slotText } from './insightTexts';

/** A change of fewer per cent is none. */
const NOTICEABLE_PCT = 5;
/** With fewer hours of business than these, the weakest one says nothing. */
const ENOUGH_SLOTS = 8;

/**
 * Both limits are included: -10 and 10 speak, -9.99 says nothing. A change that is null has
 * nothing to be compared with and is not treated as 0.
 */
export const salesMovement: InsightRule = ({ overview, periodLabel }) => {
  const sales = overview?.kpis.find(({ key }) => key === 'sales');
  const change = num(sales?.deltaPct);
  if (!sales || change === null) return null;
  const link = { to: '/reports/sales', actionLabel: 'Ver tendencia' } as const;
  // `formatDeltaPct` drops the sign here (-12.34 reads "12,3%"), so the verb has to tell the
  // direction. `sales.value` goes into the sentence as it comes, without `money`.
  if (change <= THRESHOLDS.salesDropPct) {
    return {
      id: 'sales-down',
      tone: 'bad',
      priority: 100,
      title: `Las ventas bajaron ${formatDeltaPct(change)}`,
      body: `Vendiste ${sales.value} ${periodLabel}, por debajo del período anterior. Mirá la tendencia para ver qué día se cortó.`,
      ...link,
    };
  }
  if (change >= THRESHOLDS.salesRisePct) {
    return {
      id: 'sales-up',
      tone: 'good',
      priority: 20,
      title: `Las ventas subieron ${formatDeltaPct(change)}`,
      body: `${sales.value} ${periodLabel}. Fijate qué canal o categoría empujó para repetirlo.`,
      ...link,
    };
  }
  return null;
};

/**
 * Speaks when orders and ticket move in opposite directions, both by more than 5 per cent: 6 and
 * -6 do, 5 and -20 don't. The two cases exclude each other, so their order is free.
 */
export const ticketVsVolume: InsightRule = ({ sales }) => {
  const metrics = sales?.comparison?.metrics;
  const orders = num(metrics?.orderCount?.deltaPct);
  const ticket = num(metrics?.avgTicket?.deltaPct);
  // One change alone says nothing about how the two relate.
  if (orders === null || ticket === null) return null;
  if (orders > NOTICEABLE_PCT && ticket < -NOTICEABLE_PCT) {
    return {
      id: 'more-orders-smaller-ticket',
      tone: 'warn',
      priority: 70,
      title: 'Viene más gente, pero gasta menos',
      body: `Las órdenes subieron ${formatDeltaPct(orders)} y el ticket promedio bajó ${formatDeltaPct(ticket)}. Probá sumar acompañamientos o combos a los productos que más salen.`,
      to: '/reports/top-products',
      actionLabel: 'Ver productos',
    };
  }
  if (orders < -NOTICEABLE_PCT && ticket > NOTICEABLE_PCT) {
    return {
      id: 'fewer-orders-bigger-ticket',
      tone: 'warn',
      priority: 65,
      title: 'Menos clientes, pero gastan más',
      body: `Las órdenes bajaron ${formatDeltaPct(orders)} aunque el ticket subió ${formatDeltaPct(ticket)}. El riesgo es depender de pocos: revisá las horas flojas.`,
      to: '/reports/heatmap',
      actionLabel: 'Ver mapa de calor',
    };
  }
  return null;
};

/** The hours of the week in which something was sold. */
const busySlots = ({ heatmap }: InsightInput) =>
  (heatmap?.cells ?? [])
    .map((cell) => ({ ...cell, revenue: num(cell.revenue) ?? 0 }))
    .filter(({ revenue }) => revenue > 0);

/**
 * Needs no minimum of hours, unlike `deadSlot`: a single hour with sales is already the best one.
 */
export const peakSlot: InsightRule = (input) => {
  const best = highest(busySlots(input), ({ revenue }) => revenue);
  if (!best) return null;
  return {
    id: 'peak-slot',
    tone: 'info',
    priority: 25,
    title: `Tu mejor franja es el ${slotText(best)}`,
    body: `Ahí facturaste ${input.money(best.revenue)}. Asegurate de tener gente y stock en ese bloque antes de sumar promos en otro.`,
    to: '/reports/heatmap',
    actionLabel: 'Ver mapa de calor',
  };
};

export const deadSlot: InsightRule = (input) => {
  const slots = busySlots(input);
  // The highest of the negated revenues is the lowest revenue: among 1 to 8 that is the hour with
  // 1. Hours without sales are gone by now, or a closed hour would win.
  const weakest = highest(slots, ({ revenue }) => -revenue);
  if (!weakest || slots.length < ENOUGH_SLOTS) return null;
  return {
    id: 'dead-slot',
    tone: 'info',
    priority: 22,
    title: `El ${slotText(weakest)} es tu hora más floja`,
    body: `Sólo ${input.money(weakest.revenue)} en esa franja. Es el hueco ideal para una promo de hora feliz o para mandar a casa una hora antes.`,
    to: '/reports/heatmap',
    actionLabel: 'Ver mapa de calor',
  };
};

/**
 * Looks at the first entry of `top` only and so relies on the order in the report; a larger share
 * further down would go unnoticed.
 */
export const starProduct: InsightRule = ({ products }) => {
  const best = products?.top[0];
  const share = num(best?.mixPct);
  if (!best || share === null || share < THRESHOLDS.starProductMixPct) return null;
  return {
    id: 'star-product',
    tone: 'info',
    priority: 35,
    title: `${best.productName} explica el ${formatDeltaPct(share)} de tu ingreso`,
    body: 'Es tu producto ancla. Cuidá que nunca falte y revisá su margen: si baja, te baja el negocio entero.',
    to: '/reports/top-products',
    actionLabel: 'Ver productos',
  };
};

/**
 * The list is complete here, so its length serves as the count: three names stand alone, and from
 * the fourth on "y otros" follows.
 */
export const neverSold: InsightRule = ({ products, hasOtherBranches }) => {
  const names = products?.neverSold.map(({ productName }) => productName) ?? [];
  if (names.length < THRESHOLDS.neverSoldMin) return null;
  return {
    id: 'never-sold',
    tone: 'warn',
    priority: 55,
    title: `${formatQuantity(names.length)} productos no vendieron nada${hasOtherBranches ? ' en esta sucursal' : ''}`,
    body: `${firstNames(names, names.length)}. Sacalos de la carta, cambiales el precio o poneles una promo — hoy sólo ocupan lugar.`,
    to: '/reports/top-products',
    actionLabel: 'Ver productos',
  };
};

export const channelConcentration: InsightRule = ({ sales }) => {
  const channels = sales?.byChannel ?? [];
  const sum = channels.reduce((before, { total }) => before + Number(total), 0);
  const main = highest(channels, ({ total }) => Number(total));
  // A lone channel would trivially hold 100 per cent, so at least two are needed. `!(sum > 0)`
  // prevents a division by zero and also catches NaN, which a single unreadable total leaves in
  // the sum.
  if (!main || channels.length < 2 || !(sum > 0)) return null;
  // Totals of 85 and 15 give 85 / 100 * 100 = 85, which just speaks; 84 and 16 stay silent.
  const share = (Number(main.total) / sum) * 100;
  if (share < THRESHOLDS.channelConcentrationPct) return null;
  return {
    id: 'channel-concentration',
    tone: 'info',
    priority: 30,
    title: `El ${formatDeltaPct(share)} de tus ventas viene de un solo canal`,
    body: `Casi todo entra por ${main.channel}. Los otros canales están dormidos: un empujón ahí crece sin robarle al mostrador.`,
    to: '/reports/sales',
    actionLabel: 'Ver por canal',
  };
};
