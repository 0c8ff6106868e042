/*
 * Feeds the sheet of deleted tables with those of the current branch, a search over them and a
 * guarded restore. Restores run one at a time; a success leaves a toast, and a failure is
 * remembered by id and looked up in the list.
 */
import { useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useManageableTables, useRestoreTable } from '@/domain/room/tables/tableEditing';
import type { DiningTable } from '@/domain/room/tables/types';

export function useDeletedTables() {
  const branchId = useCurrentBranchId();
  const { data = [], isLoading, isLoadingError, refetch } = useManageableTables(true);
  const { mutateAsync, isPending, variables } = useRestoreTable();
  const [search, setSearch] = useState('');
  const [failedId, setFailedId] = useState<string | null>(null);
  const { run } = useOneAtATime();
  // Other branches are dropped here, so the total and the failure speak of this branch alone.
  const tables = data.filter(({ locationId }) => locationId === branchId);
  // The rows close up, and the second of two quick taps isn't for the next table.
  const haveMoved = useChangedJustNow(tables.length);
  // ' TERRAZA ' becomes 'terraza'; a blank search becomes '' and matches each table.
  const wanted = search.trim().toLowerCase();

  async function restore({ id, code }: DiningTable) {
    // Clears the previous failure first, so an old message doesn't stand beside a new attempt.
    setFailedId(null);
    try {
      await mutateAsync(id);
      addToast({ title: `Mesa ${code} recuperada`, color: 'success' });
    } catch {
      setFailedId(id);
    }
  }

  return {
    isLoading,
    isError: isLoadingError,
    refetch: () => void refetch(),
    search,
    setSearch,
    isSearching: wanted !== '',
    total: tables.length,
    shown: tables.filter(({ code, area }) =>
      `${code} ${area ?? ''}`.toLowerCase().includes(wanted),
    ),
    restoringId: isPending ? variables : null,
    isBusy: isPending || haveMoved,
    /** Somebody else may have restored it since. */
    failed: tables.find(({ id }) => id === failedId),
    // Two taps before the next render both reach this; the guard in run stops the second, which
    // isBusy can't do yet.
    restore: (table: DiningTable) => void run(() => restore(table)),
  };
}
