import { readCatalogAgain } from '@/core/cache/readCatalogAgain';
import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { type QueuedSale, toldPricesOf } from '../storage/queuedSale';

/**
 * What is paid later is booked at the prices of its arrival. Its guests may have been told another sum, or have left it
 * with whoever notes it until the account is there.
 */
export function tellNewPrices(sale: QueuedSale, order: PosOrder) {
  const { shown } = sale;
  const { items = [], orderName } = order;
  const dishes = toldPricesOf(sale) ?? [];
  // It has joined an account with lines of its own, so that they can't be compared one by one.
  if (items.length !== dishes.length) return;
  const changes = dishes.flatMap(({ productId, productNameSnapshot: name, lineTotal }, place) => {
    const booked = items[place];
    if (!booked || booked.productId !== productId) return [];
    const excess = toDecimal(booked.lineTotal).minus(lineTotal);
    // There are no coins below one peso.
    return excess.abs().lessThan(1) ? [] : [{ name, excess }];
  });
  if (changes.length === 0) return;
  const guests = shown?.table
    ? `Mesa ${shown.table}`
    : (shown?.customer ?? orderName ?? orderLabel(order));
  const names = [...new Set(changes.map(({ name }) => name))].join(', ');
  const excess = changes.reduce((sum, change) => sum.plus(change.excess), toDecimal(0));
  addToast({
    title: `${guests}: cambió el precio de ${names}`,
    description: `Se pidió sin conexión, y en la cuenta son ${formatCLP(excess.abs())} ${excess.isPositive() ? 'más' : 'menos'}.`,
    color: 'warning',
    timeout: 0,
  });
  readCatalogAgain();
}
