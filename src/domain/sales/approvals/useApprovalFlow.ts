import { useEffect, useRef, useState } from 'react';
import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { mayBeDone } from '@/core/errors/failedWrite';
import { EarlierWriteError } from '@/core/errors/NotSentError';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { requestApprovalToken } from './approvalQueries';

export type ApprovalFlowState = 'idle' | 'pending' | 'awaiting-pin' | 'verifying' | 'done';

export type ApprovalFlow<Variables, Result> = {
  state: ApprovalFlowState;
  /** The sum that waits for a PIN, in words. */
  subject: string | null;
  /** Answers nothing when the write waits for a PIN now. */
  run: (variables: Variables) => Promise<Result | undefined>;
  /** Answers nothing when no write waits, or when it was cancelled meanwhile. */
  submitPin: (pin: string, approverUserId?: string) => Promise<Result | undefined>;
  /** Whether a PIN is still wanted, at this moment. */
  isWaiting: () => boolean;
  cancel: () => void;
};

type GuardedWrite<Variables, Result> = {
  action: PermissionKey;
  /** Has to send the headers along: they carry the approval. */
  mutationFn: (variables: Variables, headers?: Record<string, string>) => Promise<Result>;
  /** Asks people about what they may not know yet, also once the approver has come. */
  mayRun?: (variables: Variables) => Promise<boolean>;
  /** Names the sum, for whoever types the PIN. */
  describe?: (variables: Variables) => string | null;
  /** What the approver approves, when it is not simply the variables. */
  buildContext?: (variables: Variables) => unknown;
};

/**
 * A write that the server may refuse until a colleague approves it by PIN. Each PIN gives one approval,
 * and the write is sent once with it.
 */
export function useApprovalFlow<Variables, Result>({
  action,
  mutationFn,
  mayRun,
  describe,
  buildContext,
}: GuardedWrite<Variables, Result>): ApprovalFlow<Variables, Result> {
  const [state, setState] = useState<ApprovalFlowState>('idle');
  const [subject, setSubject] = useState<string | null>(null);
  const refused = useRef<{ variables: Variables } | null>(null);
  const running = useRef<object | null>(null);

  // A sheet that closes while the PIN is being checked takes the write with it.
  useEffect(
    () => () => {
      refused.current = null;
      running.current = null;
    },
    [],
  );

  /** The second of two quick taps does nothing. */
  async function alone(work: (isCancelled: () => boolean) => Promise<Result | undefined>) {
    if (running.current) return undefined;
    const turn = {};
    running.current = turn;
    const isCancelled = () => running.current !== turn;
    return work(isCancelled).finally(() => {
      if (!isCancelled()) running.current = null;
    });
  }

  const run = (variables: Variables) =>
    alone(async (isCancelled) => {
      setState('pending');
      try {
        if (mayRun && !(await mayRun(variables))) {
          setState('idle');
          return undefined;
        }
        if (isCancelled()) return undefined;
        const result = await mutationFn(variables);
        setState('done');
        return result;
      } catch (error) {
        if (!isApprovalRequiredError(error)) {
          setState('idle');
          throw error;
        }
        if (isCancelled()) return undefined;
        refused.current = { variables };
        setSubject(describe?.(variables) ?? null);
        setState('awaiting-pin');
        return undefined;
      }
    });

  const submitPin = (pin: string, approverUserId?: string) =>
    alone(async (isCancelled) => {
      if (!refused.current) return undefined;
      const { variables } = refused.current;
      let isApproved = false;
      setState('verifying');
      try {
        if (mayRun && !(await mayRun(variables))) {
          if (!isCancelled()) setState('awaiting-pin');
          return undefined;
        }
        if (isCancelled()) return undefined;
        const context = buildContext ? buildContext(variables) : variables;
        const approval = await requestApprovalToken({ action, pin, approverUserId, context });
        if (isCancelled()) return undefined;
        isApproved = true;
        setState('pending');
        const result = await mutationFn(variables, { 'X-Approval-Token': approval.approvalToken });
        if (!isCancelled()) refused.current = null;
        setState('done');
        return result;
      } catch (error) {
        if (isCancelled()) return undefined;
        // What may be done is looked up at the next attempt, and nobody has to fetch the manager for that. What others
        // have done meanwhile changes what there is to approve.
        const isOver = isApproved && (mayBeDone(error) || error instanceof EarlierWriteError);
        if (isOver) refused.current = null;
        setState(isOver ? 'idle' : 'awaiting-pin');
        throw error;
      }
    });

  function cancel() {
    refused.current = null;
    running.current = null;
    setState('idle');
  }

  return { state, subject, run, submitPin, isWaiting: () => refused.current !== null, cancel };
}
