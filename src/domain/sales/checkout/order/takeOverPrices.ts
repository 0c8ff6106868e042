import { readCatalogAgain } from '@/core/cache/readCatalogAgain';
import type { PosOrder } from '@/domain/orders/types';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { bookedPrices } from '../../cart/bookedPrices';
import { tellOfNewNames } from '../../cart/tellOfNewNames';
import { tellOfNewPrices } from '../../cart/tellOfNewPrices';
import type { ActiveOrder } from '../../cart/types';
import { noteWeighedPrices } from '../../cart/weighedPrices';

/**
 * Prices and names may have changed since the cart was filled. `items` is what was sent: on an account, the last lines,
 * unless some were there before. Those are compared with others, and tell nothing.
 */
export function takeOverPrices({ items }: Pick<ActiveOrder, 'items'>, order: PosOrder) {
  const booked = (order.items ?? []).slice(-items.length);
  tellOfNewNames(items, booked);
  const corrections = bookedPrices(items, { items: booked });
  const { correctPrice } = useActiveOrderStore.getState();
  for (const { localId, unitPrice, options } of corrections) {
    correctPrice(localId, { unitPrice, options });
  }
  noteWeighedPrices(
    corrections.flatMap(({ isRounding, unitPrice }) => (isRounding ? unitPrice : [])),
  );
  const changes = corrections.filter(({ isRounding }) => !isRounding);
  if (changes.length === 0) return;
  tellOfNewPrices(changes.map(({ name }) => name));
  readCatalogAgain();
}
