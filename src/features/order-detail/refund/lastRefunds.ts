import { type Infer, number, type } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';

const lastRefund = type({
  amount: number(),
  /** What of the order's money had gone back before. */
  refundedBefore: number(),
  /** What the order came to on the screen: later dishes have nothing to do with it. */
  total: number(),
  /** What was off it by then. Since then, somebody may have taken off what went back. */
  discount: number(),
});

export type LastRefund = Readonly<Infer<typeof lastRefund>>;

const { useNotes, note } = createDeviceNotes({
  name: 'kova-last-refunds',
  field: 'byOrder',
  value: lastRefund,
});

/**
 * Only for `refundsAreOwedAgain`. By the ids of their orders, until people have told whether the guests still pay what
 * went back.
 */
export const useLastRefunds = useNotes;

/** Before its request: the answer may get lost. Null once nobody has to be asked any more. */
export const noteLastRefund = note;
