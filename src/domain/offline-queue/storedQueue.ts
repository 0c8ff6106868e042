import { addToast } from '@/core/notices/addToast';
import type { KeyValueStore } from '@/platform/keyValueStore/types';
import type { SyncItem } from './syncItem';

const RECORD_KEY = '@kova/sync-queue';

export type StoredQueue = {
  /** The last id given. */
  seq: number;
  items: readonly SyncItem[];
};

/**
 * Rejects when the device doesn't answer, because an empty queue would then replace the real one. What
 * can't be understood is copied aside before anything can be written over it.
 */
export async function readStoredQueue(storage: KeyValueStore): Promise<StoredQueue> {
  const text = await storage.getItem(RECORD_KEY);
  if (!text) return { seq: 0, items: [] };
  const { queue, isWhole } = parseQueue(text);
  if (isWhole) return queue;
  await storage.setItem(`${RECORD_KEY}/unreadable-${Date.now()}`, text);
  await writeStoredQueue(storage, queue);
  addToast({
    title: 'Hay ventas guardadas que no se pueden leer',
    description: 'Guardamos una copia en este equipo. Avisá a soporte y no desinstales la app.',
    color: 'danger',
    timeout: 0,
  });
  return queue;
}

export const writeStoredQueue = (storage: KeyValueStore, { seq, items }: StoredQueue) =>
  storage.setItem(RECORD_KEY, `{"seq":${seq},"items":[${items.map(textOf).join(',')}]}`);

/** A long queue is written at every sale, and nearly all of it is as it was the last time. */
const texts = new WeakMap<SyncItem, string>();

function textOf(item: SyncItem): string {
  const known = texts.get(item);
  if (known !== undefined) return known;
  const text = JSON.stringify(item);
  texts.set(item, text);
  return text;
}

function parseQueue(text: string): { queue: StoredQueue; isWhole: boolean } {
  const stored = parse(text);
  if (!isRecord(stored)) return { queue: { seq: 0, items: [] }, isWhole: false };
  const { seq, items: listed = [] } = stored;
  const items = Array.isArray(listed) ? listed.filter(isSyncItem) : [];
  const lastId = items.reduce((last, { id }) => Math.max(last, id), 0);
  return {
    queue: { seq: Math.max(isNumber(seq) ? seq : 0, lastId), items },
    isWhole: Array.isArray(listed) && items.length === listed.length,
  };
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

const isSyncItem = (item: unknown): item is SyncItem =>
  isRecord(item) &&
  [item.id, item.priority, item.retries].every(isNumber) &&
  [item.entityType, item.endpoint, item.method, item.createdAt].every(isText) &&
  [item.dedupKey, item.tenantId, item.nextRetryAt, item.error].every(isOptionalText) &&
  isRecord(item.payload);

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const isNumber = (value: unknown) => typeof value === 'number' && Number.isFinite(value);

const isText = (value: unknown) => typeof value === 'string';

const isOptionalText = (value: unknown) => isText(value ?? '');
