/*
 * Places one table on the floor plan and lets it be dragged, pressed and reached by keyboard.
 * `useTableDrag` takes the position and the shared `hand`, and returns the gesture, the style that
 * places the node and the layout handler. A press goes to `onTap`, and keyboard focus asks the
 * hand to bring the table into view.
 */
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { tableAccessibilityLabel } from '@/domain/room/tables/tableStatus';
import type { DiningTable } from '@/domain/room/tables/types';
import { Pressable } from '@/ui/motion/Pressable';
import { radius } from '@/ui/tokens';
import { TableVisual } from '../drawing/TableVisual';
import { FLOOR_NODE, type FloorPosition } from './floorGeometry';
import { isFromKeyboard } from './isFromKeyboard';
import type { FloorHand } from './useFloorHand';
import { useTableDrag } from './useTableDrag';

type DraggableFloorTableProps = {
  table: DiningTable;
  /** Its place on the drawn floor, edge included. */
  x: number;
  y: number;
  openCount: number;
  reservationHint: string | undefined;
  /**
   * Also chooses the accessibility hint, and whether a press dims the table: it doesn't while
   * tables can be moved.
   */
  draggable: boolean;
  hand: FloorHand;
  onMove: (tableId: string, position: FloorPosition) => void;
  onTap: (table: DiningTable) => void;
};

/**
 * The memo helps only while `hand`, `onMove` and `onTap` keep their identity.
 */
export const DraggableFloorTable = memo(function DraggableFloorTable({
  table,
  x,
  y,
  openCount,
  reservationHint,
  draggable,
  hand,
  onMove,
  onTap,
}: DraggableFloorTableProps) {
  const { drag, place, measure } = useTableDrag(table.id, { x, y }, draggable, hand, onMove);
  const spoken = tableAccessibilityLabel(table);
  return (
    <GestureDetector gesture={drag} enableContextMenu={false}>
      <Animated.View style={[styles.node, place]} onLayout={measure}>
        <Pressable
          role="button"
          aria-label={reservationHint ? `${spoken}, reserva ${reservationHint}` : spoken}
          accessibilityHint={
            draggable ? 'Mantené presionada la mesa y arrastrá para moverla' : 'Abrir mesa'
          }
          onPress={() => onTap(table)}
          onFocus={(event) => {
            // `reveal` wants the corner in floor units and adds half a node itself: at 100 % a
            // table at x 800 is judged by its centre, 860. The floor stays still if that is in
            // view.
            if (isFromKeyboard(event)) hand.reveal({ x, y });
          }}
          style={({ pressed }) => [styles.table, pressed && !draggable && styles.pressed]}
        >
          <TableVisual table={table} openCount={openCount} reservationHint={reservationHint} />
        </Pressable>
      </Animated.View>
    </GestureDetector>
  );
});

const styles = StyleSheet.create({
  // A width of its own, or the table would move aside when a reservation is written below it.
  node: { position: 'absolute', left: 0, top: 0, width: FLOOR_NODE, borderRadius: radius.md },
  table: { alignItems: 'center', borderRadius: radius.md },
  pressed: { opacity: 0.8 },
});
