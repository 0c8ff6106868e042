/*
 * Shows the tables on a floor that can be panned and zoomed. Positions become floor coordinates,
 * from which `useFloorViewport` makes the gestures, the zoom actions and a `hand` that holds the
 * shared camera. Dots and tables follow that camera through animated styles, without a React
 * render for each frame. The order of the layers matters: dots first, then the ground that takes
 * taps, then the tables, with the controls on top.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import type { DiningTable } from '@/domain/room/tables/types';
import { colors, radius } from '@/ui/tokens';
import { DraggableFloorTable } from './DraggableFloorTable';
import { FloorControls } from './FloorControls';
import { FloorDots } from './FloorDots';
import { FLOOR_EDGE, type FloorPosition } from './floorGeometry';
import { layerStyles } from './layerStyles';
import { useFloorViewport } from './useFloorViewport';
import { useMouse } from './useMouse';
import { useSharpLayer } from './useSharpLayer';

export type { FloorPosition } from './floorGeometry';

/** The floating button of the screen would cover a zoom bar in the middle. */
const NARROW = 280;

type TableFloorPlanProps = {
  tables: readonly DiningTable[];
  /** By the table's id. */
  positions: ReadonlyMap<string, FloorPosition>;
  openCount: (table: DiningTable) => number;
  reservationHint: (table: DiningTable) => string | undefined;
  draggable: boolean;
  onMove: (tableId: string, position: FloorPosition) => void;
  onTap: (table: DiningTable) => void;
};

/** The dining room from above, to pan and to zoom. Keep `onMove` and `onTap` stable. */
export function TableFloorPlan(props: TableFloorPlanProps) {
  const { tables, positions, openCount, reservationHint, draggable, onMove, onTap } = props;
  // Zero by zero until the first layout, so the controls start in their narrow form.
  const [view, setView] = useState({ w: 0, h: 0 });
  const placed = tables.map((table) => {
    const { x, y } = positions.get(table.id) ?? { x: 0, y: 0 };
    // A table without a position lands at (60, 60). Negative coordinates are raised to zero before
    // the edge is added: (-15, 200) becomes (60, 260).
    return { table, x: Math.max(0, x) + FLOOR_EDGE, y: Math.max(0, y) + FLOOR_EDGE };
  });
  // Changes when tables are added, removed or reordered, but not when one is moved or gets another
  // status.
  const tableKey = tables.map(({ id }) => id).join('|');
  const { hand, world, gesture, fitTap, zoomAt, ...controls } = useFloorViewport(
    view,
    placed,
    tableKey,
  );
  const { camera } = hand;
  const floor = useMouse(hand.isGrabbed, zoomAt);
  const layer = useSharpLayer(camera);
  // The shift is applied outside the scale, so x and y are in view points: a table at 260, with a
  // scale of 0.5 and a shift of -30, shows at 100.
  const seen = useAnimatedStyle(() => {
    const { x, y, scale } = camera.value;
    return { transform: [{ translateX: x }, { translateY: y }, { scale }] };
  });
  return (
    <View style={styles.frame}>
      <GestureDetector gesture={gesture}>
        <View
          ref={floor}
          style={styles.floor}
          onLayout={({ nativeEvent }) => {
            const { width: w, height: h } = nativeEvent.layout;
            // Returning the old object for an unchanged size lets React skip the render.
            setView((before) => (before.w === w && before.h === h ? before : { w, h }));
          }}
        >
          <FloorDots view={view} camera={camera} />
          <GestureDetector gesture={fitTap}>
            <View style={styles.ground} />
          </GestureDetector>
          <Animated.View
            ref={layer}
            // Lets touches between the tables through to the ground. A browser heeds it only here,
            // not in an animated style.
            pointerEvents="box-none"
            style={[styles.world, { width: world.w, height: world.h }, seen]}
          >
            {placed.map(({ table, x, y }) => (
              <DraggableFloorTable
                key={table.id}
                table={table}
                x={x}
                y={y}
                openCount={openCount(table)}
                reservationHint={reservationHint(table)}
                draggable={draggable}
                hand={hand}
                onMove={onMove}
                onTap={onTap}
              />
            ))}
          </Animated.View>
        </View>
      </GestureDetector>
      <FloorControls camera={camera} isNarrow={view.w < NARROW} {...controls} />
    </View>
  );
}

/**
 * `world` has to scale from its top left corner, because the camera's x and y say where that
 * corner lies.
 */
const styles = StyleSheet.create({
  frame: { flex: 1, minHeight: 220 },
  floor: {
    ...layerStyles.clipped,
    flex: 1,
    borderRadius: radius.lg,
    backgroundColor: colors.dockSurface,
  },
  ground: { position: 'absolute', inset: 0 },
  world: {
    ...layerStyles.moving,
    position: 'absolute',
    left: 0,
    top: 0,
    transformOrigin: 'top left',
  },
});
