import { useState } from 'react';
import { type GestureResponderEvent, useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSteady } from '@/core/timing/useSteady';
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight';
import { keyboardHold, sheetGeometry, shouldExpandSheet } from './sheetGeometry';

/** Everything that decides how tall a sheet stands. */
export function useSheetSize(isShown: boolean, isFullMode: boolean) {
  const { width: windowWidth, height: windowHeight } = useWindowDimensions();
  const topInset = useSafeAreaInsets().top;
  const keyboardHeight = useKeyboardHeight();
  const [contentHeight, setContentHeight] = useState(0);
  const [isMeasured, setMeasured] = useState(false);
  const [isExpanded, setExpanded] = useState(false);
  const [held, setHeld] = useState(0);
  const [wasShown, setWasShown] = useState(isShown);
  const [widthBefore, setWidthBefore] = useState(windowWidth);

  // A sheet opened again starts at its content's height, and so does one on a phone that was turned.
  if (isShown !== wasShown || windowWidth !== widthBefore) {
    setWasShown(isShown);
    setWidthBefore(windowWidth);
    if (isShown) setExpanded(false);
  }

  const isFull = isFullMode || isExpanded;
  const box = { windowWidth, windowHeight, topInset, contentHeight, isFull };
  const { baseHeight, ...panel } = sheetGeometry(box);
  const hold = keyboardHold(held, baseHeight, keyboardHeight);
  if (hold !== held) setHeld(hold);

  const reportOverflow = useSteady((content: number, viewport: number) => {
    if (isShown && shouldExpandSheet(content, viewport, keyboardHeight)) setExpanded(true);
  });

  const restH = Math.max(baseHeight, hold);
  const isReady = isMeasured || isFull;
  /** Where the panel begins on the screen; the keyboard pushes it up. */
  const shownTop = Math.max(panel.topLine, windowHeight - restH - keyboardHeight);
  /** Whether a press is for nothing that the panel covers at its rest. One without a place is a screen reader's. */
  function isBeside(event: GestureResponderEvent | undefined) {
    const { pageX: x, pageY: y } = event?.nativeEvent ?? {};
    if (x === undefined || y === undefined) return true;
    return isReady && (y < shownTop || 2 * Math.abs(x - windowWidth / 2) > panel.width);
  }
  return {
    ...panel,
    shownTop,
    isBeside,
    windowHeight,
    isNarrow: panel.width < windowWidth,
    keyboardHeight,
    restH,
    isFull,
    isExpanded,
    /** False until it is known where the panel will rest. */
    isReady,
    onContentHeight: (height: number) => {
      setContentHeight(Math.ceil(height));
      // A scroll body that asks for the full height does so in this frame, too.
      requestAnimationFrame(() => setMeasured(true));
    },
    reportOverflow,
  };
}
