import { useRef, useState } from 'react';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';

/** Where people are in a form of several steps, each with the same button to go on. */
export function useFormSteps() {
  const [step, setStep] = useState(0);
  const hasJustCome = useChangedJustNow(step);
  const isTouched = useRef(false);
  return {
    step,
    goTo(next: number) {
      isTouched.current = false;
      setStep(next);
    },
    /** Whoever types in a step has seen it. */
    touch() {
      isTouched.current = true;
    },
    /** The second of two quick taps still means the step before: on the last one it would create the record. */
    isSecondTap: () => hasJustCome && !isTouched.current,
  };
}
