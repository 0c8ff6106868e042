/** In an endpoint, where the server's id of the order goes once it is known. */
export const ORDER_ID_TOKEN = '{orderId}';

export const MAX_RETRIES = 3;

/** The body of the request, and fields for the queue alone, which the server never sees. */
export type SyncPayload = {
  /** By which the server recognises a write that it already has. */
  offlineId?: string;
  /** The queued order that this step belongs to. Gone once the endpoint names the order. */
  __orderOfflineId?: string;
  /** Another queued step that has to be done first. */
  __afterOfflineId?: string;
  /** A payment, which is created with one request and completed with another. */
  __completeAfter?: boolean;
  /** The created payment, so that a retry only completes it. */
  __paymentServerId?: string;
  [field: string]: unknown;
};

/** What a checkout hands over. */
export type NewSyncItem = {
  operation: 'CREATE';
  entityType: 'order' | 'adjustment' | 'payment';
  /** Relative to the API. */
  endpoint: string;
  method: 'POST';
  payload: SyncPayload;
  /** Lower numbers are sent first. */
  priority: number;
  maxRetries: number;
};

/** One queued write. Never changed in place: the store keeps the text of each one it has written. */
export type SyncItem = NewSyncItem & {
  /** Counted up and never used twice. */
  id: number;
  dedupKey?: string;
  /** The business that sold. Records of earlier versions lack it and count as the present one's. */
  tenantId?: string;
  /** Failed attempts. At `MAX_RETRIES` the write has failed and waits for the cashier. */
  retries: number;
  nextRetryAt: string | null;
  createdAt: string;
  lastAttemptAt: string | null;
  error: string | null;
};

export const hasFailed = ({ retries }: SyncItem) => retries >= MAX_RETRIES;

/** The id under which the server knows a write, or else its order. */
export const payloadOfflineId = ({ offlineId, __orderOfflineId }: SyncPayload) =>
  offlineId ?? __orderOfflineId;

/** Two writes with one key are the same one. It stays as it was when the write was queued. */
export function syncDedupKey(endpoint: string, payload: SyncPayload): string | undefined {
  const offlineId = payloadOfflineId(payload);
  return offlineId && `${endpoint}|${offlineId}`;
}

export const belongsTo = (tenantId: string, owner: { tenantId?: string }) =>
  owner.tenantId === undefined || owner.tenantId === tenantId;
