import { type QueryClient, useMutation } from '@tanstack/react-query';
import { enums, number, string, type } from 'superstruct';
import { apiClient } from '@/core/api/apiClient';
import { cashMovementKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { maybe } from '@/core/device/storedShapes';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { addOnce } from '@/core/writes/addOnce';
import type { CashMovement, CashMovementType } from '@/domain/open-till/types';
import { cashMovementsPath, cashMovementsQuery } from './cashMovementQueries';
import { refreshFigures } from './tillQueries';

export type NewCashMovement = {
  type: CashMovementType;
  /** Whole pesos. */
  amount: number;
  reason?: string;
};

const sentMovement = type({
  type: enums(['CASH_IN', 'CASH_OUT']),
  amount: number(),
  reason: maybe(string()),
});

type Registration = {
  dto: NewCashMovement;
  headers?: Record<string, string>;
  /** The same for every attempt at one movement. Its reason has to tell it from all others. */
  attempt?: string;
  /** The tills that may have it since an earlier attempt, of which only the device's storage knows. */
  earlierTillIds?: readonly string[];
};

/** Books money into or out of a till, never twice because an answer was lost. */
export const useCreateCashMovement = (sessionId: string) =>
  useMutation({
    mutationFn: (registration: Registration, { client }) =>
      register(client, sessionId, registration),
    onError(error) {
      // A closed till takes its sheet along, and the sheet's own message with it.
      if (extractErrorCode(error) === 'POS_SESSION_NOT_OPEN') showErrorToast(error);
    },
    onSettled: (_movement, _error, _input, _before, { client }) => {
      void client.invalidateQueries({ queryKey: cashMovementKeys.list(sessionId) });
      refreshFigures(client, sessionId);
    },
  });

const register = (
  client: QueryClient,
  sessionId: string,
  { dto, headers, attempt, earlierTillIds }: Registration,
) =>
  addOnce<CashMovement, CashMovement, NewCashMovement>({
    target: `cash movement ${sessionId}`,
    attempt,
    doneText: `El movimiento anterior de ${formatCLP(dto.amount)}, que quedó sin respuesta, sí se registró. Si falta otro, registralo ahora.`,
    isUnique: earlierTillIds !== undefined,
    sent: dto,
    kept: sentMovement,
    list: () => movementsOf(client, sessionId),
    isLike,
    send: async (patience) =>
      (await findBooked(client, earlierTillIds ?? [], dto)) ??
      apiClient.post(cashMovementsPath(sessionId), { json: dto, headers, ...patience }).json(),
    // A request that the system repeats finds its approval used up.
    isEcho: () => headers !== undefined,
    tellOfDoubled: (_movements, _answer, sent) => tellOfDoubled(sent),
  });

/** For a movement whose reason tells it from all others. */
export async function findBooked(
  client: QueryClient,
  tillIds: readonly string[],
  dto: NewCashMovement,
): Promise<CashMovement | undefined> {
  for (const tillId of tillIds) {
    const movements = await movementsOf(client, tillId);
    const booked = movements.find((movement) => isLike(movement, dto));
    if (booked) return booked;
  }
}

const movementsOf = async (client: QueryClient, tillId: string) =>
  (await readNow(client, cashMovementsQuery(tillId))).items;

const tellOfDoubled = ({ amount }: NewCashMovement) =>
  addToast({
    title: 'El movimiento quedó registrado dos veces',
    description: `La conexión falló y se envió de nuevo. Para que la caja cuadre, registrá el movimiento contrario por ${formatCLP(amount)}.`,
    color: 'warning',
    timeout: 0,
  });

const isLike = ({ type, amount, reason }: CashMovement, dto: NewCashMovement) =>
  type === dto.type &&
  toDecimal(amount).equals(dto.amount) &&
  (reason ?? '') === (dto.reason ?? '');
