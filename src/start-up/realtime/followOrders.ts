import type { QueryClient } from '@tanstack/react-query';
import { catchUp } from '@/core/cache/catchUp';
import { orderKeys, sessionKeys, tableKeys } from '@/core/cache/queryKeys';
import { followStock } from '@/domain/catalog/availability/availabilityQueries';
import { ooKeys } from '@/domain/orders/online/onlineOrderQueries';
import { isOnlineOriginChannel } from '@/domain/orders/orderLabels';
import { patchOrderDetailFromList } from '@/domain/orders/orderQueries';
import { showOrder } from '@/domain/orders/showOrder';
import type { PosOrder } from '@/domain/orders/types';
import { seatOrder } from '@/domain/room/tables/seatOrder';

/** One order makes several events, and screens are drawn once for all of them. */
const MOMENT_MS = 250;
/** What events have told in full is read again now and then only, in case one went missing. */
const CHECK_MS = 10_000;

/** Brings orders and tables up to date with the events of a moment. */
export function followOrders(client: QueryClient) {
  const told = new Map<string, PosOrder>();
  /** When each order last changed: an event may arrive after a later one, and would bring back what was paid. */
  const changedAt = new Map<string, string>();
  /** Orders that an event only named, or undefined for one that names none. */
  const named = new Set<unknown>();
  let timer: ReturnType<typeof setTimeout> | undefined;

  function show() {
    timer = undefined;
    const orders = [...told.values()];
    const isAllTold = [...named].every((id) => told.has(String(id)));
    told.clear();
    named.clear();
    for (const order of orders) showOrder(client, order);
    const haveTablesChanged = orders.filter((order) => seatOrder(client, order)).length > 0;
    const pause = isAllTold ? CHECK_MS : undefined;
    catchUp(client, orderKeys.lists(), pause);
    catchUp(client, tableKeys.all, pause);
    if (haveTablesChanged) catchUp(client, tableKeys.list());
    // What a guest ordered from outside is shown by the state of its sale.
    if (orders.some(({ channel }) => isOnlineOriginChannel(channel))) catchUp(client, ooKeys.all);
    // Whoever closes a till waits for the last account to be paid.
    catchUp(client, sessionKeys.allOpenOrders());
    followStock(client);
  }

  return {
    /** An event with a whole order, a part of one, the id of one, or nothing. */
    hear(payload?: unknown) {
      if (isWholeOrder(payload)) {
        if (payload.updatedAt < (changedAt.get(payload.id) ?? '')) return;
        changedAt.set(payload.id, payload.updatedAt);
        told.set(payload.id, payload);
      } else named.add((payload as { orderId?: unknown } | undefined)?.orderId);
      if (hasId(payload)) patchOrderDetailFromList(client, payload);
      timer ??= setTimeout(show, MOMENT_MS);
    },
    stop: () => clearTimeout(timer),
  };
}

const hasId = (value: unknown): value is { id: string } =>
  typeof (value as { id?: unknown } | null | undefined)?.id === 'string';

const TEXTS = ['status', 'locationId', 'createdAt', 'updatedAt'] as const;

/** All that lists and accounts show. */
function isWholeOrder(value: unknown): value is PosOrder {
  if (!hasId(value)) return false;
  const order = value as Partial<PosOrder>;
  return (
    TEXTS.every((field) => typeof order[field] === 'string') &&
    Array.isArray(order.items) &&
    order.total !== undefined &&
    order.tableId !== undefined
  );
}
