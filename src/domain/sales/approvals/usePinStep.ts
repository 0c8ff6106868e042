import { useState } from 'react';
import { approvalPinErrorText } from '@/core/errors/approvalErrors';
import type { ApprovalFlow } from './useApprovalFlow';

type PinStepOptions = {
  /** Says why an attempt failed. */
  explain?: (error: unknown) => string;
  onCancel?: () => void;
};

/**
 * The part of a guarded write in which a colleague types the PIN: while `isAsking`, `panel` goes to an
 * `ApprovalPinPanel`. It outlives the panel, which is away while the approved write runs.
 */
export function usePinStep<Variables, Result>(
  { state, submitPin, cancel }: ApprovalFlow<Variables, Result>,
  { explain = approvalPinErrorText, onCancel }: PinStepOptions = {},
) {
  const [error, setError] = useState<string | null>(null);
  const isVerifying = state === 'verifying';
  return {
    isAsking: isVerifying || state === 'awaiting-pin',
    panel: {
      isVerifying,
      error,
      async onSubmit(pin: string, approverUserId?: string) {
        setError(null);
        try {
          await submitPin(pin, approverUserId);
        } catch (reason) {
          setError(explain(reason));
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
