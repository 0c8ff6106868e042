import { mutationOptions, queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { ApiError } from '@/core/api/apiError';
import { qrPointKeys, tableKeys } from '@/core/cache/queryKeys';
import { refresh, refreshOnSuccess } from '@/core/cache/refresh';
import { showErrorToast } from '@/core/errors/errorToast';
import { explainIfGone } from '@/core/errors/explainIfGone';
import { changeFields } from '@/core/writes/changeFields';
import { recordWrites } from '@/core/writes/recordWrites';
import { takeStep } from '@/core/writes/takeStep';
import { twcKeys } from '@/domain/online-store/website/websiteQueries';
import { searchOrders } from '@/domain/orders/ordersApi';
import { loadTables, tablePath, tablesQuery } from './tableQueries';
import type { DiningTable, DiningTableInput, TableStatus } from './types';

const manageableTablesQuery = (deleted: boolean) =>
  queryOptions({
    queryKey: tableKeys.manage(deleted),
    queryFn: ({ signal }) => loadTables(signal, deleted ? { deleted } : {}),
  });

/** Those of every branch that the server lists; the deleted ones can be restored. */
export const useManageableTables = (deleted = false) => useQuery(manageableTablesQuery(deleted));

type TableStep = {
  id: string;
  send: () => Promise<DiningTable>;
  isDone?: (table: DiningTable) => boolean;
};

const takeTableStep = ({ id, ...step }: TableStep) =>
  takeStep({
    ...step,
    read: async () => (await loadTables()).find((table) => table.id === id),
  }).catch((error) => {
    throw explainIfGone(error);
  });

const refreshTables = refreshOnSuccess(tableKeys.all);

/** In another branch, nobody here would see what its guests owe. The server lets it go all the same. */
async function refuseWithGuests(tableId: string) {
  const { items } = await searchOrders({ tableId, open: true, limit: 1 });
  if (items.length > 0) throw new ApiError(409, { errorCode: 'DINING_TABLE_OCCUPIED' });
}

export const tableWrites = recordWrites<DiningTable, DiningTableInput>({
  path: 'dining-tables',
  list: ({ locationId }) => tablesQuery(locationId),
  knownBy: ['code', 'locationId'],
  // Printed codes carry the table's name.
  families: [tableKeys.all, qrPointKeys.all],
  async complete(input, { id }) {
    if (id && input.locationId) await refuseWithGuests(id);
    return input;
  },
});

const restoreMutation = mutationOptions({
  mutationFn: (id: string) =>
    takeTableStep({ id, send: () => apiClient.patch(tablePath(id, 'restore')).json() }),
  onSuccess(_table, id, _before, { client }) {
    client.setQueryData(manageableTablesQuery(true).queryKey, (deleted) =>
      deleted?.filter((table) => table.id !== id),
    );
    refresh(client, tableKeys.all, qrPointKeys.all);
  },
  onError: showErrorToast,
});

export const useRestoreTable = () => useMutation(restoreMutation);

/** Joins it to another table, or with null to none. */
const joinTable = (id: string, mergedIntoTableId: string | null) =>
  changeFields<DiningTable>(
    tablePath(id, 'merge'),
    { mergedIntoTableId },
    {
      read: async () => (await loadTables()).find((table) => table.id === id),
      nameOf: ({ code }) => `Mesa ${code}`,
      isRefusedTwice: true,
      send: ({ mergedIntoTableId: intoTableId }) =>
        (intoTableId === null
          ? apiClient.patch(tablePath(id, 'unmerge'))
          : apiClient.patch(tablePath(id, 'merge'), { json: { intoTableId } })
        ).json(),
    },
  );

const mergeMutation = mutationOptions({
  mutationFn: ({ id, intoTableId }: { id: string; intoTableId: string }) =>
    joinTable(id, intoTableId),
  onSuccess: refreshTables,
  onError(error, _input, _before, { client }) {
    showErrorToast(error);
    // A colleague may have joined one of the two: the targets are not what they were.
    refresh(client, tableKeys.all);
  },
});

export const useMergeTables = () => useMutation(mergeMutation);

const unmergeMutation = mutationOptions({
  mutationFn: (id: string) => joinTable(id, null),
  onSuccess: refreshTables,
  onError: refreshTables,
});

/** Several tables are separated at once, so the caller tells which of them failed. */
export const useUnmergeTables = () => useMutation(unmergeMutation);

const writeStatus = (id: string, status: TableStatus) =>
  takeTableStep({
    id,
    send: () => apiClient.patch(tablePath(id, 'status'), { json: { status } }).json(),
    isDone: (table) => table.status === status,
  });

type StatusChange = {
  id: string;
  status: TableStatus;
  /** The tables joined to it. */
  joined?: readonly DiningTable[];
};

/** Separated, each of them is still dirty. Any other mark of the main one counts for all, and theirs go. */
function marksOfJoined({ status, joined = [] }: StatusChange) {
  const mark = status === 'CLEANING' ? status : 'AVAILABLE';
  return joined.filter((table) => table.status !== mark).map(({ id }) => [id, mark] as const);
}

const statusMutation = mutationOptions({
  async mutationFn(change: StatusChange) {
    await Promise.all(marksOfJoined(change).map(([id, mark]) => writeStatus(id, mark)));
    return writeStatus(change.id, change.status);
  },
  onSuccess(_table, change, _before, { client }) {
    const marks = new Map([...marksOfJoined(change), [change.id, change.status]]);
    // Until the list is read again, the old status would invite a second press.
    client.setQueriesData<DiningTable[]>({ queryKey: tableKeys.list() }, (tables) =>
      tables?.map((table) => ({ ...table, status: marks.get(table.id) ?? table.status })),
    );
    refresh(client, tableKeys.all);
  },
  onError: refreshTables,
});

/** The caller tells of a failure. */
export const useUpdateTableStatus = () => useMutation(statusMutation);

const qrMutation = mutationOptions({
  mutationFn: (id: string) =>
    takeTableStep({
      id,
      send: () => apiClient.post(tablePath(id, 'generate-qr')).json(),
      isDone: ({ permanentId }) => Boolean(permanentId),
    }),
  // From the first code on, the store's address can't change.
  onSuccess: refreshOnSuccess(tableKeys.all, qrPointKeys.all, twcKeys.all),
  onError: showErrorToast,
});

/** The answer already has the table's new code. */
export const useGenerateQrToken = () => useMutation(qrMutation);
