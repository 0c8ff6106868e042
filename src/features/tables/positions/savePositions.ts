import { mutationOptions } from '@tanstack/react-query';
import { apiClient, BRANCH_HEADER } from '@/core/api/apiClient';
import { tableKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { showErrorToast } from '@/core/errors/errorToast';
import { tablesQuery } from '@/domain/room/tables/tableQueries';
import type { TablePosition } from '@/domain/room/tables/types';

type PlacedTables = { branchId: string; positions: readonly TablePosition[] };

/** Names the branch itself: people may have gone on to another one since they moved its tables. */
export const savePositionsMutation = mutationOptions({
  async mutationFn({ branchId, positions }: PlacedTables, { client }) {
    const tables = client.getQueryData(tablesQuery(branchId).queryKey);
    // For one that was deleted meanwhile the server would refuse them all.
    const known = positions.filter(({ id }) => tables?.some((table) => table.id === id) ?? true);
    if (known.length === 0) return;
    await apiClient.patch('dining-tables/positions', {
      json: { positions: known },
      headers: { [BRANCH_HEADER]: branchId },
    });
  },
  onSuccess(_answer, { branchId, positions }, _before, { client }) {
    // The tables would jump back to where they were until they are read again.
    const places = new Map(positions.map((place) => [place.id, place]));
    client.setQueryData(tablesQuery(branchId).queryKey, (tables) =>
      tables?.map((table) => ({ ...table, ...places.get(table.id) })),
    );
    refresh(client, tableKeys.all);
  },
  onError(error, _input, _before, { client }) {
    showErrorToast(error);
    refresh(client, tableKeys.all);
  },
});
