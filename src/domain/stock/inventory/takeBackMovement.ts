import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { nextPage } from '@/core/cache/pages';
import { toDecimal } from '@/core/money/money';
import { settleTogether } from '@/core/writes/settleTogether';
import { itemPath } from './inventoryQueries';
import type { InventoryMovement } from './types';

/** What was booked once too often. */
export type ExtraMovement = { itemId: string; movement: InventoryMovement };

const PAGE_SIZE = 100;
const MOST_ROWS = 1000;
const CORRECTING_MS = 60_000;

/**
 * Books the opposite once, however often and on how many devices people ask for it. Answers whether there was
 * something left to do.
 */
export const takeBackMovement = (extra: ExtraMovement): Promise<boolean> =>
  settleTogether({ due: () => dueFor(extra), book: (due) => book(extra, due) });

/** As much as the movement, one way or the other: by that it is known again. */
function book({ itemId, movement }: ExtraMovement, due: number) {
  const json = {
    delta: toDecimal(movement.delta).abs().times(Math.sign(due)).toFixed(),
    type: 'MANUAL_ADJUSTMENT',
    notes: 'Estaba registrado dos veces',
  };
  return apiClient.post(itemPath(itemId, 'adjust'), { json });
}

/** What is missing until the movement counts no more. A count since then has put the shelf right. */
export async function dueFor({ itemId, movement }: ExtraMovement): Promise<number> {
  const later = await movementsAfter(itemId, movement.id);
  const opposite = toDecimal(movement.delta).negated();
  if (later.some(({ type }) => type === 'INITIAL_COUNT')) return 0;
  const byHand = later.filter(
    ({ type, delta }) =>
      type === 'MANUAL_ADJUSTMENT' && toDecimal(delta).abs().equals(opposite.abs()),
  );
  const first = byHand.find(({ delta }) => opposite.equals(delta));
  if (!first) return opposite.toNumber();
  // Whoever has corrected too much takes that back at once. What comes later is other business.
  const end = Date.parse(first.createdAt) + CORRECTING_MS;
  return byHand
    .slice(byHand.indexOf(first))
    .filter(({ createdAt }) => Date.parse(createdAt) < end)
    .reduce((due, { delta }) => due.minus(delta), opposite)
    .toNumber();
}

/** Oldest first. */
async function movementsAfter(itemId: string, movementId: string) {
  const later = new Map<string, InventoryMovement>();
  for (let page: number | undefined = 1; page && later.size < MOST_ROWS; ) {
    const list: PagedList<InventoryMovement> = await apiClient
      .get(itemPath(itemId, 'transactions'), { searchParams: { page, limit: PAGE_SIZE } })
      .json();
    for (const row of list.items) {
      if (row.id === movementId) return [...later.values()].reverse();
      later.set(row.id, row);
    }
    page = nextPage(list);
  }
  throw new Error('The movement is no longer in the list.');
}
