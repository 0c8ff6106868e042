import { mutationOptions, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { sessionKeys } from '@/core/cache/queryKeys';
import { errorToast } from '@/core/errors/errorToast';
import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { doneDespiteError } from '@/core/writes/doneDespiteError';
import { CLOSING_TILL, isActiveBranch, rememberActiveTill } from '@/domain/till/activeTill';
import { useSessionStore } from '@/domain/till/sessionStore';
import { fetchClosedSession } from '@/domain/till/tillQueries';
import type { PosSession } from '@/domain/till/types';

type Closing = { sessionId: string; dto: { countedCash: number; closingNotes?: string } };

/** A success takes the place of the failure before it. */
const NOTICE = 'close-till';

const closeMutation = mutationOptions({
  mutationKey: CLOSING_TILL,
  mutationFn: ({ sessionId, dto }: Closing) =>
    doneDespiteError(
      apiClient
        .post(`pos-sessions/${encodeURIComponent(sessionId)}/close`, { json: dto })
        .json<PosSession>(),
      async () => {
        const till = await fetchClosedSession(sessionId);
        // A colleague may have closed it with another count.
        const isOurs = till && toDecimal(till.countedCash || 0).equals(dto.countedCash);
        return isOurs ? till : null;
      },
    ),
  // By the time the answer comes, the live link may have emptied the store.
  onMutate: ({ sessionId }: Closing) => ({
    isOwn: useSessionStore.getState().activeSession?.id === sessionId,
  }),
  async onSuccess(closed, _closing, { isOwn }, { client }) {
    if (isOwn) {
      if (isActiveBranch(closed.locationId)) {
        useSessionStore.getState().setLastClosedSession(closed);
      }
      await rememberActiveTill(client, closed.locationId, null);
    }
    void client.invalidateQueries({ queryKey: sessionKeys.all });
    const description = closedText(closed);
    addToast({ title: 'Caja cerrada', description, color: 'success', dedupeKey: NOTICE });
  },
  onError: (error) => addToast({ ...errorToast(error), dedupeKey: NOTICE }),
});

export const useCloseSession = () => useMutation(closeMutation);

function closedText({ id, difference }: PosSession): string {
  const hasDifference = difference != null && difference !== '';
  return `Sesión #${id.slice(0, 8)}${hasDifference ? ` · diferencia ${formatCLP(difference)}` : ''}`;
}
