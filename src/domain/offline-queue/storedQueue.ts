import { keyValueStore } from '@/platform/keyValueStore';
import type { SyncItem } from './syncItem';
import type { ItemChange } from './syncStore';

export const RECORD_KEY = '@kova/sync-queue';

/**
 * A longer queue goes on in further records of the same form. In a single one each sale would take
 * longer to store than the one before, and Android can't read back a record of more than 2 MB.
 */
const PAGE_SIZE = 50;

type Page = { key: string; items: readonly SyncItem[] };

export type StoredQueue = {
  /** The last id given. */
  seq: number;
  /** In the order of queueing. The last one has the main key, takes new sales and names the others. */
  pages: readonly Page[];
  /** Those of all pages. */
  items: readonly SyncItem[];
};

export const queueOf = (seq: number, pages: readonly Page[]): StoredQueue => ({
  seq,
  pages,
  items: ([] as SyncItem[]).concat(...pages.map(({ items }) => items)),
});

/** What is added at once stays on one page, so that the device stores all of it or nothing. */
export function addItems(
  { seq, pages }: StoredQueue,
  added: readonly Omit<SyncItem, 'id'>[],
): StoredQueue {
  const fullPages = pages.slice(0, -1);
  let items = pages.at(-1)?.items ?? [];
  const [first] = items;
  if (first && items.length >= PAGE_SIZE) {
    fullPages.push({ key: `${RECORD_KEY}/${first.createdAt}-${first.id}`, items });
    items = [];
  }
  const numbered = added.map((item, index) => ({ id: seq + index + 1, ...item }));
  const latest = { key: RECORD_KEY, items: [...items, ...numbered] };
  return queueOf(seq + added.length, [...fullPages, latest]);
}

/** Pages without a change stay the same object, which the device need not write again. */
export function changeItems({ seq, pages }: StoredQueue, change: ItemChange): StoredQueue {
  const changed = pages.map((page) => {
    if (page.items.every((item) => change(item) === item)) return page;
    return { ...page, items: page.items.map(change).filter((item) => item !== null) };
  });
  return queueOf(
    seq,
    changed.filter(({ key, items }) => key === RECORD_KEY || items.length > 0),
  );
}

/** Leaves alone what the device has already. */
export async function writeStoredQueue(
  { seq, pages }: StoredQueue,
  saved: StoredQueue | null,
): Promise<void> {
  for (const { key } of saved?.pages ?? []) {
    if (!pages.some((page) => page.key === key)) await keyValueStore.removeItem(key);
  }
  for (const page of pages) {
    if (saved?.pages.includes(page)) continue;
    const others = page.key === RECORD_KEY ? pages.slice(0, -1).map(({ key }) => key) : [];
    const list = others.length > 0 ? `,"pages":${JSON.stringify(others)}` : '';
    const items = page.items.map(textOf).join(',');
    await keyValueStore.setItem(page.key, `{"seq":${seq},"items":[${items}]${list}}`);
  }
}

/** Most items of a page are as they were when it was last written. */
const texts = new WeakMap<SyncItem, string>();

function textOf(item: SyncItem): string {
  const text = texts.get(item) ?? JSON.stringify(item);
  texts.set(item, text);
  return text;
}
