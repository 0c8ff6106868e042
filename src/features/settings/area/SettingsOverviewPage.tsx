/*
 * Builds the settings home from the filtered navigation: it finds the settings app, takes its
 * sections for mobile and turns each into a group of links. If no section is left, a message about
 * the role takes their place. Steps still to be done in setting up the branch go above the links,
 * when there is a current branch.
 */
import { useFilteredNavigationData } from '@/core/navigation/navFilter';
import type { NavSection } from '@/core/navigation/navigationData';
import { mobileRouteForItem } from '@/core/navigation/phoneRoutes';
import { settingsHubSections } from '@/core/navigation/settingsHub';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { UnfinishedSetup } from '@/domain/branches/setup/UnfinishedSetup';
import { useOpenRoute } from '@/shell/dock/useOpenRoute';
import { NAV_ICONS } from '@/shell/navIcons';
import { LinkGroups, type PageLinkGroup } from '@/shell/pages/LinkGroups';
import { PlainPage } from '@/shell/pages/PlainPage';
import { StateView } from '@/ui';
import { hasPhoneRoute } from './hasPhoneRoute';
import { sectionTone } from './sectionTone';

/** Every setting that this user may open, as the navigation lists them. */
export function SettingsOverviewPage() {
  // The id must match the one in the navigation data; if the app isn't found, undefined goes on to
  // settingsHubSections.
  const settingsApp = useFilteredNavigationData().find(({ id }) => id === 'configuracion');
  const sections = settingsHubSections(settingsApp, 'mobile', hasPhoneRoute);
  const branchId = useCurrentBranchId();
  const openRoute = useOpenRoute();
  return (
    <PlainPage title="Configuración" description="Sucursal, negocio, fiscal y cuenta">
      {branchId ? <UnfinishedSetup branchId={branchId} /> : null}
      {sections.length > 0 ? (
        <LinkGroups
          groups={sections.map(linksOf)}
          accessibilityHint="Abre la sección"
          open={openRoute}
        />
      ) : (
        <StateView empty emptyLabel="Tu rol no tiene secciones de configuración." />
      )}
    </PlainPage>
  );
}

/**
 * The section's title also picks the colour, so all links of a group share one.
 */
const linksOf = ({ label: title, items }: NavSection): PageLinkGroup<string> => ({
  title,
  links: items.map(({ label, hint, icon, to }) => ({
    label,
    hint,
    icon: NAV_ICONS[icon],
    tone: sectionTone(title),
    to: mobileRouteForItem(to) ?? '',
  })),
});
