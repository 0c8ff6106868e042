import { addToast } from '@/core/notices/addToast';
import { useMySessions, useRevokeOtherSessions, useRevokeSession } from './sessionQueries';
import { sortSessions } from './signInSessions';

export function useSessionsPage() {
  const query = useMySessions();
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
        onSuccess: () => tell('success', 'Sesión cerrada'),
        onError: () => tell('danger', 'No se pudo cerrar la sesión'),
      }),
    revokeOthers: () =>
      revokingOthers.mutate(undefined, {
        onSuccess: ({ revoked }) => tell('success', closedText(revoked)),
        onError: () => tell('danger', 'No se pudieron cerrar las otras sesiones'),
      }),
  };
}

/** The outcome of an attempt takes the place of the one before. */
const tell = (color: 'success' | 'danger', title: string) =>
  addToast({ color, title, dedupeKey: 'sessions' });

const closedText = (count: number) =>
  count === 1 ? 'Se cerró 1 sesión' : `Se cerraron ${count} sesiones`;
