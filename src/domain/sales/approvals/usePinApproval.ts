import { useEffect, useRef, useState } from 'react';
import { approvalPinErrorText } from '@/core/errors/approvalErrors';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { requestApprovalToken } from './approvalQueries';

type Question = {
  /** What exactly is to be approved. */
  context: object;
  onApproved: (approvalToken: string) => void;
};

/** What waits for a PIN now, and whether one is being checked. */
type Asked = { questions: readonly Question[]; isVerifying: boolean };

const IDLE = { isAsking: false, isVerifying: false, error: null as string | null };
const ASKING = { ...IDLE, isAsking: true };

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
    setState({ ...ASKING, isVerifying: true });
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
      setState({ ...ASKING, error: approvalPinErrorText(failure) });
    }
  }

  return {
    isAsking,
    /** One PIN approves all that is asked at once. */
    ask(...questions: readonly Question[]) {
      asked.current = { questions, isVerifying: false };
      setState(ASKING);
    },
    panel: { ...state, action, onSubmit: submit, onCancel: end },
  };
}
