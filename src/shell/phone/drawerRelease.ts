import { isBackSwipe } from '../isBackSwipe';

/** Where a drawer counts as closed, although its spring may not have come to rest. */
export const CLOSED_WITHIN = 4;

export type DrawerRelease = 'open' | 'close' | 'back' | 'stay';

type Drag = {
  /** How far the content stands aside, and how far it can. */
  x: number;
  width: number;
  /** Of the finger, in points and in points per second. To the right is positive. */
  translationX: number;
  velocityX: number;
  canBack: boolean;
};

/** What the finger meant that dragged the content, or pulled at it, and is lifted now. */
export function drawerRelease(drag: Drag): DrawerRelease {
  'worklet';
  const { x, width, translationX, velocityX, canBack } = drag;
  if (canBack && x <= CLOSED_WITHIN) {
    return isBackSwipe(translationX, velocityX) ? 'back' : 'stay';
  }
  if (velocityX > 400) return 'open';
  return velocityX >= -400 && x > 0.4 * width ? 'open' : 'close';
}
