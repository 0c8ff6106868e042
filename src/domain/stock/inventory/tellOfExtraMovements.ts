/*
 * Warns that stock movements were booked more than once and, for whoever may adjust stock, offers
 * to take the repeats back. The exported function words the notice from the first extra and hands
 * `tellOfDouble` two callbacks: one asks whether anything is still due, the other runs `takeBack`.
 * That one undoes the extras in turn, has the stock read again and answers with the closing text.
 */
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { inventoryKeys } from '@/core/cache/queryKeys';
import { readStockNow, refresh } from '@/core/cache/refresh';
import { toDecimal } from '@/core/money/money';
import { hasPermission } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { withUnit } from '@/core/text/quantity';
import { tellOfDouble } from '@/core/writes/tellOfDouble';
import { itemPath } from './inventoryQueries';
import { dueFor, type ExtraMovement, takeBackMovement } from './takeBackMovement';
import type { InventoryItem } from './types';

type Extras = readonly [ExtraMovement, ...ExtraMovement[]];

/** Tells of what was booked once too often, and takes it back at one press. */
export async function tellOfExtraMovements(title: string, extras: Extras) {
  const [{ itemId, movement }] = extras;
  // The sign goes into the wording instead of the amount: a surplus of -2 reads as 2 "menos", one
  // of 3 as 3 "más".
  const surplus = toDecimal(movement.delta);
  // If the item can't be read, the notice still appears, with a general name and no unit.
  const { name, unit } = await readItem(itemId).catch(() => UNKNOWN);
  const amount = withUnit(surplus.abs().toFixed(), unit);
  const mayAdjust = mayAdjustStock();
  tellOfDouble({
    title,
    description: [
      'La conexión falló y se envió de nuevo.',
      // Two devices may share one account, and each have booked its own.
      `Si fue una sola vez, ${name} tiene ${amount} de ${surplus.isNegative() ? 'menos' : 'más'}.`,
      mayAdjust ? '' : 'Pedile a quien lleva el inventario que lo corrija.',
    ]
      .join(' ')
      .trim(),
    isThere: async () => (await Promise.all(extras.map(dueFor))).some((due) => due !== 0),
    families: [inventoryKeys.all],
    takeBack: mayAdjust ? { label: 'Quitar el repetido', run: () => takeBack(extras) } : undefined,
  });
}

async function takeBack(extras: Extras) {
  let hasBooked = false;
  // One after the other, with the call to the left of `||`: the other way round, the first success
  // would skip the extras that follow.
  for (const extra of extras) hasBooked = (await takeBackMovement(extra)) || hasBooked;
  refresh(queryClient, inventoryKeys.all);
  readStockNow(queryClient);
  const { name, unit, quantityOnHand } = await readItem(extras[0].itemId);
  return {
    title: hasBooked ? 'Se quitó el repetido' : 'Ya estaba corregido',
    description: `${name}: ahora hay ${withUnit(quantityOnHand, unit)}.`,
  };
}

const UNKNOWN = { name: 'el ingrediente', unit: '' };

const readItem = (id: string) => apiClient.get(itemPath(id)).json<InventoryItem>();

function mayAdjustStock() {
  const { permissions, activeBranchId } = useCurrentUserStore.getState();
  return hasPermission(permissions, PERMISSIONS.INVENTORY_ADJUST, activeBranchId);
}
