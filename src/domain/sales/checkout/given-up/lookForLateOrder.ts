import { lookLater } from '@/core/writes/lookLater';
import type { SentCart } from '../sale-record/types';

/** After that, a request that nobody waits for any more has been done, or never will be. */
const SLOWEST_ORDER_MS = 60_000;

/**
 * A slow service may make an order after its cart became another one, or was emptied. Where `settle` fails, the
 * order stays among the open ones, where people can cancel it.
 */
export function lookForLateOrder({ cartId }: SentCart, settle: () => Promise<unknown>) {
  const look = () =>
    settle().then(
      () => null,
      () => null,
    );
  void lookLater(`late order ${cartId}`, look, { restMs: SLOWEST_ORDER_MS });
}
