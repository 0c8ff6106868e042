import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/timing/useIsMounted';

/** Why a part of the sheet was not saved. When the sheet is closed by then, a notice says it. */
export function useWriteError() {
  const [error, setError] = useState<string | null>(null);
  const isMounted = useIsMounted();
  return {
    error,
    setError,
    /** `lead` says what was not done, in a sentence of its own. */
    tellFailure(failure: unknown, lead?: string) {
      if (!isMounted()) addToast(errorToast(failure, lead));
      else setError(lead ? `${lead} ${errorText(failure)}` : errorText(failure));
    },
  };
}
