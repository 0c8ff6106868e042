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

async function runPass(pass: Pass) {
  const { store, getTenantId, isOnline, now } = pass;
  const tenantId = getTenantId();
  if (tenantId === null || !isOnline()) return;
  const startedAt = now();
  const due = (await store.all())
    .filter((item) => belongsTo(tenantId, item) && isDue(item, startedAt))
    .sort((a, b) => a.priority - b.priority);

  let silence = 0;
  for (const { id } of due) {
    // A dead line would use up the attempts of every sale, and another session is not theirs.
    if (silence === SILENCE_LIMIT || !isOnline() || getTenantId() !== tenantId) return;
    // As it is now: sending an order changes its steps, and the cashier may have discarded them.
    const item = (await store.all()).find((queued) => queued.id === id);
    if (!item) continue;
    const obstacle = await findObstacle(store, item);
    if (obstacle) {
      if (obstacle.error) await failForGood(pass, item, obstacle.error);
      continue;
    }
    try {
      await send(pass, item);
      silence = 0;
    } catch (error) {
      const refusal = refusalOf(error);
      silence = refusal.status ? 0 : silence + 1;
      if (refusal.isDone) await store.remove([id]);
      // A session that ended says nothing about the sale.
      else if (refusal.status !== 401 && getTenantId() === tenantId) await countAttempt(pass, id);
    }
  }
}

const isDue = (item: SyncItem, time: number) =>
  !hasFailed(item) && (!item.nextRetryAt || Date.parse(item.nextRetryAt) <= time);

/** Another step that has to go first. With an error it never will; without one it is on its way. */
async function findObstacle(
  store: SyncStore,
  { endpoint, payload }: SyncItem,
): Promise<{ error: string | null } | null> {
  if (endpoint.includes(ORDER_ID_TOKEN)) {
    const orderKey = syncDedupKey('pos-orders', { offlineId: payload.__orderOfflineId });
    const order = orderKey && (await store.findByDedupKey(orderKey));
    if (!order) return { error: 'La orden asociada no está en la cola' };
    return { error: hasFailed(order) ? 'La orden asociada falló al sincronizar' : null };
  }
  if (!payload.__afterOfflineId) return null;
  const earlier = (await store.all()).find(
    (step) => step.payload.offlineId === payload.__afterOfflineId,
  );
  return earlier
    ? { error: hasFailed(earlier) ? 'El descuento asociado falló al sincronizar' : null }
    : null;
}

async function send(pass: Pass, item: SyncItem) {
  if (item.entityType === 'order') return sendOrder(pass, item);
  if (item.payload.__completeAfter) return sendPayment(pass, item);
  await pass.request(item.endpoint, item.method, bodyOf(item.payload));
  await pass.store.remove([item.id]);
}

/** Its steps get the server's id in the same device write that takes the order off the queue. */
async function sendOrder({ store, request }: Pass, order: SyncItem) {
  const isStep = (step: SyncItem) =>
    step.endpoint.includes(ORDER_ID_TOKEN) &&
    step.payload.__orderOfflineId === payloadOfflineId(order.payload);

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
  await store.rewrite((items) =>
    items
      .filter(({ id }) => id !== order.id)
      .map((item) => (isStep(item) ? withOrderId(item, orderId) : item)),
  );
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
  await store.rewrite((items) =>
    items.map((item) =>
      item.id === payment.id
        ? { ...item, payload: { ...item.payload, __paymentServerId: paymentId } }
        : item,
    ),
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
