/** `travelX` in points since the touch, `velocityX` in points per second; to the right is positive. */
export function isBackSwipe(travelX: number, velocityX: number) {
  'worklet';
  return travelX > 55 || velocityX > 450;
}
