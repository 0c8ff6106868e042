import { Gesture, State, type TouchData } from 'react-native-gesture-handler';
import { cancelAnimation, type SharedValue, useSharedValue } from 'react-native-reanimated';
import { type FloorCamera, type FloorPosition, MAX_FLOOR_SCALE, zoomFloor } from './floorGeometry';
import type { FloorHand } from './useFloorHand';

/** Where fingers hold the floor, and how far they lie apart. */
type Grip = { fingers: number; middle: FloorPosition; span: number };

function gripOf(touches: readonly TouchData[]): Grip {
  'worklet';
  const fingers = touches.length;
  const middle = {
    x: touches.reduce((sum, { x }) => sum + x, 0) / fingers,
    y: touches.reduce((sum, { y }) => sum + y, 0) / fingers,
  };
  const span = touches.reduce((sum, { x, y }) => sum + Math.hypot(x - middle.x, y - middle.y), 0);
  return { fingers, middle, span: Math.max(1, span) };
}

/**
 * Zooms, and carries along what first lay under the two fingers. It goes by where they are, not by what the
 * gesture makes of it: a busy browser tells of a long way at once, one finger after the other, and the gesture
 * begins or ends between them.
 */
export function useFloorPinch(
  { camera, limits, isGrabbed }: FloorHand,
  showsAll: SharedValue<boolean>,
) {
  const start = useSharedValue<FloorCamera>({ x: 0, y: 0, scale: 1 });
  const grip = useSharedValue<Grip>({ fingers: 0, middle: { x: 0, y: 0 }, span: 1 });

  return Gesture.Pinch()
    .onTouchesDown(({ allTouches }) => {
      start.set(camera.get());
      grip.set(gripOf(allTouches));
    })
    .onStart(() => {
      isGrabbed.set(true);
      showsAll.set(false);
      cancelAnimation(camera);
      start.set(camera.get());
    })
    .onTouchesMove(({ allTouches, state }) => {
      if (state !== State.ACTIVE) return;
      const now = gripOf(allTouches);
      const before = grip.get();
      // One of three fingers was lifted.
      if (now.fingers !== before.fingers) {
        start.set(camera.get());
        grip.set(now);
        return;
      }
      const { view, world, minScale } = limits.get();
      const from = start.get();
      const wanted = (from.scale * now.span) / before.span;
      const scale = Math.min(MAX_FLOOR_SCALE, Math.max(minScale, wanted));
      const carried = {
        x: from.x + now.middle.x - before.middle.x,
        y: from.y + now.middle.y - before.middle.y,
      };
      camera.set({ scale, ...zoomFloor(carried, from.scale, scale, now.middle, view, world) });
    });
}
