/*
 * Moves a toast card in and out with CSS animations, and lets people drag it by a pan gesture that
 * writes two shared values. A swipe that goes far enough sends the card off and then calls
 * onDismiss. Once the item comes back with leaving set, the effect calls onExited, either after
 * the exit animation or at once when the drag has already taken the card out of sight.
 */
import { useEffect, useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import {
  type CSSAnimationProperties,
  css,
  cubicBezier,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { SPRINGS } from '../motion/springs';
import { swipeExit } from './swipe';
import type { Toast } from './toasts';

const FLICK = { duration: 170 };
const EXIT_MS = 220;

const IN_PLACE = { opacity: 1, transform: [{ translateY: 0 }, { scale: 1 }] };

/** People go on working while notices come and go: these need no script for each frame. */
const ENTRANCE: CSSAnimationProperties = {
  animationName: css.keyframes({
    from: { opacity: 0, transform: [{ translateY: -28 }, { scale: 0.94 }] },
    to: IN_PLACE,
  }),
  animationDuration: 350,
  // As `SPRINGS.notice` moves, to half a pixel.
  animationTimingFunction: cubicBezier(0.28, 0.285, 0.126, 1.254),
};
/**
 * Filling forwards holds the last frame until the card is taken away; otherwise it would show
 * again in full for a moment.
 */
const EXIT: CSSAnimationProperties = {
  animationName: css.keyframes({
    from: IN_PLACE,
    to: { opacity: 0, transform: [{ translateY: -12 }, { scale: 0.94 }] },
  }),
  animationDuration: EXIT_MS,
  animationTimingFunction: cubicBezier(0.32, 0, 0.67, 0),
  animationFillMode: 'forwards',
};

type ToastMotion = {
  item: Toast;
  /** The card's place in the column, 0 for the newest. */
  depth: number;
  onDismiss: (id: string) => void;
  onExited: (id: string) => void;
};

export function useToastMotion({ item, depth, onDismiss, onExited }: ToastMotion) {
  const { id, leaving } = item;
  const isStill = useReducedMotion();
  const dragX = useSharedValue(0);
  const dragY = useSharedValue(0);

  useEffect(() => {
    if (!leaving) return;
    // A finished flick leaves the card at 460 to either side or at -260, past these limits, and
    // there is no exit left to play.
    const isFlickedOff = Math.abs(dragX.get()) > 200 || dragY.get() < -80;
    if (isFlickedOff) {
      onExited(id);
      return;
    }
    // As long as the exit animation, which isn't played under reduced motion.
    const timer = setTimeout(() => onExited(id), isStill ? 0 : EXIT_MS);
    return () => clearTimeout(timer);
  }, [leaving, id, onExited, isStill, dragX, dragY]);

  // Made once, so it keeps the id and onDismiss of the first render: a card can't be reused for
  // another toast, and that first onDismiss has to go on working.
  const [swipe] = useState(() =>
    Gesture.Pan()
      .activeOffsetX([-12, 12])
      // Downwards never starts a swipe.
      .activeOffsetY([-12, 9999])
      .onUpdate(({ translationX, translationY }) => {
        dragX.set(translationX);
        dragY.set(Math.min(0, translationY));
      })
      .onEnd((event, isComplete) => {
        const dismiss = (isOver?: boolean) => {
          'worklet';
          // A flight that is cut short, as by a new drag, dismisses nothing. onDismiss lives on
          // the JS thread, so the worklet has to schedule it.
          if (isOver) scheduleOnRN(onDismiss, id);
        };
        // A cancelled gesture counts as no swipe, and the card springs back.
        const way = isComplete ? swipeExit(event) : null;
        if (way === 'up') {
          dragY.set(withTiming(-260, FLICK, dismiss));
        } else if (way === 'side') {
          dragX.set(withTiming(460 * Math.sign(event.translationX), FLICK, dismiss));
        } else {
          dragX.set(withSpring(0, SPRINGS.notice));
          dragY.set(withSpring(0, SPRINGS.notice));
        }
      }),
  );

  const dragStyle = useAnimatedStyle(() => {
    // Both directions count towards the fade: 60 across and 40 up make 0.5. Scale goes by depth
    // instead, and stops at 0.93 from the third card on.
    const swiped = Math.min((Math.abs(dragX.value) + Math.abs(dragY.value)) / 200, 1);
    return {
      opacity: 1 - swiped,
      transform: [
        { translateX: dragX.value },
        { translateY: dragY.value },
        { scale: 1 - Math.min(depth, 2) * 0.035 },
      ],
    };
  });
  const passage = leaving ? EXIT : ENTRANCE;
  return { swipe, dragStyle, passageStyle: isStill ? null : passage };
}
