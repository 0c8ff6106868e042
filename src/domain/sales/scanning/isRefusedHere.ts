import type { QueryClient } from '@tanstack/react-query';
import { addToast } from '@/core/notices/addToast';
import { isElsewhere } from '@/core/session/useIsElsewhere';
import { nameAmongBranches } from '@/domain/branches/branchQueries';

/**
 * A customer may show their code in the wrong branch: the kitchen that cooks for them and the till that takes
 * their money are in another one. Whoever scanned it reads where.
 */
export function isRefusedHere(
  client: QueryClient,
  /** "La orden #12" */
  what: string,
  branchId: string | null | undefined,
): boolean {
  if (!branchId || !isElsewhere(branchId)) return false;
  addToast({
    title: `${what} es de ${nameAmongBranches(client, branchId) ?? 'otra sucursal'}`,
    description: 'Para cobrar o entregar, cambiá a esa sucursal.',
    color: 'warning',
  });
  return true;
}
