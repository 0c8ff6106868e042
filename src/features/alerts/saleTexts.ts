/*
 * Turns a sale from the offline queue into the Spanish text shown for it: its lines, its people,
 * its payments, and who may discard it or what to do next. The functions keep no state and work
 * from the sale and the few arguments beside it. Lists of optional parts are filtered before
 * joining, so a missing table or note leaves no stray separator. For a refused sale of another
 * branch, the hint to switch branches replaces the advice on its obstacle.
 */
import { formatShortDateTime } from '@/core/dates/dates';
import { formatCLP, toDecimal } from '@/core/money/money';
import { knownBranchName } from '@/domain/branches/branchNames';
import { wishesText } from '@/domain/orders/dishWishes';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import {
  discardingOf,
  mayDecide,
  type Reader,
} from '@/domain/sales/offline-queue/decisions/saleRights';
import type { Obstacle } from '@/domain/sales/offline-queue/storage/queuedSale';

/**
 * Only fits words that take a bare "s": 2 and "venta" give "2 ventas", 0 gives "0 ventas", 1
 * leaves the word alone.
 */
export const plural = (count: number, word: string) => `${count} ${word}${count === 1 ? '' : 's'}`;

/** Everything that somebody would need to enter the line again. */
export function lineText(
  { quantity, name, weight, options = [], parts, ...dish }: OfflineSale['lines'][number],
  nameNow: string | undefined,
): string {
  const wishes = wishesText(dish);
  const details = [weight, parts, ...options, wishes && `«${wishes}»`].filter(Boolean).join(', ');
  // The name kept with the sale wins over today's. Quantity 2, "Pizza" and the single option
  // "Grande" give "2 × Pizza (Grande)"; without details the brackets go too.
  return `${quantity} × ${name ?? nameNow ?? 'Producto'}${details && ` (${details})`}`;
}

/** Where, to whom, by whom and when. */
export const peopleText = ({ table, customer, soldBy, createdAt, unpaid }: OfflineSale) =>
  [
    table && `Mesa ${table}`,
    customer,
    soldBy && `${unpaid === undefined ? 'Vendió' : 'Lo tomó'} ${soldBy.name}`,
    formatShortDateTime(createdAt),
  ]
    .filter(Boolean)
    .join(' · ');

export const paymentsText = ({ payments }: OfflineSale) =>
  payments.map(({ name = 'Pago', amount }) => `${name} ${formatCLP(amount)}`).join(' + ');

/** Null for whoever may discard it. */
export function insteadOfDiscarding(sale: OfflineSale, reader: Reader): string | null {
  const discarding = discardingOf(sale);
  // Comes before the check of rights, so even somebody who may decide gets this answer.
  if (discarding === 'by nobody') return 'Se anula en Pedidos cuando suba';
  if (discarding === 'by whoever may void' || mayDecide(sale, reader)) return null;
  return `La descarta ${sale.owner?.name ?? 'quien maneja la caja'} o un encargado`;
}

/**
 * Stays a decimal for the caller to format; an empty list gives zero.
 */
export const sumOf = (sales: readonly OfflineSale[]) =>
  sales.reduce((sum, { total }) => sum.plus(total), toDecimal(0));

/** For whoever has to know what became of the money. */
const ADVICE: Partial<Record<Obstacle, string>> = {
  dish: 'Podés anotarla como otro producto: lo cobrado no cambia, y la nota dice qué se vendió.',
  'closed order':
    'Si el dinero quedó en el local, registrala en otra orden. Si lo devolviste, descartala.',
  'paid order':
    'Si pagó dos veces y se lo devolviste, o si pagó una sola, descartala. El efectivo que quedó en el cajón se anota como entrada de caja.',
};

/**
 * Undefined for an obstacle that has no entry in ADVICE.
 */
export const adviceFor = ({ obstacle, branchId, isRefused }: OfflineSale, isElsewhere: boolean) =>
  isRefused && isElsewhere ? whereToDecide(branchId) : obstacle && ADVICE[obstacle];

/** For whoever works in another branch than the one that sold: its tills and its menu are not those in sight. */
export const whereToDecide = (branchId = '') =>
  `Para resolverlo, elegí la sucursal ${knownBranchName(branchId) ?? 'donde se vendió'}.`;
