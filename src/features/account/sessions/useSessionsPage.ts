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
        onSuccess: () => showToast({ tone: 'success', title: 'Sesión cerrada' }),
        onError: () => showToast({ tone: 'error', title: 'No se pudo cerrar la sesión' }),
      }),
    revokeOthers: () =>
      revokingOthers.mutate(undefined, {
        onSuccess: ({ revoked }) => showToast({ tone: 'success', title: closedText(revoked) }),
        onError: () =>
          showToast({ tone: 'error', title: 'No se pudieron cerrar las otras sesiones' }),
      }),
  };
}

const closedText = (count: number) =>
  count === 1 ? 'Se cerró 1 sesión' : `Se cerraron ${count} sesiones`;
