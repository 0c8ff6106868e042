import { mutationOptions, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { sessionKeys } from '@/core/cache/queryKeys';
import { extractErrorMessage } from '@/core/errors/errorMessage';
import { isUnanswered } from '@/core/errors/httpStatus';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { rememberActiveTill } from '@/domain/till/activeTill';
import { useSessionStore } from '@/domain/till/sessionStore';
import { fetchClosedSession } from '@/domain/till/tillQueries';
import type { PosSession } from '@/domain/till/types';

type Closing = { sessionId: string; dto: { countedCash: number; closingNotes?: string } };

const closeMutation = mutationOptions({
  mutationFn: closeSession,
  // By the time the answer comes, the live link may have emptied the store.
  onMutate: ({ sessionId }: Closing) => ({
    isOwn: useSessionStore.getState().activeSession?.id === sessionId,
  }),
  async onSuccess(closed, _closing, { isOwn }, { client }) {
    if (isOwn) {
      useSessionStore.getState().setLastClosedSession(closed);
      await rememberActiveTill(client, closed.locationId, null);
    }
    void client.invalidateQueries({ queryKey: sessionKeys.all });
    addToast({ title: 'Caja cerrada', description: closedText(closed), color: 'success' });
  },
  onError: (error) => addToast({ ...extractErrorMessage(error), color: 'danger' }),
});

export const useCloseSession = () => useMutation(closeMutation);

async function closeSession({ sessionId, dto }: Closing): Promise<PosSession> {
  try {
    return await apiClient
      .post(`pos-sessions/${encodeURIComponent(sessionId)}/close`, { json: dto })
      .json<PosSession>();
  } catch (error) {
    const closed = isUnanswered(error) && (await fetchClosedSession(sessionId).catch(() => null));
    if (closed) return closed;
    throw error;
  }
}

function closedText({ id, difference }: PosSession): string {
  const hasDifference = difference != null && difference !== '';
  return `Sesión #${id.slice(0, 8)}${hasDifference ? ` · diferencia ${formatCLP(difference)}` : ''}`;
}
