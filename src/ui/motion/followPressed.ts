import type { GestureResponderEvent, HostInstance } from 'react-native';
import { placeOf } from '../layout/placeOf';

export type FingerPlace = { x: number; y: number };

/** What an answer changes comes this late. */
const FOLLOWED_MS = 5000;
/** As long as the second of two quick taps may come, each frame is looked at. */
const QUICK_MS = 600;
/** Afterwards a slow device has other work to do. */
const LOOK_AGAIN_MS = 100;
/** While it is pressed, a card is a little smaller than its place. */
const SLACK = 12;

let tellThatGone = (_: FingerPlace) => {};
let stop = () => {};
let look = () => false;

/** Hears whenever what was pressed no longer lies under the finger: it went, moved or shrank. */
export function onPressedGone(hear: (place: FingerPlace) => void) {
  tellThatGone = hear;
  return () => {
    stopFollowing();
    tellThatGone = () => {};
  };
}

/** The finger has gone elsewhere, or moves the page itself. */
export function stopFollowing() {
  stop();
  stop = () => {};
  look = () => false;
}

/** For the next touch, which may come between two looks. Answers whether what was pressed has just gone. */
export const lookAtPressed = () => look();

/** What each `Pressable` does on a press. */
export const followed =
  (onPress: (event: GestureResponderEvent) => void) => (event: GestureResponderEvent) => {
    onPress(event);
    follow(event);
  };

function follow(event: GestureResponderEvent | undefined) {
  stopFollowing();
  // Keys and screen readers press without a place, and some buttons can be pressed a little beside theirs.
  const { pageX: x, pageY: y } = event?.nativeEvent ?? {};
  const view = event?.currentTarget as HostInstance | null | undefined;
  if (!view || x === undefined || y === undefined || !isUnder(view, x, y)) return;
  const since = performance.now();
  let frame = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  stop = () => {
    cancelAnimationFrame(frame);
    clearTimeout(timer);
  };
  const lookAgain = () => {
    stop();
    const passed = performance.now() - since;
    if (passed >= FOLLOWED_MS) {
      stopFollowing();
      return false;
    }
    if (!isUnder(view, x, y)) {
      stopFollowing();
      tellThatGone({ x, y });
      return true;
    }
    if (passed < QUICK_MS) frame = requestAnimationFrame(lookAgain);
    else timer = setTimeout(lookAgain, LOOK_AGAIN_MS);
    return false;
  };
  look = lookAgain;
  // A busy browser may bring the second tap before it draws what the first one has changed.
  queueMicrotask(lookAtPressed);
}

function isUnder(view: HostInstance, x: number, y: number) {
  const { left, top, width, height } = placeOf(view);
  return (
    height > 0 &&
    x >= left - SLACK &&
    x <= left + width + SLACK &&
    y >= top - SLACK &&
    y <= top + height + SLACK
  );
}
