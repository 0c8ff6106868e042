import { useEffect } from 'react';
import { activeBranchScreens } from '@/domain/kitchen/screens/activeBranchScreens';
import { useKdsScreens } from '@/domain/kitchen/screens/kdsScreenQueries';
import { useLastError } from '../../useLastError';

const RETRY_MS = 5000;

/** The stations of this branch. Nobody touches a screen on the wall, so it goes on asking until it knows. */
export function useOfferedScreens(branchId: string) {
  const list = useKdsScreens(branchId);
  const { refetch } = list;
  const error = useLastError(branchId, list);
  const hasFailed = !list.data && error !== null;
  useEffect(() => {
    if (!hasFailed) return;
    const timer = setInterval(() => void refetch({ cancelRefetch: false }), RETRY_MS);
    return () => clearInterval(timer);
  }, [hasFailed, refetch]);
  return {
    screens: activeBranchScreens(list.data ?? [], branchId),
    totalScreens: list.data?.length ?? 0,
    isLoading: list.isLoading && !error,
    error,
    hasFailed,
    refetch,
  };
}
