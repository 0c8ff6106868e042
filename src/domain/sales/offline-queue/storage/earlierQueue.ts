/*
 * Turns a stored list of single requests into sales, one for each order they belong to. Items are
 * checked one by one against the shapes below, those that fit are grouped by sale, and each group
 * is folded into one QueuedSale.
 */
import {
  array,
  defaulted,
  type Infer,
  is,
  literal,
  number,
  refine,
  string,
  type,
  union,
  unknown,
} from 'superstruct';
import { maybe, orNull, readStored, readStoredText, recordOf } from '@/core/device/storedShapes';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { queuedPayment } from '../../payments/types';
import { FRESH, MAX_RETRIES, type QueuedSale, queuedAdjustment, UNDECIDED } from './queuedSale';

const write = {
  endpoint: string(),
  tenantId: maybe(string()),
  retries: number(),
  createdAt: string(),
  error: orNull(string()),
};

/** What was never meant for the server. */
const notes = type({
  __orderOfflineId: maybe(string()),
  __afterOfflineId: unknown(),
  __completeAfter: unknown(),
  __paymentServerId: maybe(string()),
});

/**
 * The offlineId is what an order is grouped by when its endpoint names no order, so one without it
 * is not accepted.
 */
const order = refine(recordOf<CreatePosOrderDto>(), 'order', ({ offlineId }) =>
  is(offlineId, string()),
);

/**
 * One request of a sale. The agreed form of the queue is one list of these, and a device that has such a list sells on
 * with what is in it.
 */
const earlierWrite = union([
  type({ ...write, entityType: literal('order'), payload: order }),
  type({
    ...write,
    entityType: literal('adjustment'),
    payload: type({ ...queuedAdjustment.schema, ...notes.schema }),
  }),
  type({
    ...write,
    entityType: literal('payment'),
    payload: type({ ...queuedPayment.schema, ...notes.schema }),
  }),
]);

type EarlierWrite = Infer<typeof earlierWrite>;

const earlierQueue = type({ items: defaulted(array(unknown()), []) });

/** What a record still tells, and whether that is all of it. */
export function readEarlierWrites(text: string): { writes: EarlierWrite[]; isWhole: boolean } {
  // An unreadable text gives no writes and isWhole false, an empty list gives isWhole true. With
  // one misfit among five items, four writes come back and isWhole is false.
  const queue = readStoredText(text, earlierQueue);
  const items = queue?.items ?? [];
  const writes = items.flatMap((item) => readStored(item, earlierWrite) ?? []);
  return { writes, isWhole: queue !== null && writes.length === items.length };
}

export function salesOfWrites(writes: readonly EarlierWrite[]): QueuedSale[] {
  const groups = new Map<string, EarlierWrite[]>();
  for (const write of writes) {
    const id = saleIdOf(write);
    groups.set(id, [...(groups.get(id) ?? []), write]);
  }
  return [...groups].map(([id, group]) => saleOf(id, group));
}

/**
 * Gives "abc" for "pos-orders/abc/payments", but nothing for "pos-orders" or where a brace stands
 * in the id's place.
 */
const orderIdOf = ({ endpoint }: EarlierWrite) => /^pos-orders\/([^/{]+)\//.exec(endpoint)?.[1];

/**
 * The id in the endpoint wins, then the order that the write refers to, then its own offlineId.
 */
const saleIdOf = (write: EarlierWrite) =>
  orderIdOf(write) ??
  (write.entityType === 'order' ? undefined : write.payload.__orderOfflineId) ??
  write.payload.offlineId;

function saleOf(id: string, writes: readonly EarlierWrite[]): QueuedSale {
  const order = writes.find((write) => write.entityType === 'order')?.payload;
  // One write that has used up its retries makes the whole sale undecided.
  const isUndecided = writes.some(({ retries }) => retries >= MAX_RETRIES);
  // The order of the spreads counts: UNDECIDED overrides FRESH, and the first error found is set
  // after both.
  return {
    id,
    tenantId: writes.find(({ tenantId }) => tenantId)?.tenantId,
    branchId: order?.locationId,
    createdAt: writes.map(({ createdAt }) => createdAt).sort()[0] ?? '',
    order,
    orderId: writes.map(orderIdOf).find((orderId) => orderId),
    adjustments: writes.flatMap((write) =>
      write.entityType === 'adjustment' ? [bodyOf(write.payload)] : [],
    ),
    payments: writes.flatMap((write) =>
      write.entityType === 'payment' ? [bodyOf(write.payload)] : [],
    ),
    ...FRESH,
    ...(isUndecided && UNDECIDED),
    error: writes.find(({ error }) => error)?.error ?? null,
  };
}

/**
 * Strips the notes from the body. Only the payment's server id lives on, as paymentId, by which
 * sending completes that payment instead of creating another.
 */
const bodyOf = <Payload extends Infer<typeof notes>>({
  __orderOfflineId,
  __afterOfflineId,
  __completeAfter,
  __paymentServerId: paymentId,
  ...body
}: Payload) => ({ ...body, ...(paymentId && { paymentId }) });
