import { useEffect, useRef, useState } from 'react';
import type { PointerEvent } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import {
  cancelAnimation,
  Extrapolation,
  interpolate,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { SPRINGS } from '../motion/springs';
import { useExitEnd } from '../overlay/useExitEnd';
import { closesOnRelease } from './sheetGeometry';
import { useTouchShield } from './useTouchShield';

/** How far below the window's edge a hidden panel waits. */
const OUT_OF_SIGHT = 60;
const EXIT_MS = 240;
/** A panel that a hand has pulled down is half way already. */
const PULLED_DOWN_MS = 200;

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
  const place = useSharedValue({ restY, restH, hiddenY, stays: isShown });
  const [isPulledDown, setPulledDown] = useState(false);
  const stays = isShown && !isPulledDown;
  const isPressed = useRef(false);
  /** On its way up, until it first stands. */
  const isRising = useSharedValue(false);

  useAnimatedReaction(
    () => isRising.value && offset.value < restY + 1,
    (stands) => {
      if (stands) isRising.set(false);
    },
  );

  const rise = () => {
    if (!isReady) return;
    if (!isPressed.current) offset.set(withSpring(restY, SPRINGS.sheet));
    else if (isRising.get()) offset.set(restY);
  };

  useExitEnd(!isShown, EXIT_MS, onHidden);

  if (isPulledDown && !isShown) setPulledDown(false);
  // An owner that keeps the sheet open all the same gets it back at its rest.
  useExitEnd(isPulledDown, PULLED_DOWN_MS, () => {
    setPulledDown(false);
    onClose();
  });

  useEffect(
    () => place.set({ restY, restH, hiddenY, stays }),
    [place, restY, restH, hiddenY, stays],
  );

  useEffect(() => {
    if (stays) isRising.set(true);
  }, [stays, isRising]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the panel has another place to go to
  useEffect(() => {
    if (stays) rise();
    if (isShown) return;
    isPressed.current = false;
    isHeld.set(false);
    dragging.set(withTiming(0, { duration: 220 }));
    offset.set(withTiming(hiddenY, { duration: EXIT_MS }));
  }, [isShown, stays, isReady, restY]);

  useEffect(() => {
    keyboard.set(withTiming(keyboardHeight, { duration: 180 }));
  }, [keyboardHeight, keyboard]);

  const [dragGesture] = useState(() =>
    Gesture.Pan()
      .onStart(() => {
        if (!place.get().stays) return;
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
        offset.set(withTiming(hiddenY, { duration: PULLED_DOWN_MS }));
        scheduleOnRN(setPulledDown, true);
      }),
  );

  // People tap where a row is about to be, and a browser presses what lies there when the finger lifts. With a
  // mouse, they press what they see. Devices send no such events: `useTouchShield` is for them.
  const stand = ({ nativeEvent }: PointerEvent) => {
    if (stays && isReady && nativeEvent.pointerType === 'touch' && isRising.get()) {
      offset.set(restY);
    }
  };
  const release = () => {
    if (!isPressed.current) return;
    isPressed.current = false;
    if (stays) rise();
  };
  /** Until the finger lifts, nothing moves under it, whatever the content does. */
  const holdUnderFinger = {
    onPointerDown: (event: PointerEvent) => {
      isPressed.current = true;
      if (stays) cancelAnimation(offset);
      stand(event);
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
  const touchShield = useTouchShield(isRising, offset, restY);
  return {
    dragGesture,
    dragging,
    stand,
    holdUnderFinger,
    panelStyle: [panelStyle, touchShield],
    backdropStyle,
  };
}
