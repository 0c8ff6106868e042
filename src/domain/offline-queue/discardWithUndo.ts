/*
 * Discards a queued sale and offers for ten seconds to put it back. The rows are copied before the
 * discard, and the toast's action holds that copy until it is pressed or the toast goes.
 */
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import type { OfflineSale } from './offlineSales';
import { refreshOfflineSales } from './offlineSalesList';
import type { SyncItem } from './syncItem';
import { getSyncStore } from './syncStore';

const UNDO_MS = 10_000;

/**
 * Read afresh from the store on each call, so the same question before and after the discard shows
 * what it did.
 */
const itemsOf = async ({ itemIds }: OfflineSale) =>
  (await getSyncStore().all()).filter(({ id }) => itemIds.includes(id));

/** The queue holds the only record of a sale's money: for a while the cashier can have it back. */
export async function discardWithUndo(
  sale: OfflineSale,
  discard: (sale: OfflineSale) => Promise<void>,
) {
  const items = await itemsOf(sale);
  await discard(sale);
  // If a row is still queued, no undo is offered, since putting the copy back could double it.
  const isGone = (await itemsOf(sale)).length === 0;
  if (isGone) offerUndo(items, sale.total > 0 ? `Venta de ${formatCLP(sale.total)}` : 'Cuenta');
}

function offerUndo(items: readonly SyncItem[], name: string, title = `${name} descartada`) {
  addToast({
    title,
    variant: 'warning',
    timeout: UNDO_MS,
    action: {
      label: 'Deshacer',
      // A failed recovery shows a new toast with the same rows, so the cashier can try again.
      onPress: () =>
        void putBack(items).catch(() => offerUndo(items, name, `${name}: no se pudo recuperar`)),
    },
  });
}

async function putBack(items: readonly SyncItem[]) {
  // The old ids are left out because the rows enter the queue as new ones.
  await getSyncStore().enqueue(items.map(({ id: _id, ...item }) => item));
  await refreshOfflineSales();
}
