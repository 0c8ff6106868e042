import { useState } from 'react';
import { useUnreadSince } from '@/core/cache/useUnreadSince';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { secondariesOf } from '@/domain/room/tables/joinedTables';
import { tablesQuery } from '@/domain/room/tables/tableQueries';
import { ALL_ZONE, visibleTables, zonesOf } from '@/domain/room/tables/tableZones';
import type { DiningTable } from '@/domain/room/tables/types';
import { useRoomTables } from '@/domain/room/tables/useRoomTables';
import { useWaitsInVain } from '@/domain/sales/offline-queue/sending/useWaitsInVain';
import { floorPositions } from './positions/floorPositions';
import { useUnsavedMoves } from './positions/useUnsavedMoves';
import { useTodaysReservations } from './reservation-hints/useTodaysReservations';

const NONE: never[] = [];

/** Whether anybody has told what is open at the tables. */
export type AccountsReading = 'coming' | 'missing' | 'known';

export function useTablesPageState(wantsEditing: boolean) {
  const { tables: inService = NONE, allTables = NONE, tablesQ, accounts } = useRoomTables();
  const tablesUnreadSince = useUnreadSince(tablesQuery(useCurrentBranchId()).queryKey);
  const unreadSince = tablesUnreadSince ?? accounts.unreadSince;
  const isInVain = useWaitsInVain(accounts.isLoading);
  const isMissing = isInVain || accounts.isLoadingError;
  const reading: AccountsReading = isMissing ? 'missing' : accounts.isLoading ? 'coming' : 'known';
  const unsaved = useUnsavedMoves();
  const canManage = useCan('BRANCH_SETTINGS_EDIT');
  const isEditing = wantsEditing && canManage;
  // Nowhere else could people switch a table on again.
  const tables = isEditing ? allTables : inService;
  const canSetStatus = useCan('POS_CREATE_ORDER');
  const [chosenZone, setZone] = useState(ALL_ZONE);
  const [search, setSearch] = useState('');

  const ordersForTable = ({ id }: DiningTable) => accounts.byTableList.get(id) ?? NONE;
  const reservations = useTodaysReservations(tables, ordersForTable);
  // The whole result is another one at every drawing, and so would be all that holds it.
  const { isLoading, isLoadingError, refetch } = tablesQ;
  const refetchAccounts = accounts.refetch;

  const { unmerged, zones, zone, visible } = roomInView(tables, chosenZone, search);
  // With those that are switched off, so that nothing moves on the plan when editing begins or ends.
  const found = roomInView(allTables, zone, search).visible;
  const positions = floorPositions(found, unsaved.moves);

  return {
    tablesQ: { isLoading, isLoadingError, refetch },
    ordersError: accounts.isLoadingError || unreadSince !== null,
    unreadSince,
    refetchOrders: () => Promise.all([refetchAccounts(), refetch()]),
    unmergedCount: visibleTables(allTables, ALL_ZONE).length,
    zones,
    visible,
    hidesInactive: found.length > visible.length,
    zone,
    setZone,
    search,
    setSearch,
    tableById: (id: string) => allTables.find((table) => table.id === id),
    accounts: reading,
    openCount: (table: DiningTable) => ordersForTable(table).length,
    ordersForTable,
    ...reservations,
    mergeTargets: ({ id }: DiningTable) =>
      unmerged.filter((table) => table.id !== id && table.isActive),
    secondariesOf: (table: DiningTable) => secondariesOf(table, allTables),
    canManage,
    isEditing,
    canSetStatus,
    positions,
    moveTable: unsaved.move,
    posDirty: unsaved.moves.size > 0,
    isSavingPositions: unsaved.isSaving,
    positionsError: unsaved.hasFailed,
    retryPositions: unsaved.retry,
  };
}

export type TablesPageState = ReturnType<typeof useTablesPageState>;

function roomInView(tables: readonly DiningTable[], chosenZone: string, search: string) {
  const unmerged = visibleTables(tables, ALL_ZONE);
  const zones = zonesOf(unmerged);
  // One whose last table has gone has no chip any more, and hides nothing.
  const zone = zones.includes(chosenZone) ? chosenZone : ALL_ZONE;
  const wanted = search.trim().toLowerCase();
  const isWanted = ({ code }: DiningTable) => code.toLowerCase().includes(wanted);
  const visible = visibleTables(unmerged, zone)
    // People who look for a joined table have to find the one at which its guests sit.
    .filter((table) => [table, ...secondariesOf(table, tables)].some(isWanted));
  return { unmerged, zones, zone, visible };
}
