import type { PosOrder } from './types';

/** What the kitchen's screens show of an order. */
export type OnScreens = {
  /** The ids of its lines that aren't ready there. */
  unfinished: ReadonlySet<string>;
  /** Whether a cook has touched any of them. Some houses only read their screens. */
  isBegun: boolean;
};

type Look = (order: Pick<PosOrder, 'id' | 'locationId'>) => Promise<OnScreens | null>;

let look: Look = async () => ({ unfinished: new Set(), isBegun: false });

/** For start-up: the kitchen's screens stand above this layer. */
export const setUnfinishedDishes = (next: Look) => {
  look = next;
};

/** Null where there may be screens, and nobody here can read them. */
export const unfinishedDishes: Look = (order) => look(order);
