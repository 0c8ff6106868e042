import { createContext, use, useEffect, useEffectEvent, useRef } from 'react';
import type { View } from 'react-native';

/** Scrolls the sheet until nothing of a part lies behind its footer. */
export const ShowWholeContext = createContext<(part: View) => void>(() => undefined);

/** The `ref` of a part that comes into sight whole when it opens. */
export function useShownWhole(isOpen: boolean) {
  const part = useRef<View>(null);
  const showWhole = useEffectEvent(use(ShowWholeContext));
  useEffect(() => {
    if (isOpen && part.current) showWhole(part.current);
  }, [isOpen]);
  return part;
}
