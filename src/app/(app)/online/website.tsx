/*
 * Shows the website configuration behind WEBSITE_EDIT, separate from the ONLINE_STORE_MANAGE key
 * of the store page; a returned address causes a redirect.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { WebsiteConfigPage } from '@/features/online-store/website/WebsiteConfigPage';

export default function OnlineWebsiteRoute() {
  const redirect = useRequirePermission(PERMISSIONS.WEBSITE_EDIT);
  return redirect ? <Redirect href={redirect} /> : <WebsiteConfigPage />;
}
