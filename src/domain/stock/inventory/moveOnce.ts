import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { formatQuantity } from '@/core/text/quantity';
import { addOnce } from '@/core/writes/addOnce';
import { explainIfGone } from '@/core/writes/explainIfGone';
import { itemPath } from './inventoryQueries';
import { signedQuantity } from './signedQuantity';
import type { InventoryItem, InventoryMovement } from './types';

type Movement = {
  type: InventoryMovement['type'];
  delta: string | number;
  /** The same for every attempt at one movement: pressed again, it is found instead of reported. */
  attempt?: string;
  /** Whoever sends it sees a double in the answer, and puts it right. */
  isChecked?: boolean;
};

/** What nobody moves twice at a time. */
export const stockTarget = (id: string) => `stock ${id}`;

/** Moves the stock of an item once, also when the answer is lost: its latest movements tell. */
export const moveOnce = <Answer>(
  id: string,
  { type, delta, attempt, isChecked = false }: Movement,
  send: () => Promise<Answer>,
) =>
  addOnce<InventoryMovement, Answer>({
    target: stockTarget(id),
    attempt,
    doneText: `El movimiento anterior (${signedQuantity(delta)}), que quedó sin respuesta, sí se registró. Si falta otro, registralo ahora.`,
    list: () => latestMovements(id),
    isLike: (movement) =>
      movement.type === type && toDecimal(movement.delta).equals(delta) && !isByColleague(movement),
    send: () =>
      send().catch((error) => {
        throw explainIfGone(error);
      }),
    tellOfDoubled: isChecked
      ? undefined
      : (movements) => isByOnePerson(movements) && tellOfDoubled(id, delta),
  });

/**
 * A colleague's box of 24 says nothing of one's own. Servers put names together in their own way, but not
 * without the first one.
 */
export function isByColleague({ createdByName }: InventoryMovement) {
  const firstName = useCurrentUserStore.getState().user?.firstName;
  return Boolean(createdByName && firstName && !createdByName.includes(firstName));
}

/** Two people who each throw a tray away at the same moment have doubled nothing. */
export const isByOnePerson = (movements: readonly InventoryMovement[]) =>
  new Set(movements.map(({ createdByName }) => createdByName)).size === 1;

export const latestMovements = async (id: string) => {
  const { items } = await apiClient
    .get(itemPath(id, 'transactions'), { searchParams: { page: 1, limit: 20 } })
    .json<PagedList<InventoryMovement>>();
  return items;
};

async function tellOfDoubled(id: string, delta: Movement['delta']) {
  addToast({
    title: 'El movimiento quedó registrado dos veces',
    description: `La conexión falló y se envió de nuevo. ${await surplusText(id, delta)} Para que el stock cuadre, registrá el movimiento contrario (${signedQuantity(toDecimal(delta).negated().toFixed())}).`,
    color: 'warning',
    timeout: 0,
  });
}

/** "Harina tiene 25 kg de más." After eight deliveries nobody knows any more which one it was. */
export async function surplusText(id: string, delta: Movement['delta']) {
  const item = await apiClient
    .get(itemPath(id))
    .json<InventoryItem>()
    .catch(() => null);
  const surplus = toDecimal(delta);
  const amount = `${formatQuantity(surplus.abs().toFixed())} ${item?.unit ?? ''}`.trim();
  return `${item?.name ?? 'El ingrediente'} tiene ${amount} de ${surplus.isNegative() ? 'menos' : 'más'}.`;
}
