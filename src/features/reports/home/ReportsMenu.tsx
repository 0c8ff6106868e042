import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { LinkGroups } from '@/shell/pages/LinkGroups';
import { reportLinkGroups } from './reportLinkGroups';

export function ReportsMenu() {
  const canDaily = useCan(PERMISSIONS.REPORTS_DAILY);
  const canDetailed = useCan(PERMISSIONS.REPORTS_FINANCIAL_DETAILED);
  const groups = reportLinkGroups({ canDaily, canDetailed });
  return <LinkGroups groups={groups} accessibilityHint="Abre el reporte" />;
}
