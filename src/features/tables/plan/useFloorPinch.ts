import { Gesture, type TouchData } from 'react-native-gesture-handler';
import { cancelAnimation, type SharedValue, useSharedValue } from 'react-native-reanimated';
import { type FloorCamera, type FloorPosition, MAX_FLOOR_SCALE, zoomFloor } from './floorGeometry';
import type { FloorHand } from './useFloorHand';

/** Zooms, and carries along what first lay under the two fingers. */
export function useFloorPinch(
  { camera, limits, isGrabbed }: FloorHand,
  showsAll: SharedValue<boolean>,
) {
  const start = useSharedValue<FloorCamera>({ x: 0, y: 0, scale: 1 });
  const focal = useSharedValue<FloorPosition>({ x: 0, y: 0 });
  const startFocal = useSharedValue<FloorPosition>({ x: 0, y: 0 });

  // In a browser the pinch itself tells its middle by the page, not by the view.
  const followFingers = ({ allTouches }: { allTouches: TouchData[] }) => {
    'worklet';
    const count = allTouches.length;
    if (!count) return;
    focal.set({
      x: allTouches.reduce((sum, { x }) => sum + x, 0) / count,
      y: allTouches.reduce((sum, { y }) => sum + y, 0) / count,
    });
  };
  return Gesture.Pinch()
    .onTouchesDown(followFingers)
    .onTouchesMove(followFingers)
    .onStart(() => {
      isGrabbed.set(true);
      showsAll.set(false);
      cancelAnimation(camera);
      start.set(camera.get());
      startFocal.set(focal.get());
    })
    .onUpdate((event) => {
      const { view, world, minScale } = limits.get();
      const from = start.get();
      const now = focal.get();
      const before = startFocal.get();
      const scale = Math.min(MAX_FLOOR_SCALE, Math.max(minScale, from.scale * event.scale));
      const carried = { x: from.x + now.x - before.x, y: from.y + now.y - before.y };
      camera.set({ scale, ...zoomFloor(carried, from.scale, scale, now, view, world) });
    });
}
