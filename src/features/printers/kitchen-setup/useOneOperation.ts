import { useRef, useState } from 'react';
import { printFailureText } from '@/printing/printFailureText';

/** Runs one operation at a time, and keeps what to tell people when it fails. */
export function useOneOperation() {
  const isAtWork = useRef(false);
  const [isBusy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);

  async function run(operation: () => Promise<void>) {
    if (isAtWork.current) return;
    isAtWork.current = true;
    setBusy(true);
    setError(null);
    try {
      await operation();
    } catch (failure) {
      setError(printFailureText(failure) || 'No se pudo completar. Intenta nuevamente.');
    }
    isAtWork.current = false;
    setBusy(false);
  }

  return { run, isBusy, error, forgetError: () => setError(null) };
}
