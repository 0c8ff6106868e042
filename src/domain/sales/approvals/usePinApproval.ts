import { useRef, useState } from 'react';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { useIsMounted } from '@/core/writes/useIsMounted';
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
  const [isVerifying, setVerifying] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const isMounted = useIsMounted();
  const isAtWork = useRef(false);

  async function onSubmit(pin: string, approverUserId?: string) {
    if (!question || isAtWork.current) return;
    isAtWork.current = true;
    const { context, onApproved } = question;
    setVerifying(true);
    setError(null);
    try {
      const approval = await requestApprovalToken({ action, pin, approverUserId, context });
      if (!isMounted()) return;
      setQuestion(null);
      onApproved(approval.approvalToken);
    } catch (failure) {
      setError(approvalPinErrorText(failure));
    }
    isAtWork.current = false;
    setVerifying(false);
  }

  return {
    isAsking: question !== null,
    ask(next: Question) {
      setError(null);
      setQuestion(next);
    },
    panel: { action, isVerifying, error, onSubmit, onCancel: () => setQuestion(null) },
  };
}
