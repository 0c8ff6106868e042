import { toDecimal } from '@/core/money/money';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { mayDecide, type Reader } from '@/domain/sales/offline-queue/decisions/saleRights';
import {
  type PriceChange,
  priceChangeText,
} from '@/domain/sales/offline-queue/why-it-waits/priceChange';

/** Sales that one choice settles. */
export type SaleGroup = readonly [OfflineSale, ...OfflineSale[]];

/** In the order of the list, each group where its first sale stands. */
export function groupSales(sales: readonly OfflineSale[], reader: Reader): SaleGroup[] {
  const groups = new Map<string, [OfflineSale, ...OfflineSale[]]>();
  for (const sale of sales) {
    const cause = causeOf(sale);
    const key = cause === null ? sale.key : JSON.stringify([cause, mayDecide(sale, reader)]);
    const group = groups.get(key);
    if (group) group.push(sale);
    else groups.set(key, [sale]);
  }
  return [...groups.values()];
}

/** The same for sales that wait for the same; null for one that stands by itself. */
function causeOf(sale: OfflineSale): unknown {
  const { error, obstacle, status, branchId } = sale;
  // Whether somebody has paid twice is another question at each table.
  if (!error || obstacle === 'paid order') return null;
  const line = sale.lines[refusedPlace(sale)];
  if (obstacle === 'dish' && !line) return null;
  // Each has its own sums.
  const text = obstacle === 'discount' ? reasonOf(error) : error;
  return [obstacle, status, branchId, text, obstacle === 'dish' && line?.productId];
}

/** What all of a group have in common. Whoever approves other prices sees what that comes to. */
export function groupReason(group: SaleGroup) {
  const [{ error, obstacle }] = group;
  if (!error || obstacle !== 'discount') return error;
  const changes = group.flatMap(({ priceChange }) => priceChange ?? []);
  if (changes.length < group.length) return reasonOf(error);
  const add = (name: keyof PriceChange) =>
    changes.reduce((sum, change) => sum.plus(change[name]), toDecimal(0)).toNumber();
  return priceChangeText({ paid: add('paid'), now: add('now') });
}

const reasonOf = (error: string) => error.replace(/:.*/, '');

/** The line that keeps a sale from being booked, where its reason tells; -1 otherwise. */
export const refusedPlace = ({ lines, error }: OfflineSale) =>
  lines.length === 1 ? 0 : lines.findIndex(({ name }) => name && error?.includes(name));
