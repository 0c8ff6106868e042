/*
 * Draws the room of a branch: a header with a summary, filters and notices, the tables themselves,
 * and a sheet over them. One hook delivers the whole state of the room, which is handed on to the
 * children as it is, while the page keeps for itself whether editing is wanted and which sheet is
 * asked for. A press on a table becomes the description of a sheet, and TablesSheets draws what is
 * described. Header buttons, the empty state and the quick actions change that same local state.
 */
import { useIsFocused } from 'expo-router';
import LayoutTemplate from 'lucide-react-native/icons/layout-template';
import { useEffect, useRef, useState } from 'react';
import { reservationKeys, tableKeys } from '@/core/cache/queryKeys';
import { sinceText } from '@/core/dates/dates';
import type { DiningTable } from '@/domain/room/tables/types';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { useRefreshOnFocus } from '@/shell/useRefreshOnFocus';
import { Button, HeaderAction, listSummary, StateView } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { AsItWas } from '@/ui/screen/AsItWas';
import { OutdatedNotice } from './OutdatedNotice';
import { RetryNotice } from './RetryNotice';
import { EditingNotice } from './room/EditingNotice';
import { RoomFilters } from './room/RoomFilters';
import { RoomFrame } from './room/RoomFrame';
import { RoomView } from './room/RoomView';
import { type TablesSheet, TablesSheets } from './TablesSheets';
import { type TablesPageState, useTablesPageState } from './useTablesPageState';
import { useTablesQuickActions } from './useTablesQuickActions';
import { useTablesView } from './useTablesView';

export function TablesPage() {
  // Holds what was asked for. The hook below takes this wish and returns isEditing, which the rest
  // of the page reads, so a new condition on editing belongs in the hook and not in the places
  // that draw.
  const [wantsEditing, setEditing] = useState(false);
  const room = useTablesPageState(wantsEditing);
  const { tablesQ, visible, openCount, canManage, isEditing } = room;
  const { view, setView } = useTablesView(room.unmergedCount);
  const [sheet, setSheet] = useState<TablesSheet | null>(null);
  const openTable = useOpenTable(isEditing, openCount, setSheet);
  useRefreshOnFocus(tableKeys.all);
  useRefreshOnFocus(reservationKeys.all);
  // Gets the same setters as the buttons of the page, so a quick action and a press end in the
  // same state.
  useTablesQuickActions({ canManage, view, setView, setEditing, setSheet });

  const { isLow, isTablet } = useBreakpoint();
  // Rounds are taken at the terminal, above it.
  const isCovered = !useIsFocused();
  // Does not look at isEditing, so a failed save stays in sight after editing ends. While it
  // holds, it also takes the place of the editing notice.
  const isUnsaved = canManage && room.positionsError;
  const isPlan = view === 'plan';
  // Above it, a turned phone would leave the plan no height.
  const isBeside = isLow && isPlan;
  return (
    <RoomFrame
      isBeside={isBeside}
      header={
        <SubAppHeader
          compact={isLow}
          title="Mesas y Salón"
          description={isEditing ? 'Editando el salón' : roomSummary(room)}
          actions={
            canManage ? <EditingToggle isEditing={isEditing} onChange={setEditing} /> : undefined
          }
        />
      }
      controls={
        <AsItWas isKept={isCovered}>
          {isUnsaved ? (
            // Also after editing, and in the other views: nowhere else could people save it.
            <RetryNotice
              title="No se guardó la distribución"
              description="Tus cambios siguen en esta pantalla. Reintentá el guardado antes de salir."
              action="Reintentar guardado"
              onPress={room.retryPositions}
            />
          ) : null}
          {isEditing && !isUnsaved ? <EditingNotice isPlan={isPlan} /> : null}
          <RoomFilters room={room} isOneRow={(isLow || isTablet) && !isBeside} />
          {room.ordersError ? (
            <OutdatedNotice title={outdatedTitle(room)} onRetry={() => void room.refetchOrders()} />
          ) : null}
        </AsItWas>
      }
    >
      <AsItWas isKept={isCovered}>
        <StateView
          loading={tablesQ.isLoading}
          // What was read before stays in sight when reading it again fails.
          error={tablesQ.isLoadingError}
          errorLabel="No se pudieron cargar las mesas."
          onRetry={() => void tablesQ.refetch()}
          empty={visible.length === 0}
          emptyIcon={LayoutTemplate}
          {...emptyRoom(room, {
            // Passes no table, so the form opens without a record and without a key.
            onCreate: () => setSheet({ kind: 'form' }),
            onEdit: () => setEditing(true),
          })}
        >
          <RoomView room={room} view={view} isEditing={isEditing} onSelect={openTable} />
        </StateView>
      </AsItWas>
      <TablesSheets room={room} sheet={sheet} isEditing={isEditing} onChange={setSheet} />
    </RoomFrame>
  );
}

/** Whoever manages the room reads what leads on. */
function emptyRoom(
  { canManage, hidesInactive }: TablesPageState,
  { onCreate, onEdit }: { onCreate: () => void; onEdit: () => void },
) {
  // People who may not manage the room get a label without a button, as neither creating nor
  // editing is open to them.
  if (!canManage) return { emptyLabel: 'No hay mesas en esta zona.' };
  // Hidden inactive tables come first: the room is not really empty then, and creating another
  // table would be the wrong advice. The three values belong together, so the text and what its
  // button does cannot drift apart.
  const [emptyLabel, title, onPress] = hidesInactive
    ? ['No hay mesas activas. Podés activarlas al editar el salón.', 'Editar salón', onEdit]
    : ['No hay mesas. Creá la primera para organizar el salón.', 'Crear mesa', onCreate];
  return { emptyLabel, emptyAction: <Button title={title} fullWidth={false} onPress={onPress} /> };
}

/**
 * Joins what is known with a dot. With 8 visible tables, 3 of them with open orders and no
 * reservation waiting, it reads "8 mesas · 3 con cuenta abierta".
 */
function roomSummary({
  tablesQ,
  visible,
  accounts,
  openCount,
  expectedWithoutTable,
}: TablesPageState) {
  // Asked before anything is counted, so that a list that was not read yet does not pass for a
  // room with 0 tables.
  if (tablesQ.isLoading) return 'Cargando…';
  // The header then stands without a description, and the state view below tells of the failure
  // and offers to try again.
  if (tablesQ.isLoadingError) return undefined;
  const occupied = visible.filter((table) => openCount(table) > 0).length;
  // Parts that do not apply are false and get filtered out, so no stray dot remains. Unless the
  // accounts are known, the occupied tables are left unsaid.
  return [
    `${visible.length} mesas`,
    accounts === 'known' && `${occupied} con cuenta abierta`,
    expectedWithoutTable > 0 &&
      // On a phone it goes to the next line as a whole.
      listSummary(expectedWithoutTable, null, 'reservas sin mesa', 'reserva sin mesa').replaceAll(
        ' ',
        '\u00a0',
      ),
  ]
    .filter(Boolean)
    .join(' · ');
}

/**
 * Without a moment since when the orders are unread, the title stands alone; otherwise the elapsed
 * time is put after it.
 */
function outdatedTitle({ unreadSince }: TablesPageState) {
  const title = 'Cuenta de mesas sin actualizar';
  return unreadSince === null ? title : `${title} ${sinceText(unreadSince)}`;
}

type EditingToggleProps = { isEditing: boolean; onChange: (isEditing: boolean) => void };

/**
 * Sends the state that is wanted instead of flipping the present one, so it cannot end on the
 * wrong side of a stale value.
 */
const EditingToggle = ({ isEditing, onChange }: EditingToggleProps) =>
  isEditing ? (
    <Button title="Listo" size="md" fullWidth={false} onPress={() => onChange(false)} />
  ) : (
    <HeaderAction
      icon={LayoutTemplate}
      label="Editar mesas y salón"
      onPress={() => onChange(true)}
    />
  );

/** Stays the same while orders come and go, so that only the tables that they concern are drawn again. */
function useOpenTable(
  isEditing: boolean,
  openCount: (table: DiningTable) => number,
  onOpen: (sheet: TablesSheet) => void,
) {
  // Lets the handler reach the newest count without closing over openCount, which would tie it to
  // one state of the orders.
  const latestCount = useRef(openCount);
  // Has no list of dependencies on purpose: it runs after each render, so the ref follows the
  // count that was last drawn.
  useEffect(() => {
    latestCount.current = openCount;
  });
  // Counts at the moment of the press. A table with 2 open orders leads to its account, one with
  // none to its actions; while editing, both lead to the actions.
  return (table: DiningTable) => {
    const hasAccount = !isEditing && latestCount.current(table) > 0;
    onOpen({ kind: hasAccount ? 'orders' : 'actions', tableId: table.id });
  };
}
