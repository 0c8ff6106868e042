/*
 * Turns the stored text of a flat request list into sales of the queue's present shape. Reading
 * comes first: entries that fail the shape check are dropped, and `isWhole` tells whether that
 * lost anything. The writes that pass are grouped under a sale id, and each group is folded into
 * one sale with its order, adjustments and payments. The folding relies on the check, so other
 * input must not skip it.
 */
import type { CreatePosOrderDto } from '@/domain/orders/types';
import {
  FRESH,
  MAX_RETRIES,
  type QueuedAdjustment,
  type QueuedPayment,
  type QueuedSale,
} from './queuedSale';

/** One request of a sale, as earlier versions kept them all in one list. */
type EarlierWrite = {
  entityType: string;
  endpoint: string;
  payload: { offlineId?: string; __orderOfflineId?: string; __paymentServerId?: string };
  tenantId?: string;
  retries: number;
  createdAt: string;
  error: string | null;
};

/** What a record still tells, and whether that is all of it. */
export function readEarlierWrites(text: string): { writes: EarlierWrite[]; isWhole: boolean } {
  let record: { items?: unknown };
  try {
    // `Object` turns a parsed `null` or bare number into an object, so reading `items` can't
    // throw. Text of `null` thus counts as a whole, empty record.
    record = Object(JSON.parse(text));
  } catch {
    return { writes: [], isWhole: false };
  }
  const { items = [] } = record;
  const writes = Array.isArray(items) ? items.filter(isEarlierWrite) : [];
  return { writes, isWhole: Array.isArray(items) && writes.length === items.length };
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
 * `pos-orders/abc/payments` gives `abc`. A path with a `{` placeholder there, or with nothing
 * after `pos-orders`, gives undefined.
 */
const orderIdOf = ({ endpoint }: EarlierWrite) => /^pos-orders\/([^/{]+)\//.exec(endpoint)?.[1];

const saleIdOf = (write: EarlierWrite) =>
  orderIdOf(write) ?? write.payload.__orderOfflineId ?? String(write.payload.offlineId);

function saleOf(id: string, writes: readonly EarlierWrite[]): QueuedSale {
  const bodiesOf = <Body>(type: string) =>
    writes.filter(({ entityType }) => entityType === type).map((write) => bodyOf(write) as Body);
  const [order] = bodiesOf<CreatePosOrderDto>('order');
  // One write that is out of retries stops the whole sale; lower counts start again from 0.
  const hasFailed = writes.some(({ retries }) => retries >= MAX_RETRIES);
  return {
    id,
    tenantId: writes.find(({ tenantId }) => tenantId)?.tenantId,
    branchId: order?.locationId,
    createdAt: writes.map(({ createdAt }) => createdAt).sort()[0] ?? '',
    order,
    orderId: writes.map(orderIdOf).find((orderId) => orderId),
    adjustments: bodiesOf<QueuedAdjustment>('adjustment'),
    payments: bodiesOf<QueuedPayment>('payment'),
    ...FRESH,
    retries: hasFailed ? MAX_RETRIES : 0,
    error: writes.find(({ error }) => error)?.error ?? null,
  };
}

/** Without the fields that were never meant for the server. */
function bodyOf({ payload }: EarlierWrite) {
  const fields = Object.entries(payload).filter(([name]) => !name.startsWith('__'));
  // The `__` filter drops this field under its stored name, so its value is carried over as
  // `paymentId`, and only if it isn't empty.
  const paymentId = payload.__paymentServerId;
  return { ...Object.fromEntries(fields), ...(paymentId && { paymentId }) };
}

const isEarlierWrite = (write: unknown): write is EarlierWrite =>
  isRecord(write) &&
  isRecord(write.payload) &&
  [write.entityType, write.endpoint, write.createdAt, write.payload.offlineId].every(isText) &&
  [write.tenantId, write.error].every((text) => isText(text ?? '')) &&
  Number.isFinite(write.retries);

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

const isText = (value: unknown) => typeof value === 'string';
