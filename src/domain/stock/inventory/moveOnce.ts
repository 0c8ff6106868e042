import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { addOnce } from '@/core/writes/addOnce';
import { itemPath } from './inventoryQueries';
import { signedQuantity } from './signedQuantity';
import type { InventoryMovement } from './types';

type Movement = { type: InventoryMovement['type']; delta: string | number };

/** Moves the stock of an item once, also when the answer is lost: its latest movements tell. */
export const moveOnce = (id: string, { type, delta }: Movement, send: () => Promise<unknown>) =>
  addOnce<InventoryMovement, unknown>({
    target: `stock ${id}`,
    doneText: `El movimiento anterior (${signedQuantity(delta)}), que quedó sin respuesta, sí se registró. Si falta otro, registralo ahora.`,
    list: () => latestMovements(id),
    isLike: (movement) => movement.type === type && toDecimal(movement.delta).equals(delta),
    send,
    tellOfDoubled: () => tellOfDoubled(delta),
  });

const latestMovements = async (id: string) => {
  const { items } = await apiClient
    .get(itemPath(id, 'transactions'), { searchParams: { page: 1, limit: 20 } })
    .json<PagedList<InventoryMovement>>();
  return items;
};

const tellOfDoubled = (delta: Movement['delta']) =>
  addToast({
    title: 'El movimiento quedó registrado dos veces',
    description: `La conexión falló y se envió de nuevo. Para que el stock cuadre, registrá el movimiento contrario (${signedQuantity(toDecimal(delta).negated().toFixed())}).`,
    color: 'warning',
    timeout: 0,
  });
