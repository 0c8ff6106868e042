/*
 * Sums up what the kitchen screens show of one order: its lines that are not ready, and whether
 * work on it has begun. A timeout or a failed read gives the same null as screens that nobody here
 * can read.
 */
import { withinLimit } from '@/core/api/timeLimit';
import type { PosOrder } from '@/domain/orders/types';
import type { OnScreens } from '@/domain/orders/unfinishedDishes';
import { readBoards } from './readBoards';

/** A waiter stands there with the plates. */
const LOOK_MS = 3000;

type Asked = Pick<PosOrder, 'id' | 'locationId'>;

/** See `unfinishedDishes`. */
export const unfinishedOnScreens = (order: Asked): Promise<OnScreens | null> =>
  withinLimit(readScreens(order), { milliseconds: LOOK_MS }).catch(() => null);

async function readScreens({ id, locationId }: Asked): Promise<OnScreens | null> {
  const boards = await readBoards(locationId);
  if (!boards) return null;
  // An order on no board yields an empty set and `isBegun` false, which is not the same as null.
  const lines = boards.flat().filter(({ orderId }) => orderId === id);
  const unfinished = lines.filter(({ kdsStatus }) => kdsStatus !== 'READY');
  return {
    unfinished: new Set(unfinished.map((line) => line.id)),
    isBegun: lines.some(({ kdsStatus }) => kdsStatus !== 'PENDING'),
  };
}
