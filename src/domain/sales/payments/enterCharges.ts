import { createContext, type RefObject, use, useLayoutEffect } from 'react';

type Press = () => void;

/** The press of the button that charges, for the fields of the same sheet. */
export const ChargePressContext = createContext<RefObject<Press | null> | null>(null);

/** For the button: `press` is null while it can't be pressed. */
export function useAnswersEnter(press: Press | null) {
  const pressRef = use(ChargePressContext);
  useLayoutEffect(() => {
    if (!pressRef) return;
    pressRef.current = press;
    return () => {
      pressRef.current = null;
    };
  }, [pressRef, press]);
}

/** For a field: what its Enter does. */
export function useChargeOnEnter() {
  const pressRef = use(ChargePressContext);
  return () => pressRef?.current?.();
}
