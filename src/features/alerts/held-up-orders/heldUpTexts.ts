/*
 * Words what people read about held-up orders: names, advice, button titles and the notice. The
 * functions only turn a sale's fields into text and change nothing. heldUpNotice builds on the
 * others: one order is told in detail, several by count, names and sum.
 */
import { formatShortDateTime } from '@/core/dates/dates';
import { formatCLP, toDecimal } from '@/core/money/money';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import type { WayOut } from '@/domain/sales/offline-queue/decisions/waysOut';
import { plural } from '../saleTexts';

/** Whose it is. Not every record of a sale has names. */
export const guestsText = ({ table, customer }: Pick<OfflineSale, 'table' | 'customer'>) =>
  [table && `Mesa ${table}`, customer].filter(Boolean).join(' · ') || 'Pedido sin nombre';

export const takenText = ({ soldBy, createdAt }: OfflineSale) =>
  [soldBy && `Lo tomó ${soldBy.name}`, formatShortDateTime(createdAt)].filter(Boolean).join(' · ');

/** For whoever has its guests in front of them. */
export function adviceFor({ obstacle, paper }: Pick<OfflineSale, 'obstacle' | 'paper'>) {
  // Paper that covers only part of an order counts as none here.
  const isOnPaper = paper === 'all';
  switch (obstacle) {
    case 'dish':
      return isOnPaper
        ? 'La cocina tiene su comanda en papel. Si ya lo comieron, anotalo como otro producto para cobrarlo; si no, ofreceles otra cosa.'
        : 'Avisales y ofreceles otra cosa. Si ya lo comieron, anotalo como otro producto para cobrarlo.';
    case 'account':
      return `${isOnPaper ? 'La cocina tiene su comanda en papel' : 'No se mandó a la cocina'}. Si siguen ahí, dejalo en su mesa: se suma a la cuenta que haya. Si se fueron, cancelalo.`;
    case 'day':
      return 'Ya no sale solo. Si se sirvió, dejalo por cobrar; si no, cancelalo.';
    // Without advice the card leaves that line out.
    default:
      return undefined;
  }
}

export function wayOutTitle(way: WayOut, { table }: OfflineSale): string {
  // Typed by WayOut, so a new way out doesn't compile until it has a title.
  const titles: Record<WayOut, string> = {
    'another dish': 'Pedir otra cosa',
    'served as another': 'Ya lo comieron',
    'same table': table ? `Dejarlo en la mesa ${table}` : 'Dejarlo en su mesa',
    'another table': 'Otra mesa',
    'own bill': 'Cuenta aparte',
    served: 'Se sirvió: dejarlo por cobrar',
    approve: 'Autorizar',
    again: 'Reintentar',
  };
  return titles[way];
}

/** In one glance: what the kitchen didn't get, or else what the bill lacks. */
function whatIsMissing({ obstacle, paper, lines }: OfflineSale) {
  // Comes first: with everything on paper the kitchen lacks nothing, whatever the obstacle.
  if (paper === 'all') return 'falta un pedido en la cuenta';
  const [line, ...others] = lines;
  // A dish is named only if it is the order's single line. With two lines it would be unclear
  // which one is meant, so the general wording is used.
  const isNamed = obstacle === 'dish' && line?.name && others.length === 0;
  return isNamed ? `no salió ${line.name}` : 'no salió a la cocina';
}

/** What people read at once, and whenever somebody signs in. */
export function heldUpNotice(orders: readonly OfflineSale[]) {
  // No orders give null, so there is nothing to announce.
  const [order, ...others] = orders;
  if (!order) return null;
  if (others.length === 0) {
    return {
      title: `${guestsText(order)}: ${whatIsMissing(order)}`,
      description: `${order.error}. Son ${formatCLP(order.unpaid ?? 0)} sin cobrar.`,
    };
  }
  // Names go through a Set: two orders of "Mesa 2" and one of "Mesa T3" read "Mesa 2, Mesa T3",
  // while count and sum still cover all three.
  return {
    title: `${plural(orders.length, 'pedido')} sin cobrar no salieron`,
    description: `${[...new Set(orders.map(guestsText))].join(', ')}. Son ${formatCLP(unpaidSum(orders))}, y solo este equipo lo sabe.`,
  };
}

/**
 * Adds with decimals instead of floats; an order without an unpaid sum counts as 0, and an empty
 * list gives 0.
 */
export const unpaidSum = (orders: readonly OfflineSale[]) =>
  orders.reduce((sum, { unpaid = 0 }) => sum.plus(unpaid), toDecimal(0));
