/*
 * Keeps what is searched for and picked in a branch's stock. Without a search the limited list is
 * used; with one, the whole stock is read and filtered here. The pick is kept as an id and looked
 * up in the current reading, so its count follows each new one.
 */
import { useState } from 'react';
import { useDebouncedQuery } from '@/core/text/useDebouncedQuery';
import { useInventory, useWholeInventory } from '@/domain/stock/branch-stock/branchStockQueries';
import type { BranchStockRow } from '@/domain/stock/branch-stock/types';
import { variantTitle } from '@/domain/stock/branch-stock/variantTitle';
import { LIST_PAGE_LIMIT } from '@/ui';

/** What a branch can send, to leaf through or to be found, and what of it was picked. */
export function useTransferSource(branchId: string) {
  const [search, setSearch] = useState('');
  const [pickedId, setPickedId] = useState<string | null>(null);
  // Lowercased because isMeant lowercases the row's text too: " Pino " becomes "pino" and finds
  // "Empanada de Pino".
  const wanted = useDebouncedQuery(search.trim().toLowerCase());
  const listed = useInventory(branchId, LIST_PAGE_LIMIT);
  const whole = useWholeInventory(branchId, wanted !== '');
  const query = wanted ? whole : listed;
  // Left unfiltered for the lookup of the pick, which a narrower search therefore doesn't lose.
  const rows = query.data?.items;
  return {
    query,
    rows: wanted ? rows?.filter((row) => isMeant(row, wanted)) : rows,
    search,
    setSearch,
    picked: rows?.find(({ id }) => id === pickedId),
    pick: ({ id }: BranchStockRow) => setPickedId(id),
    clear: () => setPickedId(null),
    /** The next one is looked for anew. */
    finish() {
      setPickedId(null);
      setSearch('');
    },
  };
}

const isMeant = (row: BranchStockRow, wanted: string) =>
  `${variantTitle(row)} ${row.variantSku ?? ''}`.toLowerCase().includes(wanted);
