import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { sendOnce } from '@/core/writes/sendOnce';
import { itemPath } from './inventoryQueries';
import { signedQuantity } from './signedQuantity';
import type { InventoryMovement } from './types';

type Movement = { type: InventoryMovement['type']; delta: string | number };

/** Moves the stock of an item once, also when the answer is lost: its latest movements tell. */
export async function moveOnce(
  id: string,
  { type, delta }: Movement,
  send: () => Promise<unknown>,
) {
  let known: ReadonlySet<string> = new Set();
  const findNew = async (before: ReadonlySet<string>) =>
    (await latestMovements(id)).filter(
      (movement) =>
        !before.has(movement.id) &&
        movement.type === type &&
        toDecimal(movement.delta).equals(delta),
    );
  await sendOnce<unknown, ReadonlySet<string>>({
    target: `stock ${id}`,
    doneText: `El movimiento anterior (${signedQuantity(delta)}), que quedó sin respuesta, sí se registró. Si falta otro, registralo ahora.`,
    async look() {
      known = new Set((await latestMovements(id)).map((movement) => movement.id));
      return known;
    },
    find: async (before) => (await findNew(before))[0] ?? null,
    send,
  });
  // Systems repeat a request by themselves when its line breaks, and answer with the second one.
  void findNew(known).then(
    ({ length }) => length > 1 && tellOfDoubled(delta),
    () => undefined,
  );
}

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
