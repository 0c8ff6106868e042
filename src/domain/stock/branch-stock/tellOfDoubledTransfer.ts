/*
 * Tells people that a transfer seems to have been done twice, and offers to send one of the two
 * back. Returns are counted by comparing two readings of the shelves with the branches swapped.
 * The same count decides whether the notice still holds, whether somebody has corrected it already
 * and what remains to be sent.
 */
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { inventoryKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { hasPermission } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { formatQuantity } from '@/core/text/quantity';
import { settleTogether } from '@/core/writes/settleTogether';
import { tellOfDouble } from '@/core/writes/tellOfDouble';
import { branchStockPath } from './branchStockQueries';
import { readShelves, type Shelves, type Transfer, timesSent } from './shelves';

/** `now` is what both branches have after it was done twice. */
export function tellOfDoubledTransfer(sourceId: string, transfer: Transfer, now: Shelves) {
  const { variantId, toLocationId, quantity } = transfer;
  const amount = formatQuantity(quantity);
  const look = () => readShelves(sourceId, transfer);
  // Counts returns since `earlier`. With 10 here and 12 there, a return of 5 leaves 15 and 7: seen
  // from the other branch 5 went and 5 arrived, which makes 1.
  const cameBackSince = async (earlier: Shelves) =>
    timesSent(transfer, back(earlier), back(await look()));
  const send = (fromId: string, toId: string) =>
    apiClient.post(branchStockPath(fromId, 'transfer'), {
      json: { variantId, toLocationId: toId, quantity, reason: 'Estaba transferido dos veces' },
    });
  const { permissions } = useCurrentUserStore.getState();
  // The goods would leave from the receiving branch, so the permission is needed there. Without it
  // the notice has no button.
  const maySendBack = hasPermission(permissions, PERMISSIONS.INVENTORY_TRANSFER, toLocationId);

  async function sendBack() {
    // Others may have sent more since people were told.
    const start = await look();
    const isCorrected = (await cameBackSince(now)) > 0;
    // One return is due, counted from `start`. If it was booked twice, 1 - 2 gives -1, and `book`
    // sends one transfer in the original direction again. After a correction by others nothing is
    // due.
    const isSent = await settleTogether({
      due: async () => (isCorrected ? 0 : 1 - (await cameBackSince(start))),
      book: (due) => (due > 0 ? send(toLocationId, sourceId) : send(sourceId, toLocationId)),
    });
    refresh(queryClient, inventoryKeys.all);
    const { name, here } = await look();
    return {
      title: isSent ? `Volvieron ${amount}` : 'Ya estaba corregido',
      description: `${name}: acá hay ${formatQuantity(here.toFixed())}.`,
    };
  }

  tellOfDouble({
    title: 'Puede que se haya transferido dos veces',
    description: `${now.name}: salieron ${amount} dos veces, y acá quedan ${formatQuantity(now.here.toFixed())}. La conexión la envió de nuevo, o alguien transfirió lo mismo a la vez.`,
    isThere: async () => (await cameBackSince(now)) === 0,
    families: [inventoryKeys.all],
    takeBack: maySendBack ? { label: `Devolver ${amount}`, run: sendBack } : undefined,
  });
}

/** The same shelves, seen from the other branch. */
const back = ({ name, here, there }: Shelves): Shelves => ({
  name,
  here: there ?? here,
  there: here,
});
