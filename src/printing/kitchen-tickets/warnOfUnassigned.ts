import { router } from 'expo-router';
import { serviceNow } from '@/core/dates/serviceClock';
import { addToast } from '@/core/notices/addToast';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { wouldAutoAccept } from '@/domain/orders/online/wouldAutoAccept';
import { readHouse } from '../places/readHouse';
import { settingsAt } from '../places/settingsAt';
import { activePrinter, printersHere } from '../places/whereItPrints';
import { shouldAutoprintForChannel } from './printsByItself';

/** One notice for each branch: whoever does without paper needs no other. */
const warned = new Set<string | null>();

/**
 * What a branch accepts by itself is queued for the printer that it has chosen for its kitchen tickets. Without one
 * no device prints it, and nobody would know.
 */
export async function warnOfUnassigned(onlineOrderId: string) {
  const { activeBranchId: branchId, permissions } = useCurrentUserStore.getState();
  if (warned.has(branchId)) return;
  const [order, settings, house] = await Promise.all([
    fetchOnlineOrder(onlineOrderId),
    settingsAt(branchId),
    readHouse(branchId),
  ]);
  const hasPrinters = house.registered.length + printersHere(house).length > 0;
  const isWanted = settings && shouldAutoprintForChannel(settings, order.channel);
  // The one that was chosen may be gone.
  const isAssigned = activePrinter(house, house.assigned.kitchen) || house.unread;
  // What somebody has accepted comes out at their device.
  const isUnseen =
    order.convertedToPosOrderId && settings && wouldAutoAccept(order, settings, serviceNow());
  if (!isUnseen || !isWanted || !hasPrinters || isAssigned) return;
  warned.add(branchId);
  const maySet = hasPermission(permissions, 'BRANCH_SETTINGS_EDIT', branchId);
  addToast({
    title: 'La comanda de un pedido web no sale en papel',
    description: `Entró solo, y la sucursal no eligió impresora de comandas.${maySet ? '' : ' Avisale a quien la administra.'}`,
    color: 'warning',
    timeout: 0,
    action: maySet
      ? { label: 'Elegir impresora', onPress: () => router.navigate('/settings/branch') }
      : undefined,
  });
}
