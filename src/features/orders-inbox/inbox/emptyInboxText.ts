import { INBOX_STATE_LABELS, type InboxState } from '../rules/inboxFilters';
import type { InboxChannel } from '../rules/ordersInbox';

type Filters = { canSee: boolean; state: InboxState; channel: InboxChannel };

export function emptyInboxText({ canSee, state, channel }: Filters): string {
  if (!canSee) return 'No tenés acceso a los pedidos.';
  if (state !== 'ALL') return `No hay pedidos: ${INBOX_STATE_LABELS[state].toLowerCase()}.`;
  return channel === 'ALL'
    ? 'No hay pedidos pendientes.'
    : 'No hay pedidos abiertos de este canal.';
}
