import type { InboxChannel } from './ordersInbox';

/** In the order of the chips. "APPROVAL" stands for the online orders that wait to be accepted. */
export const INBOX_STATE_LABELS = {
  ALL: 'Todos los estados',
  APPROVAL: 'Por aprobar',
  PENDING: 'Abiertos',
  PREPARING: 'En cocina',
  READY: 'Listos',
  DELIVERED: 'Entregados',
  CANCELLED: 'Cancelados',
  VOIDED: 'Anulados',
} as const;

export type InboxState = keyof typeof INBOX_STATE_LABELS;

/** In the order of the chips. */
export const CHANNEL_FILTERS: readonly InboxChannel[] = ['ALL', 'POS', 'ONLINE', 'QR', 'KIOSK'];

/** The states that show the online orders to accept. */
export const showsApproval = (state: InboxState) => state === 'ALL' || state === 'APPROVAL';

/** How the sales of a state are asked for. */
export const inboxStateQuery = (state: InboxState) =>
  showsApproval(state) ? { open: 'true' } : { status: state };
