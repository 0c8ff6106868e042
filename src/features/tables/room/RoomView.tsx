/*
 * Draws the visible tables as a floor plan, a board or a compact grid, all with the same counts
 * and hints. A chosen table goes to `onSelect` in each of them, but only the plan can also move
 * tables, and only while the room is being edited.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { DiningTable } from '@/domain/room/tables/types';
import { DOCK_CLEARANCE, useDockClearance } from '@/ui';
import { space } from '@/ui/tokens';
import { TableBoard } from '../board/TableBoard';
import { TableCompactGrid } from '../grid/TableCompactGrid';
import { TableFloorPlan } from '../plan/TableFloorPlan';
import { FloorSavingState } from '../positions/FloorSavingState';
import type { TablesPageState } from '../useTablesPageState';
import type { TablesView } from '../useTablesView';

type RoomViewProps = {
  room: TablesPageState;
  view: TablesView;
  isEditing: boolean;
  onSelect: (table: DiningTable) => void;
};

/** The same tables, in the view that people chose. */
export function RoomView({ room, view, isEditing, onSelect }: RoomViewProps) {
  // The plan's box is padded by the bottom inset and a fixed clearance, while the other views get
  // their sum as a number and apply it themselves.
  const { bottom } = useSafeAreaInsets();
  const dockClearance = useDockClearance();
  const { visible, openCount, reservationHint } = room;
  const tables = { tables: visible, openCount, reservationHint };
  // While editing, the saving state is busy from the first unsaved move until the save ends, and
  // is hidden when the positions have an error.
  if (view === 'plan') {
    return (
      <View style={[styles.plan, { paddingBottom: bottom + DOCK_CLEARANCE }]}>
        <TableFloorPlan
          {...tables}
          positions={room.positions}
          draggable={isEditing}
          onMove={room.moveTable}
          onTap={onSelect}
        />
        {isEditing && !room.positionsError ? (
          <FloorSavingState isBusy={room.posDirty || room.isSavingPositions} />
        ) : null}
      </View>
    );
  }
  // Accounts that are still coming or could not be read both count as not known.
  const Tables = view === 'board' ? TableBoard : TableCompactGrid;
  return (
    <Tables
      {...tables}
      knowsAccounts={room.accounts === 'known'}
      onSelect={onSelect}
      bottomSpace={bottom + dockClearance}
    />
  );
}

const styles = StyleSheet.create({ plan: { flex: 1, gap: space.sm } });
