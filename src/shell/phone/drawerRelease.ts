import { isBackSwipe } from '../isBackSwipe';

/** Where a drawer counts as closed, although its spring may not have come to rest. */
export const CLOSED_WITHIN = 4;

export type DrawerRelease = 'open' | 'close' | 'back' | 'stay';

type Drag = {
  /** How far the content stands aside, and how far it can. */
  x: number;
  width: number;
  /** Of the finger since it touched, in points; its speed in points per second. */
  travelX: number;
  velocityX: number;
  canBack: boolean;
};

/** What the finger meant that dragged the content, or pulled at it, and is lifted now. */
export function drawerRelease(drag: Drag): DrawerRelease {
  'worklet';
  const { x, width, travelX, velocityX, canBack } = drag;
  if (canBack && x <= CLOSED_WITHIN) {
    return isBackSwipe(travelX, velocityX) ? 'back' : 'stay';
  }
  if (velocityX > 400) return 'open';
  return velocityX >= -400 && x > 0.4 * width ? 'open' : 'close';
}
