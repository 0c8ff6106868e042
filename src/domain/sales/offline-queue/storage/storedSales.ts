import { readStoredText } from '@/core/device/storedShapes';
import { addToast } from '@/core/notices/addToast';
import { keyValueStore } from '@/platform/keyValueStore';
import { readEarlierWrites, salesOfWrites } from './earlierQueue';
import { type QueuedSale, queuedSale } from './queuedSale';

/** Everything below it belongs to the queue. The record itself has its agreed form, a list of requests. */
const QUEUE_KEY = '@kova/sync-queue';
const SALE_KEY = `${QUEUE_KEY}/sale/`;
const UNREADABLE = '/unreadable-';

/** Those that the user has been told of. Where windows share the device, all is read every few seconds. */
const reported = new Set<string>();

type StoredText = readonly [key: string, text: string];

export const recordKeyOf = (id: string) => `${SALE_KEY}${id}`;

export async function readStoredSale(id: string): Promise<QueuedSale | null> {
  return readStoredText((await keyValueStore.getItem(recordKeyOf(id))) ?? '', queuedSale);
}

/**
 * Whether a newer version has stored the sale in a way that this one can't read. It stays there for that one to send,
 * unless it was saved as an open tab and is charged only now: then its payments are known here alone.
 */
export async function isOfOtherVersion({ id, payments }: QueuedSale): Promise<boolean> {
  const text = (await keyValueStore.getItem(recordKeyOf(id))) ?? '';
  if (isTorn(text) || readStoredText(text, queuedSale)) return false;
  return payments.length === 0 || JSON.parse(text)?.payments?.length !== 0;
}

/** Sales that lie there as lists of requests are among them, and get records of their own. */
export async function readStoredSales(signal: AbortSignal): Promise<QueuedSale[]> {
  const ofOthers: string[] = [];
  const sales: QueuedSale[] = [];
  const damaged: StoredText[] = [];
  const earlier: StoredText[] = [];
  for (const [key, text] of await readRecords()) {
    const sale = readStoredText(text, queuedSale);
    if (!key.startsWith(SALE_KEY)) earlier.push([key, text]);
    else if (sale) sales.push(sale);
    else if (isTorn(text)) damaged.push([key, text]);
    else ofOthers.push(key);
  }
  const writes = earlier.flatMap(([key, text]) => {
    const { writes, isWhole } = readEarlierWrites(text);
    if (!isWhole) damaged.push([key, text]);
    return writes;
  });
  const adopted = salesOfWrites(writes).filter(({ id }) => !sales.some((sale) => sale.id === id));

  const copies = damaged.map(([key, text]) => [`${key}${UNREADABLE}${Date.now()}`, text] as const);
  const texts = adopted.map((sale) => [recordKeyOf(sale.id), JSON.stringify(sale)] as const);
  await replace([...damaged, ...earlier], [...copies, ...texts], signal);
  tellOfUnread(
    damaged.map(([key]) => key),
    'Guardamos una copia en este equipo. Avisá a soporte y no desinstales la app.',
  );
  tellOfUnread(
    ofOthers,
    'Las dejó una versión más nueva de la app, que las sube cuando vuelva. Actualizala, y no la desinstales.',
  );
  return [...sales, ...adopted];
}

function tellOfUnread(keys: readonly string[], description: string) {
  if (keys.every((key) => reported.has(key))) return;
  for (const key of keys) reported.add(key);
  addToast({
    title: 'Hay ventas guardadas que no se pueden leer',
    description,
    color: 'danger',
    timeout: 0,
  });
}

/** Cut off while it was written: no version will ever read it. */
function isTorn(text: string): boolean {
  try {
    return typeof JSON.parse(text) !== 'object';
  } catch {
    return true;
  }
}

async function readRecords(): Promise<StoredText[]> {
  const keys = (await keyValueStore.getAllKeys()).filter(
    (key) => key.startsWith(QUEUE_KEY) && !key.includes(UNREADABLE),
  );
  const records = await keyValueStore.multiGet(keys);
  return records.flatMap(([key, text]) => (text === null ? [] : [[key, text] as const]));
}

async function replace(
  records: readonly StoredText[],
  by: readonly StoredText[],
  signal: AbortSignal,
) {
  if (records.length === 0) return;
  try {
    await keyValueStore.multiSet(by);
    // After a long wait a newer sale may have taken the place of a damaged one.
    if (!signal.aborted) await keyValueStore.multiRemove(records.map(([key]) => key));
  } catch {
    // What the device has no room for stays as it is, and is found again at the next start.
  }
}
