import { useState } from 'react';
import { approvalPinErrorText } from '@/core/errors/approvalErrors';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { useIsMounted } from '@/core/writes/useIsMounted';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { requestApprovalToken } from './approvalQueries';

type Question = {
  /** What exactly is to be approved. */
  context: object;
  onApproved: (approvalToken: string) => void;
};

/**
 * A colleague's approval of something that is only sent later: while `isAsking`, `panel` goes to an
 * `ApprovalPinPanel`. Whoever closes the sheet meanwhile has changed their mind.
 */
export function usePinApproval(action: PermissionKey) {
  const [questions, setQuestions] = useState<readonly Question[]>([]);
  const [error, setError] = useState<string | null>(null);
  const isMounted = useIsMounted();
  const { run, isRunning } = useOneAtATime();

  async function verify(pin: string, approverUserId?: string) {
    setError(null);
    const approved: (() => void)[] = [];
    try {
      for (const { context, onApproved } of questions) {
        const approval = await requestApprovalToken({ action, pin, approverUserId, context });
        if (!isMounted()) return;
        approved.push(() => onApproved(approval.approvalToken));
      }
      setQuestions([]);
      for (const goOn of approved) goOn();
    } catch (failure) {
      setError(approvalPinErrorText(failure));
    }
  }

  return {
    isAsking: questions.length > 0,
    /** One PIN approves all that is asked at once. */
    ask(...next: readonly Question[]) {
      setError(null);
      setQuestions(next);
    },
    panel: {
      action,
      isVerifying: isRunning,
      error,
      onSubmit: (pin: string, approverUserId?: string) => run(() => verify(pin, approverUserId)),
      onCancel: () => setQuestions([]),
    },
  };
}
