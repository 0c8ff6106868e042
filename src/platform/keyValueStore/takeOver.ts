import { sharedAccess } from './sharedAccess';
import { transact } from './transact';

/*
 * A browser that has refused its database once has texts in `localStorage`, with unsent sales among them. They are
 * moved at the next start that has one. `localStorage` reaches the disk late: after a power cut it is again as it was
 * minutes before, and would bring back carts that are paid and tickets that are printed. It then lacks the mark, which
 * is written there last.
 */
const MARK = 'kova-taken-over';
const LAST = 'last';

type TakeOver = { count: number; keys: readonly string[] };

const textsLeft = () => Object.entries<string>(localStorage).filter(([key]) => key !== MARK);

/** Answers whether the database is the place for all texts from now on. */
export async function takeOver(): Promise<boolean> {
  if (textsLeft().length === 0) return true;
  // Two windows may start at once.
  const taking = sharedAccess.exclusively('kova-take-over', takeTexts);
  return taking.then(
    () => true,
    // Without room for them, what has never been moved is used where it lies.
    () => localStorage.getItem(MARK) !== null,
  );
}

async function takeTexts() {
  const left = textsLeft();
  const [last, keysThere] = await transact('readonly', (texts, taken) => [
    taken.get(LAST) as IDBRequest<TakeOver | undefined>,
    texts.getAllKeys(),
  ]);
  const { count, keys } = last ?? { count: 0, keys: [] };
  const isOutdated = last !== undefined && localStorage.getItem(MARK) !== `${count}`;
  const known = new Set<IDBValidKey>(isOutdated ? [...keys, ...keysThere] : []);
  const news = left.filter(([key]) => !known.has(key));
  const next: TakeOver = {
    count: count + 1,
    keys: [...new Set([...keys, ...news.map(([key]) => key)])],
  };
  await transact('readwrite', (texts, taken) => [
    ...news.map(([key, text]) => texts.put(text, key)),
    taken.put(next, LAST),
  ]);
  for (const [key, text] of left) {
    // A window to which the browser has refused the database may still be at work.
    if (localStorage.getItem(key) === text) localStorage.removeItem(key);
  }
  localStorage.setItem(MARK, `${next.count}`);
}
