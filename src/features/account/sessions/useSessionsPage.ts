import { showToast } from '@/ui';
import { useMySessions, useRevokeOtherSessions, useRevokeSession } from './sessionQueries';
import { sortSessions } from './signInSessions';

export function useSessionsPage() {
  const { data = [], isLoading, isError, refetch } = useMySessions();
  const revoking = useRevokeSession();
  const revokingOthers = useRevokeOtherSessions();
  return {
    sessions: sortSessions(data),
    otherCount: data.filter(({ isCurrent }) => !isCurrent).length,
    isLoading,
    isError,
    isBusy: revoking.isPending || revokingOthers.isPending,
    refetch: () => void refetch(),
    revoke: (id: string) =>
      revoking.mutate(id, {
        onSuccess: () => tell('success', 'Sesión cerrada'),
        onError: () => tell('error', 'No se pudo cerrar la sesión'),
      }),
    revokeOthers: () =>
      revokingOthers.mutate(undefined, {
        onSuccess: ({ revoked }) => tell('success', closedText(revoked)),
        onError: () => tell('error', 'No se pudieron cerrar las otras sesiones'),
      }),
  };
}

/** The outcome of an attempt takes the place of the one before. */
const tell = (tone: 'success' | 'error', title: string) =>
  showToast({ tone, title, dedupeKey: 'sessions' });

const closedText = (count: number) =>
  count === 1 ? 'Se cerró 1 sesión' : `Se cerraron ${count} sesiones`;
