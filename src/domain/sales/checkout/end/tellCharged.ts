import { formatCLP, toDecimal } from '@/core/money/money';
import { type AddToastOptions, addToast, dismissNotice } from '@/core/notices/addToast';
import { computeReceivedAndChange } from '../../payments/cashReceived';
import type { Taker } from '../../payments/types';
import type { Tender } from '../payment/payOrder';

/** The sheet is gone by then, and the change is still being counted out. */
const COUNTING_MS = 15_000;

/** What goes back to whoever handed over `cash` for `total`, and how long a notice tells it. Null: nothing. */
export function changeToCount(total: number, cash: number) {
  const { change } = computeReceivedAndChange(String(cash), total);
  return change.greaterThan(0)
    ? { text: `Vuelto ${formatCLP(change)}`, timeout: COUNTING_MS }
    : null;
}

/** Of the last payment. */
let lastNotice = '';

/** What one guest gets back must not stand beside the payment of the next one. */
export const endLastChange = () => dismissNotice(lastNotice);

/** Takes the place of what was told of the last payment, unless it has to stay until somebody has read it. */
export function tellPaid(notice: AddToastOptions) {
  if (notice.timeout !== 0) {
    lastNotice = addToast({ ...notice, dedupeKey: 'charged' });
    return;
  }
  endLastChange();
  addToast(notice);
}

export function tellCharged({ amount, tip, cash }: Pick<Tender, 'amount' | 'tip' | 'cash'>) {
  const total = toDecimal(amount).plus(tip).toNumber();
  const change = changeToCount(total, cash);
  tellPaid({
    title: `Cobrado · ${formatCLP(total)}`,
    color: 'success',
    ...(change && { description: change.text, timeout: change.timeout, isCounted: true }),
  });
}

/** The queue has the sale, for the till of whoever took its money. */
export const tellLeftTo = ({ name }: Pick<Taker, 'name'>) =>
  addToast({
    title: `La venta quedó en la caja de ${name}`,
    description: 'Sube cuando entre en este equipo.',
    color: 'success',
  });
