import { type QueryClient, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { cashMovementKeys, sessionKeys } from '@/core/cache/queryKeys';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { isUnanswered } from '@/core/errors/httpStatus';
import { formatCLP, toDecimal } from '@/core/money/money';
import { cashMovementsPath, cashMovementsQuery } from './cashMovementQueries';
import type { CashMovement, CashMovementType } from './types';

export type NewCashMovement = {
  type: CashMovementType;
  /** Whole pesos. */
  amount: number;
  reason?: string;
};

type Registration = { dto: NewCashMovement; headers?: Record<string, string> };

/** Something was sent before, got no answer, and turns out to be registered. */
export class EarlierMovementError extends Error {
  constructor({ amount }: CashMovement) {
    super(
      `El movimiento anterior de ${formatCLP(amount)}, que quedó sin respuesta, sí se registró. Si falta otro, registralo ahora.`,
    );
  }
}

type Attempt = { dto: NewCashMovement; before: readonly CashMovement[] };

/**
 * By till, what was sent and may or may not have arrived. People close a sheet that failed and open it
 * again, so this outlives it.
 */
const unanswered = new Map<string, Attempt>();

/** Books money into or out of a till, never twice because an answer was lost. */
export const useCreateCashMovement = (sessionId: string) =>
  useMutation({
    mutationFn: (registration: Registration, { client }) =>
      register(client, sessionId, registration),
    onError(error) {
      // The sheet goes with its till, and what it says with it.
      if (extractErrorCode(error) === 'POS_SESSION_NOT_OPEN') showErrorToast(error);
    },
    onSettled: (_movement, _error, _input, _before, { client }) => {
      void client.invalidateQueries({ queryKey: cashMovementKeys.list(sessionId) });
      void client.invalidateQueries({ queryKey: sessionKeys.expectedCash(sessionId) });
    },
  });

async function register(client: QueryClient, sessionId: string, { dto, headers }: Registration) {
  const earlier = await findUnanswered(client, sessionId);
  unanswered.delete(sessionId);
  if (earlier) throw new EarlierMovementError(earlier);

  const before = await readMovements(client, sessionId);
  try {
    return await apiClient
      .post(cashMovementsPath(sessionId), { json: dto, headers })
      .json<CashMovement>();
  } catch (error) {
    // Browsers repeat a request whose line broke, and the second one finds its approval used up.
    const mayBeDone = isUnanswered(error) || headers !== undefined;
    if (!mayBeDone || !before) throw error;
    unanswered.set(sessionId, { dto, before });
    const arrived = await findUnanswered(client, sessionId).catch(() => null);
    if (!arrived) throw error;
    unanswered.delete(sessionId);
    return arrived;
  }
}

async function findUnanswered(client: QueryClient, sessionId: string) {
  const attempt = unanswered.get(sessionId);
  if (!attempt) return undefined;
  const movements = await readMovements(client, sessionId, { staleTime: 0 });
  return movements?.find((movement) => isFrom(attempt, movement));
}

function isFrom({ dto, before }: Attempt, { id, type, amount, reason }: CashMovement): boolean {
  const isSame =
    type === dto.type &&
    toDecimal(amount).equals(dto.amount) &&
    (reason ?? '') === (dto.reason ?? '');
  return isSame && !before.some((known) => known.id === id);
}

/** Null where the server shows no movements, so that nothing can be looked up. */
async function readMovements(client: QueryClient, sessionId: string, freshness = {}) {
  try {
    const query = { ...cashMovementsQuery(sessionId), retry: false, ...freshness };
    return (await client.fetchQuery(query)).items;
  } catch (error) {
    if (isUnanswered(error)) throw error;
    return null;
  }
}
