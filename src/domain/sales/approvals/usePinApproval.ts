import { useEffect, useRef, useState } from 'react';
import { approvalPinErrorText } from '@/core/errors/approvalErrors';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { requestApprovalToken } from './approvalQueries';

type Question = {
  /** What exactly is to be approved. */
  context: object;
  /** The sum, as the approver reads it. */
  subject?: string;
  onApproved: (approvalToken: string) => void;
};

/** What waits for a PIN now, and whether one is being checked. */
type Asked = { questions: readonly Question[]; isVerifying: boolean };

const IDLE = { isAsking: false, isVerifying: false, error: null as string | null, subject: '' };

/**
 * A colleague's approval of something that is only sent later: while `isAsking`, `panel` goes to an
 * `ApprovalPinPanel`. Whoever closes the sheet meanwhile has changed their mind.
 */
export function usePinApproval(action: PermissionKey) {
  const [{ isAsking, ...state }, setState] = useState(IDLE);
  const asked = useRef<Asked | null>(null);
  useEffect(
    () => () => {
      asked.current = null;
    },
    [],
  );

  function end() {
    asked.current = null;
    setState(IDLE);
  }

  async function submit(pin: string, approverUserId?: string) {
    const current = asked.current;
    // A second tap would count a wrong PIN twice.
    if (!current || current.isVerifying) return;
    current.isVerifying = true;
    setState((state) => ({ ...state, isVerifying: true, error: null }));
    try {
      const approved: (() => void)[] = [];
      for (const { context, onApproved } of current.questions) {
        const approval = await requestApprovalToken({ action, pin, approverUserId, context });
        if (asked.current !== current) return;
        approved.push(() => onApproved(approval.approvalToken));
      }
      end();
      for (const goOn of approved) goOn();
    } catch (failure) {
      if (asked.current !== current) return;
      current.isVerifying = false;
      const error = approvalPinErrorText(failure);
      setState((state) => ({ ...state, isVerifying: false, error }));
    }
  }

  return {
    isAsking,
    /** One PIN approves all that is asked at once. */
    ask(...questions: readonly Question[]) {
      asked.current = { questions, isVerifying: false };
      const subject = questions.flatMap((question) => question.subject ?? []).join(' · ');
      setState({ ...IDLE, isAsking: true, subject });
    },
    panel: { ...state, action, onSubmit: submit, onCancel: end },
  };
}
