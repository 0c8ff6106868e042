import { type RefObject, useEffect, useState } from 'react';
import type { View } from 'react-native';

/** Whether the frame lies behind another screen, which in a browser leaves it without a size. */
export function useIsHidden(frame: RefObject<View | null>) {
  const [isHidden, setHidden] = useState(false);
  useEffect(() => {
    // `onLayout` would tell it too late: the list inside hears of its own size before.
    const observer = new ResizeObserver(([entry]) => setHidden(entry?.contentRect.width === 0));
    observer.observe(frame.current as unknown as HTMLElement);
    return () => observer.disconnect();
  }, [frame]);
  useEffect(() => {
    if (isHidden) return;
    const nextFrame = requestAnimationFrame(() => tellPlaceAgain(frame));
    return () => cancelAnimationFrame(nextFrame);
  }, [frame, isHidden]);
  return isHidden;
}

/** The list is still where it was, but may have drawn its first rows instead of those in sight. */
function tellPlaceAgain(frame: RefObject<View | null>) {
  const element = frame.current as unknown as HTMLElement | null;
  for (const part of element?.querySelectorAll('*') ?? []) {
    if (part.scrollTop > 0) part.dispatchEvent(new Event('scroll'));
  }
}
