/** `translationX` in points, `velocityX` in points per second; to the right is positive. */
export function isBackSwipe(translationX: number, velocityX: number) {
  'worklet';
  return translationX > 55 || velocityX > 450;
}
