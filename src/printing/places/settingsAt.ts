import { withinLimit } from '@/core/api/timeLimit';
import { queryClient } from '@/core/cache/queryClient';
import { knownBranchSettings, loadBranchSettings } from '@/domain/branches/branchQueries';
import type { BranchSettings } from '@/domain/branches/types';
import { isOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';

/** Papers don't wait longer to learn what the branch wants of them, and where it prints. */
export const PATIENCE_MS = 3000;

/** What a branch has set, as far as anybody can say. `freshMs`: for who can't do with what was read earlier. */
export async function settingsAt(
  branchId: string | null,
  freshMs?: number,
): Promise<BranchSettings | undefined> {
  const known = knownBranchSettings(queryClient, branchId);
  if (!branchId || (known && !isOnline())) return known;
  const read = () => loadBranchSettings(queryClient, branchId, freshMs);
  // Without them, papers come out in the wrong place: a stumble gets another try.
  const reading = known ? read() : read().catch(read);
  return withinLimit(reading, { milliseconds: PATIENCE_MS }).catch(() => known);
}
