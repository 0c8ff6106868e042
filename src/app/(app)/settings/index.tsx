/*
 * Shows the settings overview; the guard sits in the layout above.
 */
import { SettingsOverviewPage } from '@/features/settings/area/SettingsOverviewPage';

export default function SettingsRoute() {
  return <SettingsOverviewPage />;
}
