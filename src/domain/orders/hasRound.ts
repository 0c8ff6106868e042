import { CALLED_OFF } from './orderStatus';
import type { PosOrder, PosOrderItemDto } from './types';

/**
 * Whether the server tells that an account has each line of a round. Once it is paid, nothing else can: the round is
 * refused then, though an earlier try may have arrived, and its dishes still have to be cooked.
 */
export const hasRound = (
  { status, items }: Pick<PosOrder, 'status' | 'items'>,
  round: readonly Pick<PosOrderItemDto, 'offlineId'>[],
): boolean =>
  !CALLED_OFF.includes(status) &&
  round.every(({ offlineId }) => offlineId && items.some((item) => item.offlineId === offlineId));
