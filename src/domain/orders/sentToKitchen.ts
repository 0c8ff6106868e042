import type { PosOrder } from './types';

/** `mayBeOfOthers`: somebody else was first, unless the system has sent the same request twice. */
type Listener = (order: PosOrder, sending: { mayBeOfOthers: boolean }) => unknown;

let listener: Listener = () => undefined;

/** For start-up: called with each order that somebody on this device sends on to the kitchen. */
export const onSentToKitchen = (next: Listener) => {
  listener = next;
};

export const tellSentToKitchen: Listener = (...sent) => listener(...sent);
