import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { showErrorToast } from '@/core/errors/errorToast';
import { useIsMounted } from './useIsMounted';

/**
 * What a sheet does with its writes: one that succeeds closes it, a failure shows in it, or as a notice
 * when somebody closed it meanwhile. A part of a page has nothing to close.
 */
export function useSheetWrites(onDone?: () => void) {
  const [error, setError] = useState<string | null>(null);
  const isMounted = useIsMounted();

  /** `goOn` takes the place of closing the sheet. Answers whether the write succeeded. */
  async function finish<Answer>(
    write: Promise<Answer>,
    goOn: ((answer: Answer) => void) | undefined = onDone,
    explain: (failure: unknown) => string = errorText,
  ) {
    setError(null);
    let answer: Answer;
    try {
      answer = await write;
    } catch (failure) {
      if (isMounted()) setError(explain(failure));
      else showErrorToast(failure);
      return false;
    }
    if (isMounted()) goOn?.(answer);
    return true;
  }

  return { error, setError, finish };
}
