import { useLayoutEffect, useRef, useState } from 'react';

/**
 * One function for as long as its owner is there, which does what the latest `handler` does. Whatever it is
 * given to needn't be drawn anew for each new handler. It is for events: nothing may call it while drawing.
 */
export function useSteady<Args extends unknown[]>(handler: (...args: Args) => void) {
  const latest = useRef(handler);
  useLayoutEffect(() => {
    latest.current = handler;
  }, [handler]);
  const [steady] = useState(
    () =>
      (...args: Args) =>
        latest.current(...args),
  );
  return steady;
}
