import { useEffect, useRef, useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import {
  cancelAnimation,
  Extrapolation,
  interpolate,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useSteady } from '@/core/timing/useSteady';
import { SPRINGS } from '../motion/springs';
import { useExitEnd } from '../overlay/useExitEnd';
import { closesOnRelease } from './sheetGeometry';

/** How far below the window's edge a hidden panel waits. */
const OUT_OF_SIGHT = 60;
const EXIT_MS = 240;
/** This close to its rest, a panel covers what will lie under it. */
const NEARLY_UP = 24;

type SheetMotion = {
  isShown: boolean;
  /** Whether `restH` holds. A panel that rose any sooner would jump under the finger that aims at it. */
  isReady: boolean;
  windowHeight: number;
  panelH: number;
  restH: number;
  keyboardHeight: number;
  onClose: () => void;
  /** Called when the panel has left the screen after `isShown` turned false, whatever a finger did to it. */
  onHidden: () => void;
};

export function useSheetMotion(sheet: SheetMotion) {
  const { isShown, isReady, windowHeight, panelH, restH, keyboardHeight, onClose, onHidden } =
    sheet;
  const restY = panelH - restH;
  const hiddenY = panelH + OUT_OF_SIGHT;
  const offset = useSharedValue(windowHeight);
  const dragStart = useSharedValue(0);
  const dragging = useSharedValue(0);
  /** A panel that closes by itself slides out of the hand that pulls at it. */
  const isHeld = useSharedValue(false);
  const keyboard = useSharedValue(0);
  // The gesture is built once and reads this: with a new one, all of the sheet's head would be drawn anew.
  const place = useSharedValue({ restY, restH, hiddenY, isShown });
  const [dismissals, setDismissals] = useState(0);
  const isPressed = useRef(false);

  const rise = () => {
    if (isReady && !isPressed.current) offset.set(withSpring(restY, SPRINGS.sheet));
  };

  useExitEnd(!isShown, EXIT_MS, onHidden);

  useEffect(
    () => place.set({ restY, restH, hiddenY, isShown }),
    [place, restY, restH, hiddenY, isShown],
  );

  // An owner that keeps the sheet open after it was dragged away gets it back at its rest: the
  // count changes in the same update as the owner's answer.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useEffect(() => {
    if (isShown) {
      rise();
      return;
    }
    isPressed.current = false;
    isHeld.set(false);
    dragging.set(withTiming(0, { duration: 220 }));
    offset.set(withTiming(hiddenY, { duration: EXIT_MS }));
  }, [isShown, isReady, restY, dismissals]);

  useEffect(() => {
    keyboard.set(withTiming(keyboardHeight, { duration: 180 }));
  }, [keyboardHeight, keyboard]);

  const dismiss = useSteady(() => {
    if (!isShown) return;
    onClose();
    setDismissals((count) => count + 1);
  });

  const [dragGesture] = useState(() =>
    Gesture.Pan()
      .onStart(() => {
        if (!place.get().isShown) return;
        isHeld.set(true);
        dragStart.set(offset.get());
        dragging.set(withTiming(1, { duration: 120 }));
      })
      .onUpdate(({ translationY }) => {
        if (!isHeld.get()) return;
        offset.set(Math.max(place.get().restY, dragStart.get() + translationY));
      })
      .onEnd(({ velocityY }, isComplete) => {
        if (!isHeld.get()) return;
        isHeld.set(false);
        const { restY, restH, hiddenY } = place.get();
        dragging.set(withTiming(0, { duration: 220 }));
        if (!isComplete || !closesOnRelease(offset.get() - restY, restH, velocityY)) {
          offset.set(withSpring(restY, SPRINGS.sheet));
          return;
        }
        offset.set(
          withTiming(hiddenY, { duration: 200 }, (isOver) => {
            if (isOver) scheduleOnRN(dismiss);
          }),
        );
      }),
  );

  // A browser presses what lies under the finger when it lifts: until then, nothing moves. Devices
  // send no such events and keep to what was touched.
  const release = () => {
    if (!isPressed.current) return;
    isPressed.current = false;
    if (isShown) rise();
  };
  const holdUnderFinger = {
    onPointerDown: () => {
      isPressed.current = true;
      if (isShown) cancelAnimation(offset);
    },
    onPointerUp: release,
    onPointerLeave: release,
  };

  const panelStyle = useAnimatedStyle(() => ({
    transform: [{ translateY: offset.value - Math.min(keyboard.value, restY) }],
  }));
  const backdropStyle = useAnimatedStyle(() => ({
    opacity: interpolate(offset.value, [restY, panelH], [1, 0], Extrapolation.CLAMP),
  }));
  const isRising = () => offset.get() > restY + NEARLY_UP;
  return { dragGesture, dragging, holdUnderFinger, isRising, panelStyle, backdropStyle };
}
