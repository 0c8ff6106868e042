import { useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useSteady } from '@/core/timing/useSteady';
import { isBackSwipe } from '../isBackSwipe';

/** Touches further from the edge stay with the screen. */
const STRIP = 44;
/** Within the strip, only a touch this close to the edge means back. */
const EDGE = 36;
const MIN_DRAG = 12;

/** A swipe to the right that begins at the left edge goes back when the finger is lifted. */
export function useEdgeBackGesture(onBack: () => void) {
  const isArmed = useSharedValue(false);
  const touchX = useSharedValue(0);
  const goBack = useSteady(onBack);
  const [gesture] = useState(() =>
    Gesture.Pan()
      .hitSlop({ left: 0, width: STRIP })
      .activeOffsetX(MIN_DRAG)
      .failOffsetY([-MIN_DRAG, MIN_DRAG])
      .onBegin(({ x, absoluteX }) => {
        touchX.set(absoluteX);
        isArmed.set(x < EDGE);
      })
      .onEnd(({ absoluteX, velocityX }, isComplete) => {
        // The system takes a swipe over that means its own way back.
        if (!isComplete) return;
        const travelX = absoluteX - touchX.get();
        if (isArmed.get() && isBackSwipe(travelX, velocityX)) scheduleOnRN(goBack);
      }),
  );
  return gesture;
}
