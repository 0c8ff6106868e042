import { useState } from 'react';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { useIsMounted } from '@/core/writes/useIsMounted';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { approvalPinErrorText } from './approvalErrors';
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
  const [question, setQuestion] = useState<Question | null>(null);
  const [error, setError] = useState<string | null>(null);
  const isMounted = useIsMounted();
  const { run, isRunning } = useOneAtATime();

  async function verify(pin: string, approverUserId?: string) {
    if (!question) return;
    const { context, onApproved } = question;
    setError(null);
    try {
      const approval = await requestApprovalToken({ action, pin, approverUserId, context });
      if (!isMounted()) return;
      setQuestion(null);
      onApproved(approval.approvalToken);
    } catch (failure) {
      setError(approvalPinErrorText(failure));
    }
  }

  return {
    isAsking: question !== null,
    ask(next: Question) {
      setError(null);
      setQuestion(next);
    },
    panel: {
      action,
      isVerifying: isRunning,
      error,
      onSubmit: (pin: string, approverUserId?: string) => run(() => verify(pin, approverUserId)),
      onCancel: () => setQuestion(null),
    },
  };
}
