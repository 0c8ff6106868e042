import type { QueryClient } from '@tanstack/react-query';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { isOnlineOriginChannel } from '../orderLabels';
import type { PosOrder } from '../types';
import { onlineOrderQuery, onlineOrdersQuery } from './onlineOrderQueries';
import { listedOrderOf } from './showOnlineOrder';

const LIST_FRESH_MS = 60_000;

/** Sales that were looked for since they came up: an older list can't have them. */
const lookedFor = new Set<string>();

/**
 * The web order that a sale was, for whoever may see it. Sales don't name it: it is looked for in the lists that events
 * keep up to date, and among the latest of its branch.
 */
export async function webOrderOf(
  client: QueryClient,
  { id, locationId, channel }: Pick<PosOrder, 'id' | 'locationId' | 'channel'>,
  /** As it is at this moment. */
  { isReadNow }: { isReadNow: boolean },
) {
  const { permissions, activeBranchId } = useCurrentUserStore.getState();
  const maySee = hasPermission(permissions, 'ONLINE_ORDER_VIEW', activeBranchId);
  if (!maySee || !isOnlineOriginChannel(channel)) return null;
  const listed = listedOrderOf(client, id);
  if (listed) {
    return isReadNow ? client.fetchQuery({ ...onlineOrderQuery(listed.id), staleTime: 0 }) : listed;
  }
  const mayBeNew = isReadNow || !lookedFor.has(id);
  const latest = onlineOrdersQuery({ limit: 100, branchId: locationId });
  await client.fetchQuery({ ...latest, staleTime: mayBeNew ? 0 : LIST_FRESH_MS });
  lookedFor.add(id);
  return listedOrderOf(client, id) ?? null;
}
