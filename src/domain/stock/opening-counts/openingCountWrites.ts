/*
 * Writes the day's opening count, what arrives later and corrections to the count, each as a
 * mutation with a hook. All three first compare units with the status as it is looked up then, and
 * refuse if one has changed. Then they send: the count and its correction through `takeStep`, with
 * a read that can show whether the write is in place, the delivery through `moveOnce`. Afterwards
 * the counts, stock and availability are invalidated, after failures too.
 */
import { mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { lookNow } from '@/core/cache/lookNow';
import { availabilityKeys, inventoryKeys, openingCountKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { formatQuantity, withUnit } from '@/core/text/quantity';
import { waitForReading } from '@/core/writes/inDoubt';
import { takeStep } from '@/core/writes/takeStep';
import { moveOnce } from '../inventory/moveOnce';
import { unitChanged } from '../inventory/readOtherUnits';
import { openingCountHistoryQuery, openingCountStatusQuery } from './openingCountQueries';
import type { CountLine, LimitedItem, OpeningCountEntry, OpeningCountStatus } from './types';

type Typed = {
  /** The items as they stood beside what was typed. */
  shown: readonly LimitedItem[];
};

type Delivery = { inventoryItemId: string; quantity: number };

type Count = Typed & { lines: CountLine[] };

type Amendment = Typed & {
  /** The count that is corrected. The server takes the one of the current working day. */
  entryId: string;
  /** Only those that change. */
  lines: CountLine[];
  reason: string;
};

const recordMutation = mutationOptions({
  // `record` looks up the active branch before it sends and again when it reads, so
  // `keepBranchFor` wraps the whole of it, not the request alone.
  mutationFn: (count: Count, { client }) => keepBranchFor(record(client, count)),
  onSettled: (_answer, error, _input, _before, { client }) =>
    waitForReading(error, readCountsAgain(client)),
});

async function record(client: QueryClient, { lines, shown }: Count) {
  await refuseOtherUnits(client, shown);
  return takeStep({
    send: () => apiClient.post('pos/opening-count', { json: { lines } }),
    async read() {
      const { activeBranchId } = useCurrentUserStore.getState();
      const status = await readNow(client, openingCountStatusQuery(activeBranchId));
      // Null stands for no count yet. One that is found may be this device's own or a colleague's,
      // which the status doesn't tell: the figures are compared instead.
      if (!status.done) return null;
      tellOfOtherCount(status, lines);
      return status;
    },
  });
}

export const useRecordOpeningCount = () => useMutation(recordMutation);

const restockMutation = mutationOptions({
  mutationFn: (delivery: Delivery & Typed, { client }) => keepBranchFor(restock(client, delivery)),
  // Returned, so the mutation stays pending until the counts are read again.
  onSuccess: (_answer, _input, _before, { client }) => readCountsAgain(client),
  // Without a line reading goes on for long after people have to hear of it.
  onError: (_error, _input, _before, { client }) => void readCountsAgain(client),
});

async function restock(client: QueryClient, { shown, ...delivery }: Delivery & Typed) {
  await refuseOtherUnits(client, shown);
  // A delivery adds to the stock, so booking it twice would add it twice, unlike a count, of which
  // a day has one.
  return moveOnce(delivery.inventoryItemId, { delta: delivery.quantity }, (patience) =>
    apiClient.post('pos/opening-count/restock', { json: delivery, ...patience }),
  );
}

/** Adds what arrived during the day. */
export const useRestockLimitedItem = () => useMutation(restockMutation);

const amendMutation = mutationOptions({
  mutationFn: (amendment: Amendment, { client }) => keepBranchFor(amend(client, amendment)),
  onError: showErrorToast,
  onSettled: (_answer, error, _input, _before, { client }) =>
    waitForReading(error, readCountsAgain(client)),
});

async function amend(client: QueryClient, { entryId, shown, ...amendment }: Amendment) {
  await refuseOtherUnits(client, shown);
  return takeStep({
    send: () => apiClient.post('pos/opening-count/amend', { json: amendment }),
    async read() {
      // The history counts as fresh for five minutes; without a `staleTime` of 0 the cached one
      // could hide the correction just sent.
      const history = await client.fetchQuery({
        ...openingCountHistoryQuery,
        staleTime: 0,
        retry: false,
      });
      return history.find(({ id }) => id === entryId);
    },
    // Every line has to match: if two were corrected and one still shows its old figure, the
    // correction is not taken as done.
    isDone: (entry) => amendment.lines.every((line) => isRecorded(entry, line)),
  });
}

export const useAmendOpeningCount = () => useMutation(amendMutation);

/** The office may have changed one meanwhile, and requests name none. */
async function refuseOtherUnits(client: QueryClient, shown: readonly LimitedItem[]) {
  const { activeBranchId } = useCurrentUserStore.getState();
  const now = await lookNow(client, openingCountStatusQuery(activeBranchId));
  // Only items that were on screen and are still listed can clash. With no status to compare, or
  // an empty `shown`, nothing is refused.
  const other = now?.items.find(({ inventoryItemId, unit }) =>
    shown.some((item) => item.inventoryItemId === inventoryItemId && item.unit !== unit),
  );
  if (other) throw unitChanged(other);
}

/**
 * The recorded figure is decimal text, so it is turned into a number first: "5.0" matches a typed
 * 5.
 */
const isRecorded = (
  { lines }: OpeningCountEntry,
  { inventoryItemId, countedQuantity }: CountLine,
) =>
  lines.some(
    (line) =>
      line.inventoryItemId === inventoryItemId && Number(line.countedQuantity) === countedQuantity,
  );

/** A day has one count. Whoever comes second has typed figures that are recorded nowhere. */
function tellOfOtherCount({ items }: OpeningCountStatus, lines: readonly CountLine[]) {
  const differences = items.flatMap(({ inventoryItemId, name, unit, expectedQuantity }) => {
    const line = lines.find((one) => one.inventoryItemId === inventoryItemId);
    // Against a stock of "6", a typed 6 is left out and a typed 5 is told as a difference. Items
    // without a typed line are skipped.
    if (!line || Number(expectedQuantity) === line.countedQuantity) return [];
    return `${name}: contaste ${formatQuantity(line.countedQuantity)}, y hay ${withUnit(expectedQuantity, unit)}.`;
  });
  if (differences.length === 0) return;
  addToast({
    title: 'Otra persona ya registró el conteo de hoy',
    description: `${differences.join(' ')} Si no es así, corregilo en Inventario › Conteos y merma.`,
    color: 'warning',
    timeout: 0,
  });
}

/** The write counts as running until its figures are on screen, so that nobody repeats it on old ones. */
async function readCountsAgain(client: QueryClient) {
  // Only the counts are waited for; stock and availability load behind them.
  void client.invalidateQueries({ queryKey: inventoryKeys.all });
  void client.invalidateQueries({ queryKey: availabilityKeys.all });
  await client.invalidateQueries({ queryKey: openingCountKeys.all });
}
