import { type Infer, number, record, string, type } from 'superstruct';
import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { persistedRecord } from '@/core/device/persistStorage';
import { readStored } from '@/core/device/storedShapes';
import { isChargeable } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';

/** By the ids of their orders. `paid` is what had been paid by then. */
const printedBills = type({ bills: record(string(), type({ due: number(), paid: number() })) });

type PrintedBills = Readonly<Infer<typeof printedBills>>;

/** More than a full room has open. */
const KEPT = 100;

/**
 * What the bills say that guests got from this device. The service keeps no record of that, so that no other
 * device knows.
 */
export const usePrintedBills = create<PrintedBills>()(
  persist((): PrintedBills => ({ bills: {} }), {
    name: 'kova-printed-bills',
    version: 0,
    storage: persistedRecord('local', (stored) => readStored(stored, printedBills)),
    // Reading the device takes time, and somebody may have printed meanwhile.
    merge: (stored, { bills }) => ({
      bills: { ...(stored as PrintedBills | undefined)?.bills, ...bills },
    }),
  }),
);

type Bill = Pick<PosOrder, 'id' | 'status' | 'total' | 'amountPaid'>;

/** Takes the place of an earlier one. A paid order's is a receipt, of which nobody goes by the sum. */
export function notePrintedBill({ id, status, total, amountPaid }: Bill) {
  const { [id]: _earlier, ...others } = usePrintedBills.getState().bills;
  const latest = Object.entries(others).slice(1 - KEPT);
  const paid = Number(amountPaid ?? 0);
  const own = isChargeable(status, total, amountPaid)
    ? { [id]: { due: Number(total) - paid, paid } }
    : {};
  usePrintedBills.setState({ bills: { ...Object.fromEntries(latest), ...own } });
}

export type Account = { id: string; due: number; paid: number };

/**
 * What the accounts come to on paper, for those that come to something else now. After another payment, guests
 * go by what was left then.
 */
export const otherSumsOnPaper = <Known extends Account>(
  { bills }: PrintedBills,
  accounts: readonly Known[],
): Known[] =>
  accounts.flatMap((account) => {
    const printed = bills[account.id];
    // There are no coins below one peso.
    const isOther = printed?.paid === account.paid && Math.abs(printed.due - account.due) >= 1;
    return isOther ? { ...account, due: printed.due } : [];
  });
