import { useState } from 'react';
import { approvalPinErrorText } from '@/core/errors/approvalErrors';
import { showErrorToast } from '@/core/errors/errorToast';
import type { ApprovalFlow } from './useApprovalFlow';

type PinStepOptions = {
  /** Says why an attempt failed. */
  explain?: (error: unknown) => string;
  /** Tells that the approved write may be done: by then, the panel has gone. */
  showUnheard?: (error: unknown) => void;
  onCancel?: () => void;
};

/**
 * The part of a guarded write in which a colleague types the PIN: while `isAsking`, `panel` goes to an
 * `ApprovalPinPanel`. It outlives the panel, which is away while the approved write runs.
 */
export function usePinStep<Variables, Result>(
  { state, subject, submitPin, isWaiting, cancel }: ApprovalFlow<Variables, Result>,
  { explain = approvalPinErrorText, showUnheard = showErrorToast, onCancel }: PinStepOptions = {},
) {
  const [error, setError] = useState<string | null>(null);
  const isVerifying = state === 'verifying';
  return {
    isAsking: isVerifying || state === 'awaiting-pin',
    panel: {
      isVerifying,
      error,
      subject,
      async onSubmit(pin: string, approverUserId?: string) {
        setError(null);
        try {
          await submitPin(pin, approverUserId);
        } catch (reason) {
          if (isWaiting()) setError(explain(reason));
          else showUnheard(reason);
        }
      },
      onCancel() {
        setError(null);
        cancel();
        onCancel?.();
      },
    },
  };
}
