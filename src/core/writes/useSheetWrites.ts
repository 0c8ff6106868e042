import { useState } from 'react';
import { type Failure, failureOf } from '@/core/errors/failure';
import { EarlierWriteError } from '@/core/errors/NotSentError';
import type { FormProblem } from '@/core/forms/FieldProblem';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { asOneWrite } from './asOneWrite';

type Ending<Answer> = {
  /** Takes the place of closing the sheet. */
  goOn?: (answer: Answer) => void;
  /** A notice of the success. */
  doneText?: string;
  /** What was not done, above the reason. */
  failedText?: string;
  /** Takes the place of a reason that nobody knows. */
  unknownReason?: string;
  /** It turned out to be done before: empties what somebody who only presses on would book a second time. */
  startAnother?: () => void;
};

/**
 * What a sheet does with its writes: one at a time; one that succeeds closes it, a failure shows in it,
 * or as a notice when somebody closed it meanwhile. A part of a page has nothing to close.
 */
export function useSheetWrites(onDone?: () => void) {
  const [failure, setFailure] = useState<Failure | null>(null);
  const { run, isRunning } = useOneAtATime();
  const isMounted = useIsMounted();

  async function finish<Answer>(
    write: () => Promise<Answer>,
    { goOn = onDone, doneText, failedText, unknownReason, startAnother }: Ending<Answer>,
  ) {
    let answer: Answer;
    try {
      answer = await asOneWrite(write);
    } catch (error) {
      if (error instanceof EarlierWriteError) startAnother?.();
      const reason = failureOf(error, { title: failedText, fallback: unknownReason });
      if (isMounted()) setFailure(reason);
      else addToast({ ...reason, color: 'danger' });
      return false;
    }
    // Not before: what lies below would move up, under a finger that taps twice.
    setFailure(null);
    if (doneText) addToast({ title: doneText, color: 'success' });
    if (isMounted()) goOn?.(answer);
    return true;
  }

  return {
    failure,
    /** Says what keeps the write from being sent; null takes back what was said. */
    refuse: (mistake: FormProblem | null) =>
      setFailure(typeof mistake === 'string' ? { title: mistake } : mistake && { ...mistake }),
    isRunning,
    /** Answers whether the write was begun and succeeded. */
    send: async <Answer>(write: () => Promise<Answer>, ending: Ending<Answer> = {}) =>
      (await run(() => finish(write, ending))) ?? false,
  };
}
