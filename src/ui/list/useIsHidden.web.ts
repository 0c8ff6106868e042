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
  return isHidden;
}
