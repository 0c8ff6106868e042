import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { useSentCarts } from './sentCarts';
import type { SentCart } from './types';

/**
 * What was picked after a cart was sent may have been added to its order, under the id of the cart as it was by then: the
 * ids of those lines.
 */
export function addedLineIds({ cartId }: Pick<SentCart, 'cartId'>): string[] {
  const { carts, givenUp } = useSentCarts.getState();
  return [...carts, ...givenUp]
    .filter((one) => one.cartId !== cartId)
    .flatMap((one) => one.lines.map(({ localId }) => derivePaymentOfflineId(one.cartId, localId)));
}
