import { type Infer, number, pick, string, type } from 'superstruct';
import { useShallow } from 'zustand/react/shallow';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { listOf, maybe, orNull } from '@/core/device/storedShapes';
import { PAYMENT_DETAIL_NAMES } from './tender/paymentDetails';
import { paymentDto, taker } from './types';

const tableCharge = type({
  payment: pick(paymentDto, ['paymentMethodId', 'tip', ...PAYMENT_DETAIL_NAMES]),
  /** As they were when it was to pay for all of them. */
  orders: listOf(
    type({ id: string(), tableId: orNull(string()), total: number(), amountPaid: number() }),
  ),
  /** What was on the screen, with the tip, and what the guests handed over for it; 0 when that was no cash. */
  total: number(),
  cash: number(),
  methodName: string(),
  /** Whoever charges the table next may have another till. */
  takenBy: maybe(taker),
});

/** One press for all that a table owes. */
export type TableCharge = Readonly<Infer<typeof tableCharge>>;

/**
 * Charges of whole tables that had no answer, by the id of the table. People close the sheet, or the app, and the
 * next press has to know what to look for.
 */
const { useNotes, note, noteFirst } = createDeviceNotes({
  name: 'kova-unheard-tables',
  field: 'byTable',
  value: tableCharge,
});

export const unheardChargeOf = (tableId: string): TableCharge | undefined =>
  useNotes.getState().byTable[tableId];

/** The one that was to pay for this order, too, as long as nobody has paid for it since. */
export const unheardChargeFor = (orderId: string, received: number) =>
  Object.values(useNotes.getState().byTable).findLast(({ orders }) =>
    orders.some(({ id, amountPaid }) => id === orderId && amountPaid === received),
  );

export const useTablesUnheardAtTill = (tillId: string): TableCharge[] =>
  useNotes(
    useShallow(({ byTable }) =>
      Object.values(byTable).filter(({ takenBy }) => takenBy?.tillId === tillId),
    ),
  );

export const noteUnheardCharge = note;
export const noteChargeFirst = noteFirst;
