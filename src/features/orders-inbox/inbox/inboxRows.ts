/*
 * Flattens the sections of the inbox into one list of rows, in a fixed order from the orders to
 * accept down to the forgotten sales. The section helper puts a heading on top of its rows or
 * leaves out the whole section.
 */
import type { OnlineOrder } from '@/domain/orders/online/types';
import type { PosOrder } from '@/domain/orders/types';
import { colors } from '@/ui/tokens';
import { INBOX_STATE_LABELS, type InboxState } from '../rules/inboxFilters';
import { type OrdersInbox, STALE_OPEN_HOURS } from '../rules/ordersInbox';

type Heading = { label: string; count: number; color?: string; hint?: string };

/**
 * The kind tells which type of order a row carries. Headings use their label as id, so two
 * sections must not share a label.
 */
export type InboxRow =
  | ({ kind: 'heading'; id: string } & Heading)
  | { kind: 'online'; id: string; order: OnlineOrder }
  | { kind: 'sale'; id: string; order: PosOrder };

type Sections = Pick<OrdersInbox, 'toAccept' | 'active' | 'forgotten'>;

/** The sections that have orders, one below the other, each under its heading. */
export const inboxRows = (
  { toAccept, active, forgotten }: Sections,
  state: InboxState,
): InboxRow[] => [
  ...section(
    toAccept.map((order) => ({ kind: 'online', id: order.id, order })),
    { label: 'Por aceptar', color: colors.warning },
  ),
  ...section(active.map(saleRow), {
    label: state === 'ALL' ? 'En curso' : INBOX_STATE_LABELS[state],
  }),
  ...section(forgotten.map(saleRow), {
    label: `Abiertos hace más de ${STALE_OPEN_HOURS} h`,
    color: colors.danger,
    hint: 'Quedaron abiertos: cobralos, cerralos o anulalos desde su detalle.',
  }),
];

const saleRow = (order: PosOrder): InboxRow => ({ kind: 'sale', id: order.id, order });

/**
 * Two sales give three rows, the first a heading with count 2. No orders give no heading either,
 * so an empty inbox is an empty list.
 */
const section = (orders: InboxRow[], heading: Omit<Heading, 'count'>): InboxRow[] =>
  orders.length === 0
    ? []
    : [{ kind: 'heading', id: heading.label, count: orders.length, ...heading }, ...orders];
