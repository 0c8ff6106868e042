import { useLayoutEffect, useRef } from 'react';
import type { EnteredTender } from './useTender';

/**
 * The guest may be paying by the method that nobody had to choose. Once the branch stops taking it, people choose:
 * the next press must not book the same money by whatever stands first then.
 */
export function useMethodInSight({
  areMethodsKnown,
  methods,
  selectedMethodId,
  selectMethod,
}: EnteredTender) {
  const inSight = useRef<string | null>(null);
  useLayoutEffect(() => {
    if (!areMethodsKnown) return;
    const { current: shown } = inSight;
    if (shown !== null && methods.every(({ id }) => id !== shown)) selectMethod(shown);
    inSight.current = selectedMethodId;
  });
}
