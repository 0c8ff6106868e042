/*
 * Gathers what the sessions page shows and does: the sorted list, the count of other sign-ins, a
 * shared busy flag and the two closing actions. The mutations refresh the list themselves; here
 * their outcome becomes a toast.
 */
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useMySessions, useRevokeOtherSessions, useRevokeSession } from './sessionQueries';
import { sortSessions } from './signInSessions';

export function useSessionsPage() {
  const query = useMySessions();
  // An empty list while nothing has loaded, so the count is 0 then; query tells the page whether
  // it is still loading.
  const sessions = query.data ?? [];
  const revoking = useRevokeSession();
  const revokingOthers = useRevokeOtherSessions();
  return {
    query,
    sessions: sortSessions(sessions),
    otherCount: sessions.filter(({ isCurrent }) => !isCurrent).length,
    isBusy: revoking.isPending || revokingOthers.isPending,
    revoke: (id: string) =>
      revoking.mutate(id, {
        // Callbacks given to mutate run after those of the mutation itself, and not at all once
        // the page has unmounted.
        onSuccess: () => tellDone('Sesión cerrada'),
        onError: (error) => tellFailure(error, 'No se pudo cerrar la sesión'),
      }),
    revokeOthers: () =>
      revokingOthers.mutate(undefined, {
        onSuccess: ({ revoked }) => tellDone(closedText(revoked)),
        onError: (error) => tellFailure(error, 'No se pudieron cerrar las otras sesiones'),
      }),
  };
}

/** The outcome of an attempt takes the place of the one before. */
const DEDUPE_KEY = 'sessions';

const tellDone = (title: string) => addToast({ title, color: 'success', dedupeKey: DEDUPE_KEY });

const tellFailure = (error: unknown, title: string) =>
  addToast({ ...errorToast(error, title), dedupeKey: DEDUPE_KEY });

const closedText = (count: number) =>
  count === 1 ? 'Se cerró 1 sesión' : `Se cerraron ${count} sesiones`;
