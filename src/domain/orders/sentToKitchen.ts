import type { PosOrder } from './types';

type Listener = (order: PosOrder) => unknown;

let listener: Listener = () => undefined;

/** For start-up: called with each order that somebody on this device sends on to the kitchen. */
export const onSentToKitchen = (next: Listener) => {
  listener = next;
};

export const tellSentToKitchen: Listener = (order) => listener(order);
