import { findOrderId, findPaymentId, type SendRequest } from './serverRecords';
import { errorCodeOf, isAlreadyDone, statusOf } from './syncErrors';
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
/** So many requests in a row without any answer, and the line counts as dead. */
const SILENCE_LIMIT = 3;

type FlushContext = {
  store: SyncStore;
  request: SendRequest;
  /** The business in whose name requests go out now; null while there is none. */
  getTenantId: () => string | null;
  isOnline?: () => boolean;
  now?: () => number;
};

let isRunning = false;

/** One pass over what is due. Does nothing while another pass runs. */
export async function flushSyncQueue(context: FlushContext): Promise<void> {
  if (isRunning) return;
  isRunning = true;
  try {
    await runPass(context);
  } finally {
    isRunning = false;
  }
}

async function runPass(context: FlushContext) {
  const { store, getTenantId, isOnline = () => true, now = Date.now } = context;
  const tenantId = getTenantId();
  if (tenantId === null || !isOnline()) return;
  const startedAt = now();
  const due = (await store.all())
    .filter((item) => belongsTo(tenantId, item) && isDue(item, startedAt))
    .sort((a, b) => a.priority - b.priority);

  let silence = 0;
  for (const { id } of due) {
    if (getTenantId() !== tenantId || !isOnline()) return;
    // As it is now: the pass itself changes the steps of an order, and the cashier may discard them.
    const items = await store.all();
    const item = items.find((queued) => queued.id === id);
    const obstacle = item && obstacleFor(item, items)
    ...
  }
}
