import { useQueryClient } from '@tanstack/react-query';
import { onboardingKeys } from '@/core/cache/queryKeys';

/** Has the server say anew how far the set-up of a branch has come. Resolves once it did, or could not. */
export function useRefreshBranchSetup(branchId: string) {
  const client = useQueryClient();
  return () => client.invalidateQueries({ queryKey: onboardingKeys.setupStatus(branchId) });
}
