import { useRef } from 'react';

/**
 * Begins nothing while the last thing that it began goes on. It knows at once: a second tap may come
 * before the button is drawn as busy.
 */
export function useOneAtATime() {
  const isAtWork = useRef(false);
  return async (begin: () => Promise<unknown>) => {
    if (isAtWork.current) return;
    isAtWork.current = true;
    try {
      await begin();
    } finally {
      isAtWork.current = false;
    }
  };
}
