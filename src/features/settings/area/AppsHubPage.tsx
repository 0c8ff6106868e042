/*
 * Lists the apps whose settings this user can reach on the phone, one card for each, and opens the
 * settings screen on a press. The entries come from the navigation already filtered for the user,
 * narrowed by hasPhoneRoute.
 */
import { useFilteredNavigationData } from '@/core/navigation/navFilter';
import { mobileRouteForItem } from '@/core/navigation/phoneRoutes';
import { appSettingsIndex } from '@/core/navigation/settingsHub';
import { useOpenRoute } from '@/shell/dock/useOpenRoute';
import { NAV_ICONS } from '@/shell/navIcons';
import { PlainPage } from '@/shell/pages/PlainPage';
import { NavCard, StateView } from '@/ui';
import { hasPhoneRoute } from './hasPhoneRoute';

/** Where each app is configured, which is often outside of it. */
export function AppsHubPage() {
  const openRoute = useOpenRoute();
  const entries = appSettingsIndex(useFilteredNavigationData(), 'mobile', hasPhoneRoute);
  return (
    <PlainPage title="Aplicaciones" description="Dónde se configura cada app">
      {entries.map(({ app, item }) => (
        <NavCard
          key={app.id}
          icon={NAV_ICONS[app.icon]}
          tone={app.color}
          title={app.label}
          description={item.hint ? `${item.label} · ${item.hint}` : item.label}
          onPress={() => {
            // The entry holds a navigation path, which has to be translated into a phone route
            // first. If there is none, the press does nothing.
            const route = mobileRouteForItem(item.to);
            if (route) openRoute(route);
          }}
        />
      ))}
      {entries.length === 0 ? (
        <StateView empty emptyLabel="Tu rol no configura ninguna app." />
      ) : null}
    </PlainPage>
  );
}
