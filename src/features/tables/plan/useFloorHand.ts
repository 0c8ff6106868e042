import { useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { cancelAnimation, Easing, useSharedValue, withTiming } from 'react-native-reanimated';
import {
  constrainFloorPan,
  FLOOR_NODE,
  type FloorCamera,
  type FloorPosition,
  MIN_FLOOR_SCALE,
} from './floorGeometry';

const ease = Easing.inOut(Easing.quad);

export const GLIDE = {
  duration: 240,
  // On a busy device the first frame is dated before the start, and would throw the floor far away.
  easing(progress: number) {
    'worklet';
    return ease(Math.max(0, progress));
  },
};
const PAN_THRESHOLD = 6;
const NO_SIZE = { w: 0, h: 0 };
const AT_START: FloorCamera = { x: 0, y: 0, scale: 1 };

export type FloorHand = ReturnType<typeof useFloorHand>;

/**
 * What moves the floor and the tables on it, on the animation thread. It stays the same for good, so
 * that a table is drawn again only when it changes itself.
 */
export function useFloorHand() {
  const camera = useSharedValue(AT_START);
  const limits = useSharedValue({ view: NO_SIZE, world: NO_SIZE, minScale: MIN_FLOOR_SCALE });
  /** The last touch has moved something, and so isn't a press. */
  const isGrabbed = useSharedValue(false);
  /** The table that somebody is moving. */
  const carriedId = useSharedValue<string | null>(null);
  const start = useSharedValue(AT_START);

  const [canvasPan] = useState(() =>
    Gesture.Pan()
      .minDistance(PAN_THRESHOLD)
      .maxPointers(1)
      .onStart(({ translationX, translationY }) => {
        isGrabbed.set(true);
        cancelAnimation(camera);
        const { x, y, scale } = camera.get();
        // The finger may have gone some way while a table still could have been lifted.
        start.set({ x: x - translationX, y: y - translationY, scale });
      })
      .onUpdate(({ translationX, translationY }) => {
        const { x, y, scale } = start.get();
        const before = camera.get();
        const wanted = { x: x + translationX, y: y + translationY };
        const limit = constrainFloorPan(wanted, scale, limits.get().view, limits.get().world);
        camera.set({
          x: slide(before.x, wanted.x, limit.x),
          y: slide(before.y, wanted.y, limit.y),
          scale,
        });
      }),
  );
  // The keyboard reaches tables that lie out of sight.
  const reveal = ({ x, y }: FloorPosition) => {
    const { view, world } = limits.get();
    const { scale, ...pan } = camera.get();
    const middle = { x: (x + FLOOR_NODE / 2) * scale, y: (y + FLOOR_NODE / 2) * scale };
    const seen = { x: pan.x + middle.x, y: pan.y + middle.y };
    if (seen.x >= 0 && seen.y >= 0 && seen.x <= view.w && seen.y <= view.h) return;
    const centered = { x: view.w / 2 - middle.x, y: view.h / 2 - middle.y };
    camera.set(withTiming({ scale, ...constrainFloorPan(centered, scale, view, world) }, GLIDE));
  };

  return { camera, limits, isGrabbed, carriedId, canvasPan, reveal };
}

/** Never jumps: a floor that lies beyond its limit, as it does when it has grown, can only come back. */
function slide(before: number, wanted: number, limit: number) {
  'worklet';
  return wanted < limit
    ? Math.max(wanted, Math.min(limit, before))
    : Math.min(wanted, Math.max(limit, before));
}
