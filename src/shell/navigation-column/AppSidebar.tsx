/*
 * Shows one app's sections in a scrolling list under a search field, and marks the entry that
 * belongs to the open path. The path gives the active route, which goes both to the sections for
 * highlighting and to `useActiveInSight`, whose refs and list props tie the scroll view to the
 * active entry. The typed text filters the sections before they are drawn. Search text and folded
 * sections are local state.
 */
import { usePathname } from 'expo-router';
import { useDeferredValue, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { resolveActiveNavSection } from '@/core/navigation/activeSection';
import type { NavApp } from '@/core/navigation/navigationData';
import { mobileRouteForItem } from '@/core/navigation/phoneRoutes';
import { SearchField, Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { useSubappDots } from '../signals/signalDots';
import { AmbientBackground } from '../surfaces/AmbientBackground';
import { AmbientHeader } from '../surfaces/AmbientHeader';
import { useActiveInSight } from '../useActiveInSight';
import { SidebarSection } from './SidebarSection';
import { SidebarTitle } from './SidebarTitle';
import { sidebarSections } from './sidebarSections';

type AppSidebarProps = { app: NavApp; onClose?: () => void };

/** The screens of one app. */
export function AppSidebar({ app, onClose }: AppSidebarProps) {
  // Deferred, so that the highlight may lag behind a navigation rather than hold up the new
  // screen's render.
  const path = useDeferredValue(usePathname());
  const dots = useSubappDots();
  // The app's id is kept beside the text so that a render can notice a switch of app. Setting the
  // state during that render makes React start it over before the old filter reaches the children.
  const [search, setSearch] = useState({ appId: app.id, text: '' });
  // Keyed by section label; a label that is absent counts as open. A query overrides this without
  // erasing it: sections are open while filtering and fold again once the field is cleared.
  const [collapsed, setCollapsed] = useState<Readonly<Record<string, boolean>>>({});
  // What was typed is meant for one app.
  if (search.appId !== app.id) setSearch({ appId: app.id, text: '' });
  const activeRoute = resolveActiveNavSection(app.sections, path, ({ to }) =>
    mobileRouteForItem(to),
  )?.activeRoute;
  const { content, active, list } = useActiveInSight(activeRoute);
  // Only the filter and the message use the trimmed text; the field keeps the spaces as typed.
  // Spaces alone count as no query.
  const query = search.text.trim();
  const sections = sidebarSections(app.sections, query.toLowerCase());
  const searchLabel = `Buscar en ${app.label}`;
  // The `55` appended to the app's colour is an alpha of 85/255, about a third, so `app.color` has
  // to be a six-digit hex value.
  return (
    <View role="navigation" aria-label={app.label} style={styles.sidebar}>
      <AmbientBackground color={app.color} quiet />
      <AmbientHeader color={app.color} quiet>
        <SidebarTitle app={app} onClose={onClose} />
        <View style={styles.search}>
          <SearchField
            value={search.text}
            onChangeText={(text) => setSearch({ appId: app.id, text })}
            placeholder={searchLabel}
            aria-label={searchLabel}
            selectionColor={app.color}
            focusColor={`${app.color}55`}
            inputStyle={styles.searchInput}
          />
        </View>
      </AmbientHeader>
      <ScrollView
        {...list}
        // Another app's list begins at its top.
        key={app.id}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.list}
      >
        <View ref={content} style={styles.sections}>
          {sections.map((section) => (
            <SidebarSection
              key={section.label}
              section={section}
              color={app.color}
              activeRoute={activeRoute}
              activeRef={active}
              dots={dots}
              isCollapsed={!query && collapsed[section.label] === true}
              onToggle={() =>
                setCollapsed((all) => ({ ...all, [section.label]: !all[section.label] }))
              }
            />
          ))}
          {sections.length === 0 ? (
            <Text variant="caption" tone="muted" style={styles.nothing}>
              {`No hay funciones que coincidan con “${query}”.`}
            </Text>
          ) : null}
        </View>
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  sidebar: {
    flex: 1,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.06)',
    backgroundColor: colors.navSurface,
    overflow: 'hidden',
  },
  search: { padding: space.md },
  searchInput: { minHeight: 44, fontSize: 15, backgroundColor: colors.navField },
  list: { flex: 1 },
  sections: { paddingHorizontal: space.sm, paddingBottom: space.sm },
  nothing: { padding: space.lg, textAlign: 'center' },
});
