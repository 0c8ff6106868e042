import { useEffect } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { swipeExit } from './swipe';
import type { Toast } from './toasts';

const ENTER = { damping: 22, stiffness: 300, mass: 0.75 };
const FLICK = { duration: 170 };
const COUNTDOWN_DELAY_MS = 180;

type ToastMotion = {
  item: Toast;
  /** The card's place in the column, 0 for the newest. */
  depth: number;
  onDismiss: (id: string) => void;
  onExited: (id: string) => void;
};

export function useToastMotion({ item, depth, onDismiss, onExited }: ToastMotion) {
  const { id, timeout, leaving } = item;
  const enter = useSharedValue(0);
  const exit = useSharedValue(0);
  const dragX = useSharedValue(0);
  const dragY = useSharedValue(0);
  const progress = useSharedValue(1);

  useEffect(() => {
    enter.set(withSpring(1, ENTER));
    if (timeout <= 0) return;
    const countdown = {
      duration: Math.max(0, timeout - COUNTDOWN_DELAY_MS),
      easing: Easing.linear,
      // It tells the time that is left, also where nothing else moves.
      reduceMotion: ReduceMotion.Never,
    };
    progress.set(withDelay(COUNTDOWN_DELAY_MS, withTiming(0, countdown), ReduceMotion.Never));
  }, [enter, progress, timeout]);

  useEffect(() => {
    if (!leaving) return;
    const isFlickedOff = Math.abs(dragX.get()) > 200 || dragY.get() < -80;
    if (isFlickedOff) {
      onExited(id);
      return;
    }
    const timing = { duration: 220, easing: Easing.in(Easing.cubic) };
    exit.set(
      withTiming(1, timing, (isOver) => {
        if (isOver) scheduleOnRN(onExited, id);
      }),
    );
  }, [leaving, id, onExited, exit, dragX, dragY]);

  const swipe = Gesture.Pan()
    .activeOffsetX([-12, 12])
    // Downwards never starts a swipe.
    .activeOffsetY([-12, 9999])
    .onUpdate(({ translationX, translationY }) => {
      dragX.set(translationX);
      dragY.set(Math.min(0, translationY));
    })
    .onEnd((event) => {
      const dismiss = (isOver?: boolean) => {
        'worklet';
        if (isOver) scheduleOnRN(onDismiss, id);
      };
      const way = swipeExit(event);
      if (way === 'up') {
        dragY.set(withTiming(-260, FLICK, dismiss));
      } else if (way === 'side') {
        dragX.set(withTiming(460 * Math.sign(event.translationX), FLICK, dismiss));
      } else {
        dragX.set(withSpring(0, ENTER));
        dragY.set(withSpring(0, ENTER));
      }
    });

  const cardStyle = useAnimatedStyle(() => {
    const swiped = Math.min((Math.abs(dragX.value) + Math.abs(dragY.value)) / 200, 1);
    const stack = 1 - Math.min(depth, 2) * 0.035;
    const scale = (0.94 + 0.06 * enter.value) * stack * (1 - 0.06 * exit.value);
    return {
      opacity: enter.value * (1 - swiped) * (1 - exit.value),
      transform: [
        { translateX: dragX.value },
        { translateY: (1 - enter.value) * -28 + dragY.value - exit.value * 12 },
        { scale },
      ],
    };
  });
  return { swipe, progress, cardStyle };
}
