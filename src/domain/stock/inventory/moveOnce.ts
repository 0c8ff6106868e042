import { type as record, string } from 'superstruct';
import { listParams } from '@/core/cache/listParams';
import { fetchAllPages } from '@/core/cache/pagedList';
import { maybe } from '@/core/device/storedShapes';
import { explainIfGone } from '@/core/errors/explainIfGone';
import { toDecimal } from '@/core/money/money';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { addOnce } from '@/core/writes/addOnce';
import { holdsFields } from '@/core/writes/holdsFields';
import type { Patience } from '@/core/writes/sending';
import { itemPath } from './inventoryQueries';
import { signedQuantity } from './signedQuantity';
import { tellOfExtraMovements } from './tellOfExtraMovements';
import type { InventoryItem, InventoryMovement } from './types';

type Movement = {
  /** Missing where the server chooses it. */
  type?: InventoryMovement['type'];
  delta: string | number;
  /** The same for every attempt at one movement: pressed again, it is found instead of reported. */
  attempt?: string;
  /** Whoever sends it sees a double in the answer, and puts it right. */
  isChecked?: boolean;
};

type SentMovement = { type?: string; delta: string; by?: string };

const sentMovement = record({ type: maybe(string()), delta: string(), by: maybe(string()) });

/** What nobody moves twice at a time. */
export const stockTarget = (id: string) => `stock ${id}`;

/** Moves the stock of an item once, also when the answer is lost: its latest movements tell. */
export const moveOnce = <Answer>(
  id: string,
  { type, delta, attempt, isChecked = false }: Movement,
  send: (patience: Patience) => Promise<Answer>,
) =>
  addOnce<InventoryMovement, Answer, SentMovement>({
    target: stockTarget(id),
    attempt,
    doneText: `El movimiento anterior (${signedQuantity(delta)}), que quedó sin respuesta, sí se registró. Si falta otro, registralo ahora.`,
    sent: { type, delta: String(delta), by: ownFirstName() },
    kept: sentMovement,
    list: (sent) => latestMovements(id, sent.type),
    isLike: (movement, sent) =>
      toDecimal(movement.delta).equals(sent.delta) && !isByColleague(movement, sent.by),
    send: (patience) =>
      send(patience).catch((error) => {
        throw explainIfGone(error);
      }),
    tellOfDoubled: isChecked ? undefined : (rows, answer) => tellIfDoubled(id, rows, answer),
  });

export const ownFirstName = () => useCurrentUserStore.getState().user?.firstName ?? undefined;

/**
 * A colleague's box of 24 says nothing of one's own. Servers put names together in their own way, but not
 * without the first one. Whoever has sent it may have left the device to somebody else.
 */
export const isByColleague = (
  { createdByName }: InventoryMovement,
  firstName: string | undefined = ownFirstName(),
) => Boolean(createdByName && firstName && !createdByName.includes(firstName));

/**
 * The later of two movements that one person has left, newest first. Two people who each throw a tray away at
 * the same moment have doubled nothing.
 */
export const repeatedBy = (movements: readonly InventoryMovement[]) =>
  movements.find(({ createdByName }, at) =>
    movements.slice(at + 1).some((earlier) => earlier.createdByName === createdByName),
  );

/** After an outage the tills send all that they sold meanwhile, and what is looked for lies below it. */
export const latestMovements = async (id: string, type?: string) => {
  const path = itemPath(id, 'transactions');
  const latest = { atMost: 100 };
  return (await fetchAllPages<InventoryMovement>(path, listParams({ type }), undefined, latest))
    .items;
};

/** The last one that was sent is the one that was answered: what came after it is somebody else's. */
function tellIfDoubled(itemId: string, movements: readonly InventoryMovement[], answer: unknown) {
  const { quantityOnHand, balanceAfter } = (answer ?? {}) as Partial<
    InventoryItem & InventoryMovement
  >;
  const left = quantityOnHand ?? balanceAfter;
  const own = movements.findIndex((row) => holdsFields({ left: row.balanceAfter }, { left }));
  const movement = repeatedBy(movements.slice(Math.max(own, 0)));
  if (!movement) return;
  void tellOfExtraMovements('El movimiento quedó registrado dos veces', [{ itemId, movement }]);
}
