/*
 * Discards a queued sale, then takes back what hung on it: kitchen tickets, the memory of the sale
 * and the cash expected in the till. Each of these steps returns its own reversal, and the toast's
 * undo runs them once the sale is back in the queue.
 */
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { giveUpQueued, undoGiveUp } from '@/domain/sales/checkout/given-up/giveUpSale';
import { forgetDiscarded } from '@/domain/sales/checkout/on-screen/forgetDiscarded';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { restoreOfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import type { QueuedSale } from '@/domain/sales/offline-queue/storage/queuedSale';
import { discardedCash } from '@/domain/till/closingNotes';
import { withdrawTickets } from '@/printing/kitchen-tickets/ticketRecords';

const UNDO_MS = 10_000;
/** People have read what became of its order, or that the service has none. */
const IS_TOLD: readonly QueuedSale['obstacle'][] = ['closed order', 'paid order', 'account', 'day'];

/** The queue holds the only record of a sale's money: for a while the cashier can have it back. */
export async function discardWithUndo(
  sale: OfflineSale,
  discard: (sale: OfflineSale) => Promise<QueuedSale | null>,
) {
  // Awaited first, since the steps below need the record that was removed.
  const discarded = await discard(sale);
  const name = sale.total > 0 ? `Venta de ${formatCLP(sale.total)}` : 'Cuenta';
  const words = sale.isHeldUp
    ? { gone: 'Pedido cancelado', back: 'Pedido recuperado' }
    : { gone: `${name} descartada`, back: `${name} recuperada` };
  // With null there is nothing to restore, so neither toast nor side effects may follow.
  if (!discarded) return;
  const oweTickets = await withdrawTickets(discarded.id);
  const rememberSale = forgetDiscarded(discarded.id);
  const expectCash = discardedCash.add(sale.drawer?.cash ?? 0, sale.branchId);
  offerUndo(discarded, words, () => {
    oweTickets();
    rememberSale();
    expectCash();
  });
  // Comes after the toast, so the undo is on offer without waiting for this call.
  if (!IS_TOLD.includes(discarded.obstacle)) await giveUpQueued(discarded);
}

function offerUndo(
  discarded: QueuedSale,
  words: { gone: string; back: string },
  onRestored: () => void,
) {
  // A failed restore offers the same undo again under a title that says so, and the side effects
  // stay as they are.
  const undo = () =>
    restoreOfflineSale(discarded).then(
      () => {
        // Only after the restore has succeeded, or tickets and cash would return for a sale that
        // isn't queued.
        onRestored();
        undoGiveUp(discarded, words.back);
      },
      () =>
        offerUndo(discarded, { ...words, gone: `${words.gone}: no se pudo recuperar` }, onRestored),
    );
  addToast({
    title: words.gone,
    color: 'warning',
    timeout: UNDO_MS,
    action: { label: 'Deshacer', onPress: () => void undo() },
  });
}
