import type { PosOrder } from '@/domain/orders/types';

type Sent = {
  /** The cart's commit id. */
  id: string;
  /** It was sent for the account that is open at its table. */
  isToJoin: boolean;
};

/**
 * Only for `joinsOpenOrders`. Whether a cart was added to an order that others had begun: nobody cancels, replaces or
 * lowers that for this cart. It has the id of its first one. Where the server tells no ids, it has joined if it was to.
 */
export const wasThereBefore = (
  { offlineId }: Pick<PosOrder, 'offlineId'>,
  { id, isToJoin }: Sent,
): boolean => (offlineId ? offlineId !== id : isToJoin);
