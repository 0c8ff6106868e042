import { LOCALE } from '@/core/config/constants';
import { formatDateTime } from '@/core/dates/dates';
import { useCurrentBranchId, useCurrentUserStore } from '@/core/session/currentUserStore';
import { useBranch, useBranchSettings } from '@/domain/branches/branchQueries';
import { buildReportBrand } from './buildReportBrand';

/** Answers the letterhead of the branch for a document that is issued at that moment. */
export function useReportBrand() {
  const branchId = useCurrentBranchId();
  const timeZone = useCurrentUserStore((state) => state.timeZone);
  const { data: settings } = useBranchSettings(branchId);
  const { data: branch } = useBranch(branchId);
  return (now: Date) =>
    buildReportBrand(settings, branch, `Emitido el ${formatDateTime(now, LOCALE, timeZone)}`);
}
