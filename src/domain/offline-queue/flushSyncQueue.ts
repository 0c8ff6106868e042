import { refusalOf } from './refusal';
import { findOrderId, findPaymentId, type SendRequest, serverIdOf } from './serverRecords';
import {
  belongsTo,
  hasFailed,
  MAX_RETRIES,
  ORDER_ID_TOKEN,
  payloadOfflineId,
  type SyncItem,
  type SyncPayload,
  syncDedupKey,
} from './syncItem';
import type { SyncStore } from './syncStore';

const FIRST_PAUSE_MS = 5000;
/** After so many requests in a row without any answer, the line counts as dead. */
const SILENCE_LIMIT = 3;

type FlushContext = {
  store: SyncStore;
  request: SendRequest;
  /** The business in whose name requests go out at this moment; null while there is none. */
  getTenantId: () => string | null;
  isOnline?: () => boolean;
  now?: () => number;
};

type Pass = Required<FlushContext>;

let isRunning = false;

/** Sends what is due, one write after the other. Does nothing while another pass runs. */
export async function flushSyncQueue(context: FlushContext): Promise<void> {
  if (isRunning) return;
  isRunning = true;
  try {
    await runPass({ isOnline: () => true, now: Date.now, ...context });
  } finally {
    isRunning = false;
  }
}

async function runPass(context: Pass) {
  const { store, getTenantId, isOnline, now } = context;
  const tenantId = getTenantId();
  if (tenantId === null) return;
  const request: SendRequest = async (...call) => {
    if (getTenantId() !== tenantId) throw new Error('Another session has begun');
    return context.request(...call);
  };
  const startedAt = now();
  const due = (await store.all())
    .filter((item) => belongsTo(tenantId, item) && isDue(item, startedAt))
    .sort((a, b) => a.priority - b.priority);

  let silence = 0;
  for (const { id } of due) {
    // A dead line would use up the attempts of every sale that waits.
    if (getTenantId() !== tenantId || !isOnline() || silence === SILENCE_LIMIT) return;
    // As it is now: sending an order changes its steps, and the cashier may have discarded them.
    const item = (await store.all()).find((queued) => queued.id === id);
    if (!item || (await isHeldBack(context, item))) continue;
    try {
      await send({ ...context, request }, item);
      silence = 0;
    } catch (error) {
      const { status, isDone } = refusalOf(error);
      silence = status ? 0 : silence + 1;
      if (isDone) await store.remove([id]);
      // The end of a session says nothing about the sale.
      else if (status !== 401 && getTenantId() === tenantId) await countAttempt(context, id);
    }
  }
}

/** A pause longer than any that is given means that the device's clock was wrong. */
function isDue(item: SyncItem, time: number) {
  const pause = Date.parse(item.nextRetryAt ?? '') - time;
  return !hasFailed(item) && !(pause > 0 && pause <= FIRST_PAUSE_MS * 2 ** MAX_RETRIES);
}

/** Whether a step has to wait for another one. It fails with that one. */
async function isHeldBack(pass: Pass, item: SyncItem): Promise<boolean> {
  const { store } = pass;
  const { __orderOfflineId, __afterOfflineId } = item.payload;
  if (item.endpoint.includes(ORDER_ID_TOKEN)) {
    const orderKey = syncDedupKey('pos-orders', { offlineId: __orderOfflineId });
    const order = orderKey && (await store.findByDedupKey(orderKey));
    if (!order) await failForGood(pass, item, 'La orden asociada no está en la cola');
    else if (hasFailed(order)) {
      await failForGood(pass, item, 'La orden asociada falló al sincronizar');
    }
    return true;
  }
  if (!__afterOfflineId) return false;
  const discount = (await store.all()).find((step) => step.payload.offlineId === __afterOfflineId);
  if (discount && hasFailed(discount)) {
    await failForGood(pass, item, 'El descuento asociado falló al sincronizar');
  }
  return discount !== undefined;
}

async function send(pass: Pass, item: SyncItem) {
  if (item.entityType === 'order') return sendOrder(pass, item);
  if (item.payload.__completeAfter) return sendPayment(pass, item);
  await pass.request(item.endpoint, item.method, bodyOf(item.payload));
  await pass.store.remove([item.id]);
}

/** Its steps get the server's id in the same device write that takes the order off the queue. */
async function sendOrder({ store, request }: Pass, order: SyncItem) {
  const orderOfflineId = payloadOfflineId(order.payload);
  const isStep = ({ endpoint, payload }: SyncItem) =>
    payload.__orderOfflineId === orderOfflineId && endpoint.includes(ORDER_ID_TOKEN);

  const answer = await request(order.endpoint, order.method, bodyOf(order.payload)).catch(
    async (error: unknown) => {
      const { conflict, orderId } = refusalOf(error);
      const isRepeated = conflict === 'ORDER_DUPLICATE_OFFLINE_ID';
      // Without steps that wait for its id, there is nothing left to do.
      if (isRepeated && (await store.all()).some(isStep)) return { id: orderId };
      throw error;
    },
  );
  const orderId = serverIdOf(answer) ?? (await findOrderId(request, order.payload));
  await store.rewrite((item) => {
    if (item.id === order.id) return null;
    return isStep(item) ? withOrderId(item, orderId) : item;
  });
}

function withOrderId(step: SyncItem, orderId: string): SyncItem {
  const { __orderOfflineId, ...payload } = step.payload;
  return { ...step, endpoint: step.endpoint.replace(ORDER_ID_TOKEN, () => orderId), payload };
}

async function sendPayment(pass: Pass, payment: SyncItem) {
  const paymentId = payment.payload.__paymentServerId ?? (await createPayment(pass, payment));
  await pass.request(`${payment.endpoint}/${paymentId}/complete`, 'POST');
  await pass.store.remove([payment.id]);
}

async function createPayment({ store, request }: Pass, payment: SyncItem): Promise<string> {
  const answer = await request(payment.endpoint, payment.method, bodyOf(payment.payload)).catch(
    (error: unknown) => {
      const { conflict, paymentId } = refusalOf(error);
      if (conflict === 'PAYMENT_DUPLICATE_OFFLINE_ID') return { id: paymentId };
      throw error;
    },
  );
  const paymentId = serverIdOf(answer) ?? (await findPaymentId(request, payment));
  await store.rewrite((item) =>
    item.id === payment.id
      ? { ...item, payload: { ...item.payload, __paymentServerId: paymentId } }
      : item,
  );
  return paymentId;
}

function bodyOf({
  __orderOfflineId,
  __afterOfflineId,
  __completeAfter,
  __paymentServerId,
  ...body
}: SyncPayload) {
  return body;
}

async function countAttempt({ store, now }: Pass, id: number) {
  const item = (await store.all()).find((queued) => queued.id === id);
  if (!item) return;
  const time = now();
  const retries = item.retries + 1;
  await store.update(id, {
    retries,
    lastAttemptAt: new Date(time).toISOString(),
    nextRetryAt: new Date(time + FIRST_PAUSE_MS * 2 ** (retries - 1)).toISOString(),
    ...(retries >= MAX_RETRIES && { error: 'Failed after 3 retries' }),
  });
}

const failForGood = ({ store, now }: Pass, { id }: SyncItem, error: string) =>
  store.update(id, {
    retries: MAX_RETRIES,
    error,
    lastAttemptAt: new Date(now()).toISOString(),
  });
