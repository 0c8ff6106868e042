import { StyleSheet, View } from 'react-native';
import { useFilteredNavigationData } from '@/core/navigation/navFilter';
import type { NavItem, NavSection } from '@/core/navigation/navigationData';
import { mobileRouteForItem } from '@/core/navigation/phoneRoutes';
import { settingsHubSections } from '@/core/navigation/settingsHub';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { UnfinishedSetup } from '@/domain/branches/setup/UnfinishedSetup';
import { useOpenRoute } from '@/shell/dock/useOpenRoute';
import { NAV_ICONS } from '@/shell/navIcons';
import { PlainPage } from '@/shell/pages/PlainPage';
import { IconRow, RowSeparator, StateView, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { hasPhoneRoute } from './hasPhoneRoute';
import { sectionTone } from './sectionTone';

/** Every setting that this user may open, as the navigation lists them. */
export function SettingsOverviewPage() {
  const settingsApp = useFilteredNavigationData().find(({ id }) => id === 'configuracion');
  const sections = settingsHubSections(settingsApp, 'mobile', hasPhoneRoute);
  const branchId = useCurrentBranchId();
  return (
    <PlainPage title="Configuración" description="Sucursal, negocio, fiscal y cuenta">
      {branchId ? <UnfinishedSetup branchId={branchId} /> : null}
      {sections.length > 0 ? (
        sections.map((section) => <Section key={section.label} section={section} />)
      ) : (
        <StateView empty emptyLabel="Tu rol no tiene secciones de configuración." />
      )}
    </PlainPage>
  );
}

const Section = ({ section: { label, items } }: { section: NavSection }) => (
  <View style={styles.section}>
    <Text role="heading" variant="label" tone="faint">
      {label}
    </Text>
    <View>
      {items.map((item, index) => (
        <View key={item.to}>
          {index > 0 ? <RowSeparator /> : null}
          <ItemRow item={item} tone={sectionTone(label)} />
        </View>
      ))}
    </View>
  </View>
);

function ItemRow({ item: { label, hint, icon, to }, tone }: { item: NavItem; tone: string }) {
  const openRoute = useOpenRoute();
  const route = mobileRouteForItem(to);
  return (
    <IconRow
      icon={NAV_ICONS[icon]}
      tone={tone}
      title={label}
      subtitle={hint}
      accessibilityHint="Abre la sección"
      onPress={() => route && openRoute(route)}
    />
  );
}

const styles = StyleSheet.create({ section: { gap: space.xs } });
