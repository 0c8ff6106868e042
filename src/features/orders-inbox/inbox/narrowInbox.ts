import type { OnlineOrder } from '@/domain/orders/online/types';
import type { PosOrder } from '@/domain/orders/types';
import { type InboxState, showsApproval } from '../rules/inboxFilters';
import { buildOrdersInbox, type InboxChannel, type OrdersInbox } from '../rules/ordersInbox';

type InboxContents = {
  online: readonly OnlineOrder[];
  open: readonly PosOrder[];
  state: InboxState;
  channel: InboxChannel;
  now: number;
};

/** What the inbox shows of a state. Only all states together tell the forgotten sales from the others. */
export function narrowInbox({ online, state, ...input }: InboxContents): OrdersInbox {
  const inbox = buildOrdersInbox({
    ...input,
    // Accepted orders still lend their channel and code to their sales.
    online: showsApproval(state) ? online : online.filter((one) => one.convertedToPosOrderId),
  });
  if (state === 'ALL') return inbox;
  return { ...inbox, active: [...inbox.active, ...inbox.forgotten], forgotten: [] };
}
