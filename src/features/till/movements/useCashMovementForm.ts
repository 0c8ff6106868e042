import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { actionErrorText, approvalPinErrorText } from '@/core/errors/approvalErrors';
import { EarlierWriteError } from '@/core/errors/NotSentError';
import { formatCLP } from '@/core/money/money';
import { useAttempt } from '@/core/writes/useAttempt';
import type { CashMovement, CashMovementType } from '@/domain/open-till/types';
import { useApprovalFlow } from '@/domain/sales/approvals/useApprovalFlow';
import { usePinStep } from '@/domain/sales/approvals/usePinStep';
import { useCashMovements } from '@/domain/till/cashMovementQueries';
import { type NewCashMovement, useCreateCashMovement } from '@/domain/till/useCreateCashMovement';
import { mayTakeOut } from './mayTakeOut';

const NOT_REGISTERED = 'No se pudo registrar el movimiento. Revisá la conexión y reintentá.';

type Reactions = { onRegistered: (movement: CashMovement) => void; onPinCancelled?: () => void };

/** One movement of a till, from its fields to the PIN that it may need. */
export function useCashMovementForm(
  sessionId: string,
  { onRegistered, onPinCancelled }: Reactions,
) {
  const [amount, setAmount] = useState('');
  const [reason, setReason] = useState('');
  const [error, setError] = useState<string | null>(null);
  // Registering needs to know them, and needn't wait when they are here already.
  const { data: list } = useCashMovements(sessionId);
  const { mutateAsync: create } = useCreateCashMovement(sessionId);
  const attemptAt = useAttempt();
  const client = useQueryClient();
  /** What may be sent, until people know what became of it: it may have left the drawer already. */
  const meant = useRef<string>(undefined);
  const flow = useApprovalFlow({
    action: 'POS_CASH_OUT',
    async mayRun(dto) {
      const attempt = attemptAt(dto);
      if (dto.type === 'CASH_IN' || meant.current === attempt) return true;
      const isMeant = await mayTakeOut(client, sessionId, dto.amount);
      if (isMeant) meant.current = attempt;
      return isMeant;
    },
    async mutationFn(dto: NewCashMovement, headers?: Record<string, string>) {
      const movement = await create({ dto, headers, attempt: attemptAt(dto) });
      meant.current = undefined;
      onRegistered(movement);
      return movement;
    },
    // What somebody says it is for has to be what the till will say.
    describe: ({ amount, reason }) =>
      [`Egreso de ${formatCLP(amount)}`, reason].filter(Boolean).join(': '),
    buildContext: () => ({ scope: 'cash-out' }),
  });
  function showFailure(failure: unknown) {
    setError(explainWith((cause) => actionErrorText(cause, NOT_REGISTERED), failure));
    // Nobody books another one by only pressing again.
    if (failure instanceof EarlierWriteError) {
      meant.current = undefined;
      setAmount('');
    }
  }
  const pinStep = usePinStep(flow, {
    explain: (failure) => explainWith(approvalPinErrorText, failure),
    showUnheard: showFailure,
    onCancel: onPinCancelled,
  });

  async function submit(type: CashMovementType) {
    setError(null);
    const trimmed = reason.trim();
    try {
      await flow.run({ type, amount: Number(amount), ...(trimmed && { reason: trimmed }) });
    } catch (failure) {
      showFailure(failure);
    }
  }

  return {
    amount,
    setAmount,
    reason,
    setReason,
    error,
    setError,
    movements: list?.items ?? [],
    isPending: flow.state === 'pending',
    pinStep,
    submit,
  };
}

const explainWith = (explain: (failure: unknown) => string, failure: unknown) =>
  failure instanceof EarlierWriteError ? failure.message : explain(failure);
