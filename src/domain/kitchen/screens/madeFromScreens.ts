import { queryClient } from '@/core/cache/queryClient';
import { knownBranchSettings } from '@/domain/branches/branchQueries';
import type { PosOrder } from '@/domain/orders/types';
import { readBoards } from './readBoards';

/** Where nobody can read the screens, there may be none, and a sale is closed as its guests pay. */
const SOONEST_MADE_MS = 60_000;

type Ordered = Pick<PosOrder, 'id' | 'status' | 'locationId' | 'items' | 'updatedAt'>;

/**
 * The ids of an order's lines that cooks have made from their screens, as far as those tell. What its guests have, and
 * what the service closes once it is cooked, has left them: then it is all of them.
 */
export async function madeFromScreens({
  id,
  status,
  locationId,
  items,
  updatedAt,
}: Ordered): Promise<ReadonlySet<string>> {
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
  if (!isClosedByCooks) return new Set();
  if (boards) return everything;
  const madeBy = Date.parse(updatedAt) - SOONEST_MADE_MS;
  const made = items.filter(({ createdAt }) => Date.parse(createdAt) < madeBy);
  return new Set(made.map((item) => item.id));
}
