/*
 * Shows the audit log, or redirects when the guard for the permission to view it returns an
 * address.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { AuditLogPage } from '@/features/settings/audit/AuditLogPage';

export default function AuditRoute() {
  const redirect = useRequirePermission(PERMISSIONS.SETTINGS_AUDIT_VIEW);
  return redirect ? <Redirect href={redirect} /> : <AuditLogPage />;
}
