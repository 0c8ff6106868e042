/*
 * Loads the queue from the device: first the main record, then the pages it lists, joined into one
 * queue. Each record is checked item by item, so that one damaged item does not cost the others.
 * If anything was unreadable, the raw text is copied, the cleaned queue is written back and the
 * user gets a notice that stays.
 */
import { addToast } from '@/core/notices/addToast';
import { keyValueStore } from '@/platform/keyValueStore';
import { queueOf, RECORD_KEY, type StoredQueue, writeStoredQueue } from './storedQueue';
import type { SyncItem } from './syncItem';

/**
 * Rejects when the device doesn't answer, because an empty queue would then replace the real one. What
 * makes no sense is copied aside before anything is written over it.
 */
export async function readStoredQueue(): Promise<StoredQueue> {
  const latest = await readRecord(RECORD_KEY);
  const records: (typeof latest)[] = [];
  for (const key of latest.pages) records.push(await readRecord(key));
  // The main record goes last, after the pages it lists.
  records.push(latest);

  // New ids must not repeat old ones even if the stored counter was lost: with seq 0 and a highest
  // id of 7, counting goes on from 7. The 0 covers an empty queue.
  const lastId = Math.max(0, ...records.flatMap(({ items }) => items.map(({ id }) => id)));
  const queue = queueOf(Math.max(latest.seq, lastId), records);
  const damaged = records.filter(({ isWhole }) => !isWhole);
  if (damaged.length > 0) {
    for (const { key, text } of damaged) {
      // If this copy fails, the function rejects before the original is overwritten.
      await keyValueStore.setItem(`${key}/unreadable-${Date.now()}`, text);
    }
    // Null says that nothing on the device can be taken as already written.
    await writeStoredQueue(queue, null);
    addToast({
      title: 'Hay ventas guardadas que no se pueden leer',
      description: 'Guardamos una copia en este equipo. Avisá a soporte y no desinstales la app.',
      color: 'danger',
      timeout: 0,
    });
  }
  return queue;
}

async function readRecord(key: string) {
  // A missing record is an empty, whole one, so a first start raises no alarm.
  const text = (await keyValueStore.getItem(key)) ?? '{}';
  const record = parse(text);
  const { seq, items = [], pages = [] } = isRecord(record) ? record : {};
  const readable = Array.isArray(items) ? items.filter(isSyncItem) : [];
  return {
    key,
    text,
    isWhole: isRecord(record) && Array.isArray(items) && readable.length === items.length,
    seq: isNumber(seq) ? seq : 0,
    items: readable,
    pages: Array.isArray(pages) ? pages.filter(isText) : [],
  };
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    // Undefined is no record, so the caller marks the text as damaged.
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

const isNumber = (value: unknown): value is number =>
  typeof value === 'number' && Number.isFinite(value);

const isText = (value: unknown): value is string => typeof value === 'string';

/**
 * Null and undefined pass as well as text.
 */
const isOptionalText = (value: unknown) => isText(value ?? '');
