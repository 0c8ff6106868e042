import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { computeReceivedAndChange } from '../../payments/cashReceived';
import type { Tender } from '../payment/payOrder';

/** The sheet is gone by then, and the change is still being counted out. */
const COUNTING_MS = 15_000;

export function tellCharged({ amount, tip, cash }: Pick<Tender, 'amount' | 'tip' | 'cash'>) {
  const total = toDecimal(amount).plus(tip).toNumber();
  const { change } = computeReceivedAndChange(String(cash), total);
  const end = change.greaterThan(0) ? `Vuelto ${formatCLP(change)}` : formatCLP(total);
  addToast({
    title: `Cobrado · ${end}`,
    color: 'success',
    dedupeKey: 'charged',
    ...(change.greaterThan(0) && { timeout: COUNTING_MS }),
  });
}
