import { mayPassLater } from '@/core/errors/failedWrite';
import { lookLater, lookOnceBack } from '@/core/writes/lookLater';
import { SaleProblem } from '../../SaleProblem';
import type { SentCart } from '../sale-record/types';

/** After that, a request that nobody waits for any more has been done, or never will be. */
const SLOWEST_ORDER_MS = 60_000;

/** Whether nobody could look, or cancel what is there, and somebody can later. */
export const isUnsettled = (error: unknown): boolean =>
  mayPassLater(error) && !(error instanceof SaleProblem);

/**
 * A slow service may make an order after its cart became another one, or was emptied. Where it refuses what `settle`
 * asks for, the order stays among the open ones, where people can cancel it.
 */
export function lookForLateOrder({ cartId }: SentCart, settle: () => Promise<unknown>) {
  const target = `late order ${cartId}`;
  const look = () => settle().then(() => null);
  // Without a word: whoever sold it has long gone on.
  const lookFirst = () =>
    look().catch((error) => {
      if (isUnsettled(error)) lookOnceBack(target, look);
      return null;
    });
  void lookLater(target, lookFirst, { restMs: SLOWEST_ORDER_MS });
}
