import { number, type } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { isChargeable } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';

/**
 * What the bills say that guests got from this device, by the ids of their orders. `paid` is what had been paid
 * by then. The service keeps no record of that, so that no other device knows.
 */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-printed-bills',
  field: 'bills',
  value: type({ due: number(), paid: number() }),
});

export const usePrintedBills = useNotes;

type PrintedBills = ReturnType<typeof useNotes.getState>;

type Bill = Pick<PosOrder, 'id' | 'status' | 'total' | 'amountPaid'>;

/** Takes the place of an earlier one. A paid order's is a receipt, of which nobody goes by the sum. */
export function notePrintedBill({ id, status, total, amountPaid }: Bill) {
  const paid = Number(amountPaid ?? 0);
  note(id, isChargeable(status, total, amountPaid) ? { due: Number(total) - paid, paid } : null);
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
