import { readCatalogAgain } from '@/core/cache/readCatalogAgain';
import { addToast } from '@/core/notices/addToast';
import type { PosOrder } from '@/domain/orders/types';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { bookedPrices } from '../../cart/bookedPrices';
import type { ActiveOrder } from '../../cart/types';

/** Prices may have changed since the cart was filled. `items` is what was sent. */
export function takeOverPrices({ items }: Pick<ActiveOrder, 'items'>, order: PosOrder) {
  const corrections = bookedPrices(items, order);
  if (corrections.length === 0) return;
  const { correctPrice } = useActiveOrderStore.getState();
  for (const { localId, unitPrice, options } of corrections) {
    correctPrice(localId, { unitPrice, options });
  }
  // One dish may stand in several lines, with other options in each.
  const names = new Set(corrections.map(({ name }) => name));
  addToast({
    title: `Cambió el precio de ${[...names].join(', ')}`,
    color: 'warning',
  });
  readCatalogAgain();
}
