import { useCan } from '@/core/permissions/grants';
import { buildTableActions } from './buildTableActions';
import type { TableActionSheetProps } from './TableActionSheetProps';

/** What the user may do with the table as it is. */
export function useTableActions({
  openCount,
  canManage,
  secondaries,
  mergeTargets,
}: TableActionSheetProps) {
  const canReserve = useCan('RESERVATION_CREATE');
  const canSeeQr = useCan('WEBSITE_VIEW');
  return buildTableActions({
    openCount,
    canManage,
    canReserve,
    canSeeQr,
    secondaryCount: secondaries.length,
    mergeTargetCount: mergeTargets.length,
  });
}
