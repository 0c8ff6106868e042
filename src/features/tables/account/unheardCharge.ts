import { queryClient } from '@/core/cache/queryClient';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { lookOnceBack } from '@/core/writes/lookLater';
import type { PosOrder } from '@/domain/orders/types';
import { accountState, findSettlement } from '@/domain/room/tables/settleTable';
import { loadedTableCode, refreshAfterSettlement } from '@/domain/room/tables/tableQueries';
import type { SettleTableResult } from '@/domain/room/tables/types';
import { colleagueOf } from '@/domain/sales/checkout/payment/whoTookIt';
import { detailsOf, type PaymentDetailName } from '@/domain/sales/payments/tender/paymentDetails';
import type { OrderPayment, Taker } from '@/domain/sales/payments/types';
import {
  noteUnheardCharge,
  type TableCharge,
  unheardChargeOf,
} from '@/domain/sales/payments/unheardTables';
import { dueOf, endCharge, outcomeOf, restOf, type TableOutcome } from './tableOutcome';
import { noteOwnChange } from './useAccountEnd';

export type UnheardCharge = {
  payment: Pick<OrderPayment, 'amount' | 'tip' | 'paymentMethodId' | PaymentDetailName>;
  /** Who may have its money in a till of their own. */
  colleague: Taker | null;
  /** It was for all that the table owes, so that the next press can finish it. */
  isWhole: boolean;
};

/** What was to pay for these orders and never had an answer. The next guests hear nothing of it. */
export function shownUnheard(tableId: string, orders: readonly PosOrder[]): UnheardCharge | null {
  const known = unheardChargeOf(tableId);
  // They may have ordered more since, but nobody has paid for them.
  const isOwed = known?.orders.some((one) =>
    orders.some((now) => now.id === one.id && Number(now.amountPaid ?? 0) === one.amountPaid),
  );
  if (!known || !isOwed) return null;
  const { paymentMethodId, tip = 0 } = known.payment;
  const sums = { amount: String(dueOf(known.orders)), tip: String(tip) };
  const payment = { ...detailsOf(known.payment), paymentMethodId, ...sums };
  const isWhole = accountState(orders) === accountState(known.orders);
  return { payment, colleague: null, isWhole };
}

/** The same once the service has told what the table owes. */
export async function readUnheard(tableId: string, orders: readonly PosOrder[]) {
  const shown = shownUnheard(tableId, orders);
  if (shown) return { ...shown, colleague: await colleagueOf(unheardChargeOf(tableId)?.takenBy) };
  noteUnheardCharge(tableId, null);
  return null;
}

/** Tables whose sheet is open, which tells itself what came of a charge. */
const open = new Set<string>();

/** Answers what to call when the sheet closes: people have left it without knowing whether the guests have paid. */
export function followCharge(tableId: string) {
  open.add(tableId);
  return () => {
    open.delete(tableId);
    if (!unheardChargeOf(tableId)) return;
    lookOnceBack(`table ${tableId}`, async () => {
      const charge = unheardChargeOf(tableId);
      const found = charge && (await findSettlement(charge));
      return found && !open.has(tableId) ? () => tellLate(tableId, found, charge) : null;
    });
  };
}

function tellLate(tableId: string, found: SettleTableResult, charge: TableCharge) {
  const outcome = outcomeOf(found, charge, null);
  noteOwnChange(tableId);
  noteUnheardCharge(tableId, restOf(outcome, charge));
  tellPaidBefore(tableId, outcome, charge);
  refreshAfterSettlement(queryClient);
}

/** The table may have other guests by now, who have yet to pay. */
export function tellPaidBefore(tableId: string, outcome: TableOutcome, charge: TableCharge) {
  const table = ['la mesa', loadedTableCode(queryClient, tableId)].filter(Boolean).join(' ');
  const booked = formatCLP(outcome.booked);
  addToast(
    outcome.isDone
      ? {
          title: `El cobro de ${table} sí entró · ${booked}`,
          description: `Quedó en ${charge.methodName}: no lo cobres de nuevo.`,
          color: 'success',
          timeout: 0,
        }
      : {
          title: `Del cobro de ${table} entraron ${booked}`,
          description: `Eran ${formatCLP(charge.total)}. Si ya pagaron todo, no les pidas otro pago: abrí la mesa y tocá "Cobrar todo".`,
          color: 'warning',
          timeout: 0,
        },
  );
  endCharge(outcome, charge);
}
