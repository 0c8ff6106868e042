import { useEffect, useRef } from 'react';

/**
 * For what goes on after a write: a sheet that was closed meanwhile can't show a failure, and must not
 * close the next one.
 */
export function useIsMounted() {
  const isMounted = useRef(true);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return () => isMounted.current;
}
