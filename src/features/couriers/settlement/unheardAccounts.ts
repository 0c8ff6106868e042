import { type Infer, number, string, type, union } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';

const amount = union([string(), number()]);

const sentAccount = type({
  /** What stood on the screen. */
  shown: type({
    deliveries: number(),
    cashCollected: amount,
    payoutOwed: amount,
    netAmount: amount,
  }),
  /** When it was last seen open, in milliseconds since the epoch. */
  openAt: number(),
});

/**
 * Accounts that were being closed and had no answer, by courier. People close the sheet, or the app, and the courier
 * still stands there with the money.
 */
const { useNotes, note, noteFirst } = createDeviceNotes({
  name: 'kova-unheard-settlements',
  field: 'byCourier',
  value: sentAccount,
});

export const unheardAccountOf = (courierId: string): Infer<typeof sentAccount> | undefined =>
  useNotes.getState().byCourier[courierId];

export const noteAccountFirst = noteFirst;
export const forgetAccount = (courierId: string) => note(courierId, null);
