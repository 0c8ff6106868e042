import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { forgetDiscarded } from '@/domain/sales/checkout/end/forgetDiscarded';
import { giveUpQueued, tellTakenBack } from '@/domain/sales/checkout/end/giveUpSale';
import type { OfflineSale } from '@/domain/sales/offline-queue/offlineSales';
import { restoreOfflineSale } from '@/domain/sales/offline-queue/offlineSalesList';
import type { QueuedSale } from '@/domain/sales/offline-queue/queuedSale';

const UNDO_MS = 10_000;
const IS_CLOSED: readonly QueuedSale['obstacle'][] = ['closed order', 'paid order'];

/** The queue holds the only record of a sale's money: for a while the cashier can have it back. */
export async function discardWithUndo(
  sale: OfflineSale,
  discard: (sale: OfflineSale) => Promise<QueuedSale | null>,
) {
  const discarded = await discard(sale);
  const name = sale.total > 0 ? `Venta de ${formatCLP(sale.total)}` : 'Cuenta';
  if (!discarded) return;
  offerUndo(discarded, name, forgetDiscarded(discarded.id));
  // Where the order takes no money any more, they have read why.
  if (!IS_CLOSED.includes(discarded.obstacle)) await giveUpQueued(discarded);
}

function offerUndo(
  discarded: QueuedSale,
  name: string,
  onRestored: () => void,
  title = `${name} descartada`,
) {
  const undo = () =>
    restoreOfflineSale(discarded).then(
      () => {
        onRestored();
        tellTakenBack(discarded, `${name} recuperada`);
      },
      () => offerUndo(discarded, name, onRestored, `${name}: no se pudo recuperar`),
    );
  addToast({
    title,
    color: 'warning',
    timeout: UNDO_MS,
    action: { label: 'Deshacer', onPress: () => void undo() },
  });
}
