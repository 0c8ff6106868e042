import { useEffect } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { makeMutable, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import {
  type FloorCamera,
  type FloorPosition,
  type FloorSize,
  fitFloor,
  floorBounds,
  MAX_FLOOR_SCALE,
  MIN_FLOOR_SCALE,
  openFloor,
  worldAround,
  zoomFloor,
} from './floorGeometry';
import { GLIDE, useFloorHand } from './useFloorHand';
import { useFloorPinch } from './useFloorPinch';

const ZOOM_STEP = 1.25;

/** People chose to see all tables. It outlives the screen: they go to a table's order and come back. */
const showsAll = makeMutable(false);

/**
 * What is seen of the floor. Fingers change `camera` on the animation thread, and nothing is drawn
 * afresh while they move.
 *
 * @param tableKey Changes when other tables are shown, which are looked at from their beginning then.
 */
export function useFloorViewport(
  view: FloorSize,
  positions: readonly FloorPosition[],
  tableKey: string,
) {
  const bounds = floorBounds(positions);
  const world = worldAround(bounds, view);
  const fitted = fitFloor(bounds, view, world);
  const minScale = Math.min(MIN_FLOOR_SCALE, fitted.scale);
  const { w: worldW, h: worldH } = world;

  const hand = useFloorHand();
  const pinch = useFloorPinch(hand, showsAll);
  const { camera, limits, carriedId, canvasPan } = hand;
  const isShown = useSharedValue(false);

  useEffect(() => {
    limits.set({ view, world: { w: worldW, h: worldH }, minScale });
  }, [limits, view, worldW, worldH, minScale]);

  const show = (place: FloorCamera) => {
    if (!view.w || !view.h) return;
    camera.set(isShown.get() ? withTiming(place, GLIDE) : place);
    isShown.set(true);
  };
  const showAll = () => {
    showsAll.set(true);
    show(fitted);
  };

  // A table that is moved must not move the floor, nor the floor a table that somebody holds.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useEffect(() => {
    const carried = carriedId.get();
    if (carried && tableKey.includes(carried)) return;
    // It was deleted under the finger.
    carriedId.set(null);
    show(showsAll.get() ? fitted : openFloor(bounds, view, world));
  }, [view.w, view.h, tableKey]);

  const fitTap = Gesture.Tap()
    .numberOfTaps(2)
    .onEnd((_event, isComplete) => {
      if (isComplete) scheduleOnRN(showAll);
    });

  const zoomed = (target: number, at: FloorPosition): FloorCamera => {
    const { scale: before, ...pan } = camera.get();
    const scale = Math.min(MAX_FLOOR_SCALE, Math.max(minScale, target));
    return { scale, ...zoomFloor(pan, before, scale, at, view, world) };
  };
  const zoomTo = (target: number) => {
    showsAll.set(false);
    camera.set(withTiming(zoomed(target, { x: view.w / 2, y: view.h / 2 }), GLIDE));
  };

  return {
    world,
    hand,
    gesture: Gesture.Simultaneous(canvasPan, pinch),
    fitTap,
    fit: showAll,
    zoomIn: () => zoomTo(camera.get().scale * ZOOM_STEP),
    zoomOut: () => zoomTo(camera.get().scale / ZOOM_STEP),
    reset: () => zoomTo(1),
    zoomAt(factor: number, at: FloorPosition) {
      showsAll.set(false);
      camera.set(zoomed(camera.get().scale * factor, at));
    },
  };
}
