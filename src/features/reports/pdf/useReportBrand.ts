import { useQueryClient } from '@tanstack/react-query';
import { LOCALE } from '@/core/config/constants';
import { formatDateTime } from '@/core/dates/dates';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { nameAmongBranches, useBranch, useBranchSettings } from '@/domain/branches/branchQueries';
import { useZoneHere } from '@/domain/branches/branchZone';
import { buildReportBrand } from './buildReportBrand';

/** Answers the letterhead of the branch for a document that is issued at that moment. */
export function useReportBrand() {
  const branchId = useCurrentBranchId();
  const timeZone = useZoneHere();
  const { data: settings } = useBranchSettings(branchId);
  const client = useQueryClient();
  const { data: branch } = useBranch(branchId);
  return (now: Date) =>
    buildReportBrand(
      settings,
      // Files must say whose figures they hold, also before the branch has been read.
      branch ?? { name: branchId ? nameAmongBranches(client, branchId) : undefined },
      `Emitido el ${formatDateTime(now, LOCALE, timeZone)}`,
    );
}
