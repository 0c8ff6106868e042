/*
 * Turns native browser events on the floor element into zooms and swallowed clicks. The wheel
 * handler passes on a factor and a point measured from the element's top left corner. A press
 * clears the shared grab flag, and if a gesture has set it again by the time the click comes, the
 * click ends here.
 */
import { useEffect, useRef } from 'react';
import type { View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import type { FloorPosition } from './floorGeometry';

const WHEEL_STEP = 0.0015;

/** The wheel zooms to where it points, and letting go of a dragged floor or table presses nothing. */
export function useMouse(
  isGrabbed: SharedValue<boolean>,
  zoomAt: (factor: number, at: FloorPosition) => void,
) {
  const floor = useRef<View>(null);
  // The listeners stay attached across renders, so they read the newest `zoomAt` from here.
  const latest = useRef(zoomAt);
  useEffect(() => {
    latest.current = zoomAt;
  });
  useEffect(() => {
    const element = floor.current as unknown as HTMLElement;
    const onWheel = (event: WheelEvent) => {
      event.preventDefault();
      const { left, top } = element.getBoundingClientRect();
      const at = { x: event.clientX - left, y: event.clientY - top };
      // The exponential makes turns cancel out: a deltaY of -100 zooms by about 1.16, and 100 by
      // about 0.86.
      latest.current(Math.exp(-event.deltaY * WHEEL_STEP), at);
    };
    const onPointerDown = () => isGrabbed.set(false);
    const onClick = (event: MouseEvent) => {
      // The keyboard and screen readers click without a pointer.
      if (event.detail && isGrabbed.get()) event.stopPropagation();
    };
    // A passive listener could not prevent the page from scrolling along.
    element.addEventListener('wheel', onWheel, { passive: false });
    // Capturing runs this before the handlers of the tables inside.
    element.addEventListener('pointerdown', onPointerDown, { capture: true });
    element.addEventListener('click', onClick, { capture: true });
    return () => {
      element.removeEventListener('wheel', onWheel);
      element.removeEventListener('pointerdown', onPointerDown, { capture: true });
      element.removeEventListener('click', onClick, { capture: true });
    };
  }, [isGrabbed]);
  return floor;
}
