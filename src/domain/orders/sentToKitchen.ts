import type { PosOrder } from './types';

type Sent = {
  order: PosOrder;
  /** Somebody else was first, unless the system has sent the same request twice. */
  mayBeOfOthers: boolean;
};

type Sending = (orderId: string, send: () => Promise<Sent>) => Promise<Sent>;

let around: Sending = (_orderId, send) => send();

/** For start-up: goes around each request by which somebody on this device sends an order on to the kitchen. */
export const aroundSendingOn = (next: Sending) => {
  around = next;
};

export const sendOnToKitchen: Sending = (...sending) => around(...sending);
