import { useEffect } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import {
  cancelAnimation,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { colors } from '@/ui/tokens';
import { FLOOR_EDGE, FLOOR_NODE, type FloorPosition } from './floorGeometry';
import { type FloorHand, GLIDE } from './useFloorHand';

const LIFT_MS = 280;
const OUT_OF_REACH = 10_000;
/** A finger is never quite still. */
const MIN_MOVE = 2;

/** A table that is held for a moment follows the finger, and tells where it was put. */
export function useTableDrag(
  tableId: string,
  { x, y }: FloorPosition,
  draggable: boolean,
  { camera, limits, isGrabbed, carriedId, canvasPan }: FloorHand,
  onMove: (tableId: string, position: FloorPosition) => void,
) {
  const home = useSharedValue({ x, y });
  const shown = useSharedValue({ x, y });
  const start = useSharedValue({ x, y });
  const isMoving = useSharedValue(false);
  const size = useSharedValue({ w: FLOOR_NODE, h: FLOOR_NODE });

  useEffect(() => {
    home.set({ x, y });
  }, [home, x, y]);

  // Under the finger it stays, whatever the server answers meanwhile.
  useAnimatedReaction(
    () => home.value,
    (next) => {
      const now = shown.get();
      if (isMoving.get() || (next.x === now.x && next.y === now.y)) return;
      shown.set(withTiming(next, GLIDE));
    },
  );

  const drag = Gesture.Pan()
    .enabled(draggable)
    .maxPointers(1)
    .activateAfterLongPress(LIFT_MS)
    // Only the time lifts it: a browser would also take a mouse that has come exactly 15 points far.
    .minDistance(OUT_OF_REACH)
    // In a browser the floor would wait for a gesture that is switched off, too.
    .blocksExternalGesture(...(draggable ? [canvasPan] : []))
    .onStart(() => {
      isGrabbed.set(true);
      isMoving.set(true);
      carriedId.set(tableId);
      cancelAnimation(shown);
      start.set(shown.get());
    })
    .onUpdate(({ translationX, translationY }) => {
      const { world } = limits.get();
      const { scale } = camera.get();
      const along = (from: number, way: number, end: number) =>
        Math.max(FLOOR_EDGE, Math.min(end, from + way / scale));
      shown.set({
        x: along(start.get().x, translationX, world.w - size.get().w),
        y: along(start.get().y, translationY, world.h - size.get().h),
      });
    })
    .onEnd(() => {
      isMoving.set(false);
      carriedId.set(null);
      const from = start.get();
      const { x, y } = shown.get();
      if (Math.abs(x - from.x) + Math.abs(y - from.y) < MIN_MOVE) {
        shown.set(withTiming(home.get(), GLIDE));
        return;
      }
      const dropped = { x: Math.round(x), y: Math.round(y) };
      shown.set(dropped);
      scheduleOnRN(onMove, tableId, { x: dropped.x - FLOOR_EDGE, y: dropped.y - FLOOR_EDGE });
    });

  const place = useAnimatedStyle(() => ({
    transform: [{ translateX: shown.value.x }, { translateY: shown.value.y }],
    opacity: isMoving.value ? 0.85 : 1,
    zIndex: isMoving.value ? 1 : 0,
    backgroundColor: isMoving.value ? colors.navElevated : 'transparent',
  }));
  return {
    drag,
    place,
    measure: ({ nativeEvent }: LayoutChangeEvent) => {
      const { width: w, height: h } = nativeEvent.layout;
      size.set({ w, h });
    },
  };
}
