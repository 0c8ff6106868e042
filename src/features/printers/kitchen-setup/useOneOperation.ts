import { useState } from 'react';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { printFailureText } from '@/printing/printFailureText';

/** Runs one operation at a time, and keeps what to tell people when it fails. */
export function useOneOperation() {
  const { run, isRunning } = useOneAtATime();
  const [error, setError] = useState<string | null>(null);

  const explain = (failure: unknown) =>
    setError(printFailureText(failure) || 'No se pudo completar. Intenta nuevamente.');

  return {
    run: (operation: () => Promise<void>) =>
      run(() => {
        setError(null);
        return operation().catch(explain);
      }),
    isBusy: isRunning,
    error,
    forgetError: () => setError(null),
  };
}
