import { minutesSinceIso } from '@/core/dates/dates';
import type { OnlineOrder } from '@/domain/orders/online/types';
import type { PosOrder, SalesChannel } from '@/domain/orders/types';

export type InboxChannel = 'ALL' | SalesChannel;

export type OrdersInbox = {
  /** Online orders that wait to be accepted. All three lists begin with the newest. */
  toAccept: OnlineOrder[];
  active: PosOrder[];
  forgotten: PosOrder[];
  /** What accepted online orders lend to their sales, by the sale's id. */
  codeBySale: ReadonlyMap<string, string>;
  channelBySale: ReadonlyMap<string, string>;
  /** Of every channel, whichever is chosen. */
  counts: Record<InboxChannel, number>;
};

type InboxInput = {
  online: readonly OnlineOrder[];
  open: readonly PosOrder[];
  now: number;
  channel: InboxChannel;
};

/** An open sale of this age was most likely never closed. */
export const STALE_OPEN_HOURS = 12;

export function buildOrdersInbox({ online, open, now, channel }: InboxInput): OrdersInbox {
  const lent = lentToSales(online);
  // The sale of an accepted order may be stored as one of the till.
  const channelOf = (sale: PosOrder) => lent.channelBySale.get(sale.id) ?? sale.channel;
  const isShown = (own: string | null) => channel === 'ALL' || own === channel;
  const waiting = online.filter(waitsToBeAccepted);
  const sales = newestFirst(open.filter((sale) => isShown(channelOf(sale))));
  return {
    ...lent,
    toAccept: newestFirst(waiting.filter((order) => isShown(order.channel))),
    active: sales.filter(({ createdAt }) => !isForgotten(createdAt, now)),
    forgotten: sales.filter(({ createdAt }) => isForgotten(createdAt, now)),
    counts: countByChannel([...waiting.map((order) => order.channel), ...open.map(channelOf)]),
  };
}

export const isForgotten = (createdAt: string, now: number) =>
  minutesSinceIso(createdAt, now) >= STALE_OPEN_HOURS * 60;

/** `hasMoreSales`: some are read only once somebody asks for them. */
export function inboxSummary(
  { toAccept, active, forgotten }: OrdersInbox,
  hasMoreSales = false,
): string {
  const openCount = active.length + forgotten.length;
  const parts = [
    toAccept.length > 0 && `${toAccept.length} por aceptar`,
    openCount > 0 && `${openCount}${hasMoreSales ? ' o más' : ''} en curso`,
  ];
  return parts.filter(Boolean).join(' · ') || 'Nada pendiente';
}

const waitsToBeAccepted = ({ status, convertedToPosOrderId }: OnlineOrder) =>
  status === 'PENDING' && !convertedToPosOrderId;

function lentToSales(online: readonly OnlineOrder[]) {
  const codeBySale = new Map<string, string>();
  const channelBySale = new Map<string, string>();
  for (const { convertedToPosOrderId: saleId, shortCode, channel } of online) {
    if (!saleId) continue;
    if (shortCode) codeBySale.set(saleId, shortCode);
    channelBySale.set(saleId, channel);
  }
  return { codeBySale, channelBySale };
}

/** A channel that this app doesn't know counts in the total alone. */
function countByChannel(channels: readonly (string | null)[]): OrdersInbox['counts'] {
  const countOf = (channel: SalesChannel) => channels.filter((own) => own === channel).length;
  return {
    ALL: channels.length,
    POS: countOf('POS'),
    ONLINE: countOf('ONLINE'),
    QR: countOf('QR'),
    KIOSK: countOf('KIOSK'),
  };
}

const newestFirst = <Item extends { createdAt: string }>(items: readonly Item[]) =>
  [...items].sort((one, other) => timeOf(other) - timeOf(one));

const timeOf = ({ createdAt }: { createdAt: string }) => Date.parse(createdAt) || 0;
