import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { QueuedSale } from './queuedSale';
import { type SendRequest, serverIdOf } from './serverRecords';

/** Cash that would be missing in the drawer of whoever sends the sale. */
export class OthersCash extends Error {
  readonly status = 403;
}

/**
 * The service books cash on the till of whoever sends it. So it waits for the person who took it, unless
 * both sell from the same drawer. Who has no till leaves it to that of the order.
 */
export async function refuseOthersCash(request: SendRequest, { soldBy, drawer }: QueuedSale) {
  const senderId = useCurrentUserStore.getState().user?.id;
  if (!soldBy || !drawer || soldBy.id === senderId) return;
  const tillId = serverIdOf(await request('pos-sessions/active', 'GET'));
  if (!tillId || tillId === drawer.tillId) return;
  throw new OthersCash(`Es efectivo de ${soldBy.name}: sube cuando entre en este equipo`);
}
