/*
 * Picks the sentence for an inbox without orders. The checks run in order and the first that holds
 * answers.
 */
import { INBOX_STATE_LABELS, type InboxState } from '../rules/inboxFilters';
import type { InboxChannel } from '../rules/ordersInbox';

type Filters = {
  canSee: boolean;
  state: InboxState;
  channel: InboxChannel;
  /** Only the orders that are loaded are looked through for a channel. */
  hasMore: boolean;
};

export function emptyInboxText({ canSee, state, channel, hasMore }: Filters): string {
  if (!canSee) return 'No tenés acceso a los pedidos.';
  // Asked before the state: with READY, QR and more to load, a later page may still hold such an
  // order.
  if (hasMore && channel !== 'ALL') return 'Entre los pedidos cargados no hay de este canal.';
  if (state !== 'ALL') return `No hay pedidos: ${INBOX_STATE_LABELS[state].toLowerCase()}.`;
  return channel === 'ALL'
    ? 'No hay pedidos pendientes.'
    : 'No hay pedidos abiertos de este canal.';
}
