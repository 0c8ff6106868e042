/*
 * Gathers the group search and its query into plain values for a page.
 */
import { useState } from 'react';
import { useModifierGroups } from '@/domain/catalog/modifiers/modifierGroupQueries';

export function useModifierGroupsPageState() {
  const [search, setSearch] = useState('');
  const groups = useModifierGroups({ search });
  // Empty while loading and after a failure too, so check `isLoading` and `isError` before calling
  // the list empty.
  const items = groups.data ?? [];
  return {
    items,
    isLoading: groups.isLoading,
    isError: groups.isLoadingError,
    summary: groups.isLoading
      ? 'Cargando…'
      : `${items.length} ${items.length === 1 ? 'grupo' : 'grupos'}`,
    search,
    setSearch,
    refetch: () => void groups.refetch(),
    isRefreshing: groups.isRefetching && !groups.isPlaceholderData,
  };
}
