/*
 * Turns the two report permissions into groups of links and draws them. The value of `below` isn't
 * looked at here, just passed on to LinkGroups.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { LinkGroups } from '@/shell/pages/LinkGroups';
import { reportLinkGroups } from './reportLinkGroups';

/** `below` tells of the figures above it. */
export function ReportsMenu({ below }: { below: unknown }) {
  const canDaily = useCan(PERMISSIONS.REPORTS_DAILY);
  const canDetailed = useCan(PERMISSIONS.REPORTS_FINANCIAL_DETAILED);
  const groups = reportLinkGroups({ canDaily, canDetailed });
  return <LinkGroups groups={groups} accessibilityHint="Abre el reporte" below={below} />;
}
