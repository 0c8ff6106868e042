import { readCatalogAgain } from '@/core/cache/readCatalogAgain';
import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { partName } from '@/domain/orders/comboParts';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { type QueuedSale, toldPricesOf } from '../storage/queuedSale';
import { hasLostSize } from './refitLines';

/**
 * What is paid later is booked at the prices of its arrival. Its guests may have been told another sum, or have left it
 * with whoever notes it until the account is there.
 */
export function tellNewPrices(sale: QueuedSale, order: PosOrder) {
  const { shown, order: sent } = sale;
  const { items = [], orderName } = order;
  const dishes = toldPricesOf(sale) ?? [];
  // It has joined an account with lines of its own, so that they can't be compared one by one.
  if (items.length !== dishes.length) return;
  const changes = dishes.flatMap(({ productId, productNameSnapshot: name, lineTotal }, place) => {
    const booked = items[place];
    if (!booked || booked.productId !== productId) return [];
    const line = sent?.items[place];
    // The account had some of the same, and one line has them all.
    if (line && line.quantity !== booked.quantity) return [];
    const excess = toDecimal(booked.lineTotal).minus(lineTotal);
    // There are no coins below one peso.
    if (excess.abs().lessThan(1)) return [];
    const isGone = line !== undefined && hasLostSize(line, name);
    return [{ name, excess, instead: isGone ? partName(booked) : null }];
  });
  if (changes.length === 0) return;
  const guests = shown?.table
    ? `Mesa ${shown.table}`
    : (shown?.customer ?? orderName ?? orderLabel(order));
  const gone = changes.filter(({ instead }) => instead);
  const repriced = listed(changes.filter(({ instead }) => !instead).map(({ name }) => name));
  const excess = changes.reduce((sum, change) => sum.plus(change.excess), toDecimal(0));
  const difference = `${formatCLP(excess.abs())} ${excess.isPositive() ? 'más' : 'menos'}`;
  // A title has two lines, which one dish may fill.
  const news =
    gone.length > 0
      ? {
          title: `${guests}: ya no se vende ${listed(gone.map(({ name }) => name))}`,
          description: [
            `Se pidió sin conexión, y se anotó ${listed(gone.map(({ instead }) => instead))}.`,
            repriced && `También cambió el precio de ${repriced}.`,
            `En la cuenta son ${difference}.`,
          ]
            .filter(Boolean)
            .join(' '),
        }
      : {
          title: `${guests}: cambió el precio de ${repriced}`,
          description: `Se pidió sin conexión, y en la cuenta son ${difference}.`,
        };
  addToast({ ...news, color: 'warning', timeout: 0 });
  readCatalogAgain();
}

const listed = (names: readonly (string | null)[]) => [...new Set(names)].join(', ');
