/*
 * Decides whether the question of unserved categories applies here at all, and reduces the answer
 * to names. It takes the permission to see kitchen screens, no tickets on paper, and screens
 * switched on in the branch.
 */
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import { useUnserved } from '@/domain/kitchen/routing/useUnserved';
import { useHasTicketsOnPaper } from './printHealth';

/** The categories whose dishes no cook gets to read, where cooks have nothing but screens. */
export function useUnservedNames(): string[] {
  const branchId = useCurrentBranchId() ?? '';
  const mayReadScreens = useCan('KDS_VIEW');
  const { data: settings } = useBranchSettings(branchId);
  const hasPaper = useHasTicketsOnPaper();
  const isAsked = mayReadScreens && !hasPaper && isSwitchedOn(settings, 'kdsEnabled');
  // Hooks must run on every render, so the condition sits in the argument and not around the call.
  const { unserved } = useUnserved(isAsked ? branchId : '', { staysOpen: true });
  return unserved.map(({ name }) => name);
}
