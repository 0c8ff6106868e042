type Swipe = {
  translationX: number;
  translationY: number;
  velocityX: number;
  velocityY: number;
};

/** Where a card let go like this flies off to, if at all. */
export function swipeExit({ translationX, translationY, velocityX, velocityY }: Swipe) {
  'worklet';
  if (translationY < -56 || velocityY < -700) return 'up';
  if (Math.abs(translationX) > 88 || Math.abs(velocityX) > 760) return 'side';
  return null;
}
