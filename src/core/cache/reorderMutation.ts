import { mutationOptions, type QueryKey } from '@tanstack/react-query';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { refresh } from './refresh';

type Placed = { id: string; sortOrder: number };

type Reorder = {
  /** The cached list that shows the new order at once. */
  list: QueryKey;
  savePlace: (id: string, place: { sortOrder: number }) => Promise<unknown>;
  /** What is read again in the end, which shows the order that the server holds. */
  families: readonly QueryKey[];
};

/** Takes the whole list in its new order and saves the rows whose place is another one. */
export function reorderMutation<Row extends Placed>({ list, savePlace, families }: Reorder) {
  const mutationKey = ['reorder', ...list];
  return mutationOptions({
    mutationKey,
    // Two quick moves of a row must not overtake each other.
    scope: { id: JSON.stringify(mutationKey) },
    async onMutate(rows: readonly Row[], { client }) {
      await client.cancelQueries({ queryKey: list, exact: true });
      const before = client.getQueryData<Row[]>(list);
      client.setQueryData<Row[]>(list, before && placeRows(before, rows));
      return { before };
    },
    mutationFn: (rows) => savePlaces(rows, savePlace),
    onError: (_error, _rows, memory, { client }) => {
      client.setQueryData(list, memory?.before);
    },
    onSettled(_answer, _error, _rows, _memory, { client }) {
      // A later move is on its way, and its order shows already.
      if (client.isMutating({ mutationKey }) === 1) refresh(client, ...families);
    },
  });
}

function placeRows<Row extends Placed>(known: readonly Row[], order: readonly Placed[]): Row[] {
  const places = new Map(order.map(({ id }, place) => [id, place]));
  return known
    .map((row) => ({ ...row, sortOrder: places.get(row.id) ?? row.sortOrder }))
    .sort((a, b) => a.sortOrder - b.sortOrder);
}

/** Fails only when all have ended, so that what is read afterwards is final. */
async function savePlaces(rows: readonly Placed[], savePlace: Reorder['savePlace']) {
  const writes = rows.flatMap((row, sortOrder) =>
    row.sortOrder === sortOrder ? [] : [sendAgainIfInDoubt(() => savePlace(row.id, { sortOrder }))],
  );
  const failed = (await Promise.allSettled(writes)).find((write) => write.status === 'rejected');
  if (failed) throw failed.reason;
}
