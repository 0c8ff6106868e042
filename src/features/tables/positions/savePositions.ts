import { mutationOptions } from '@tanstack/react-query';
import { apiClient, BRANCH_HEADER } from '@/core/api/apiClient';
import { tableKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { fewOf } from '@/core/text/fewOf';
import { loadTables, tablesQuery } from '@/domain/room/tables/tableQueries';
import type { DiningTable, TablePosition } from '@/domain/room/tables/types';

type PlacedTables = {
  branchId: string;
  positions: readonly TablePosition[];
  /**
   * Whether a table still stands where these people know it. Asked where an earlier attempt has failed: by now, a
   * colleague may have put it elsewhere, and then it stays there.
   */
  isWhereLeft?: (table: DiningTable) => boolean;
};

/** Names the branch itself: people may have gone on to another one since they moved its tables. */
export const savePositionsMutation = mutationOptions({
  async mutationFn({ branchId, positions, isWhereLeft }: PlacedTables, { client }) {
    const headers = { [BRANCH_HEADER]: branchId };
    const moved = new Set(positions.map(({ id }) => id));
    const now = isWhereLeft ? await loadTables(undefined, {}, headers) : [];
    const overtaken = now.filter((table) => moved.has(table.id) && !isWhereLeft?.(table));
    const tables = client.getQueryData(tablesQuery(branchId).queryKey);
    const isKnown = (id: string) => tables?.some((table) => table.id === id) ?? true;
    const isOvertaken = (id: string) => overtaken.some((table) => table.id === id);
    // For one that was deleted meanwhile the server would refuse them all.
    const own = positions.filter(({ id }) => isKnown(id) && !isOvertaken(id));
    if (own.length > 0) {
      await apiClient.patch('dining-tables/positions', { json: { positions: own }, headers });
    }
    return { overtaken };
  },
  onSuccess({ overtaken }, { branchId, positions }, _before, { client }) {
    // The tables would jump back to where they were until they are read again.
    const places = new Map(
      [...positions, ...overtaken].map(({ id, positionX, positionY }) => [
        id,
        { positionX, positionY },
      ]),
    );
    client.setQueryData(tablesQuery(branchId).queryKey, (tables) =>
      tables?.map((table) => ({ ...table, ...places.get(table.id) })),
    );
    refresh(client, tableKeys.all);
    if (overtaken.length > 0) tellOfOthers(overtaken.map(({ code }) => code));
  },
  onError(error, _input, _before, { client }) {
    showErrorToast(error);
    refresh(client, tableKeys.all);
  },
});

const tellOfOthers = (codes: readonly string[]) =>
  addToast({
    title:
      codes.length === 1
        ? `La mesa ${codes[0]} quedó donde la puso otra persona`
        : `${codes.length} mesas quedaron donde las puso otra persona`,
    description: `${codes.length === 1 ? 'La movió' : `${fewOf(codes)}: las movió`} mientras no se podían guardar tus cambios.`,
    color: 'warning',
  });
