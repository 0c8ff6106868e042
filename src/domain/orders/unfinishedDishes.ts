import type { PosOrder } from './types';

type Look = (order: Pick<PosOrder, 'id' | 'locationId'>) => Promise<ReadonlySet<string> | null>;

const NONE: ReadonlySet<string> = new Set();

let look: Look = async () => NONE;

/** For start-up: the kitchen's screens stand above this layer. */
export const setUnfinishedDishes = (next: Look) => {
  look = next;
};

/**
 * The ids of the lines that aren't ready on the kitchen's screens, once a cook has begun with the order there. Null where
 * there may be screens, and nobody here can read them.
 */
export const unfinishedDishes: Look = (order) => look(order);
