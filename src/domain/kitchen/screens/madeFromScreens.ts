import { queryClient } from '@/core/cache/queryClient';
import { knownBranchSettings } from '@/domain/branches/branchQueries';
import type { PosOrder } from '@/domain/orders/types';
import { readBoards } from './readBoards';

/**
 * The ids of an order's lines that cooks have made from their screens, as far as those tell. What its guests have, and
 * what the service closes once it is cooked, has left them: then it is all of them.
 */
export async function madeFromScreens({
  id,
  status,
  locationId,
  items,
}: Pick<PosOrder, 'id' | 'status' | 'locationId' | 'items'>): Promise<ReadonlySet<string>> {
  const everything = new Set(items.map((item) => item.id));
  if (status === 'DELIVERED') return everything;
  const boards = await readBoards(locationId);
  if (status !== 'COMPLETED') {
    const ready = boards
      ?.flat()
      .filter(({ orderId, kdsStatus }) => orderId === id && kdsStatus === 'READY');
    return new Set(ready?.map((line) => line.id));
  }
  const settings = knownBranchSettings(queryClient, locationId);
  const isClosedByCooks =
    settings?.posOrderCompletionMode === 'AUTO_UNLESS_IN_KITCHEN' && boards?.length !== 0;
  return isClosedByCooks ? everything : new Set();
}
