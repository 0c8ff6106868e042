import { type Infer, number, record, string } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import type { PosOrder } from './types';

/**
 * How many of an order's dishes its guests keep, by the ids of the lines of which they gave some back. Beside it, by
 * `keyOfSold`, stands how many there were: a service may add to a line what is ordered later.
 */
export const dishesLeft = record(string(), number());

const keyOfSold = (lineId: string) => `${lineId}/sold`;

export type DishesLeft = Readonly<Infer<typeof dishesLeft>>;

/** By the ids of their orders. The service goes on listing all that was sold, and only this device knows better. */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-dishes-left',
  field: 'byOrder',
  value: dishesLeft,
});

const knownOf = (orderId: string): DishesLeft => useNotes.getState().byOrder[orderId] ?? {};

export const noteDishesLeft = (orderId: string, left: DishesLeft) =>
  note(orderId, { ...knownOf(orderId), ...left });

type Line = Pick<PosOrder['items'][number], 'id' | 'quantity' | 'listed'>;
type Order = { id: string; items: readonly Line[] };

/** An order without what its guests gave back: nobody has to cook that. */
export const stillToCook = <Known extends Order>(order: Known): Known =>
  withoutReturned(order, knownOf(order.id));

/** For a screen, which follows what is given back meanwhile. */
export function useStillToCook<Known extends Order>(order: Known | undefined): Known | undefined {
  const known = useNotes(({ byOrder }) => byOrder[order?.id ?? '']);
  return order && withoutReturned(order, known ?? {});
}

function withoutReturned<Known extends Order>(order: Known, known: DishesLeft): Known {
  const items = order.items.map((item) => {
    // What waits for a printer was looked at before.
    const { id, quantity, listed = quantity } = item;
    const kept = known[id];
    if (kept === undefined) return item;
    const added = Math.max(0, listed - (known[keyOfSold(id)] ?? listed));
    return { ...item, listed, quantity: Math.min(quantity, kept + added) };
  });
  return { ...order, items: items.filter(({ quantity }) => quantity > 0) };
}

/** What is left once so many units of its lines go back, too. */
export function dishesLeftAfter(order: Order, returned: Readonly<Record<string, number>>) {
  const kept = new Map(stillToCook(order).items.map(({ id, quantity }) => [id, quantity]));
  return Object.fromEntries(
    order.items
      .filter(({ id }) => returned[id])
      .flatMap(({ id, quantity }) => [
        [id, Math.max(0, (kept.get(id) ?? 0) - (returned[id] ?? 0))],
        [keyOfSold(id), quantity],
      ]),
  );
}
