/*
 * Shows the full-screen page of apps, with a search field that turns the grid into a list of hits.
 * The query comes from the caller and goes back to it on each edit. While it is empty the grid is
 * shown, otherwise the hits found for it. A tap on a tile, a pick from the list and the submit key
 * all end in onVisit with a route.
 */
import X from 'lucide-react-native/icons/x';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { NavApp } from '@/core/navigation/navigationData';
import { searchDestinations } from '@/core/navigation/navSearch';
import { mobileRouteForHit } from '@/core/navigation/phoneRoutes';
import { modality } from '@/platform/modality';
import { SearchField, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { usePresenceProgress } from '@/ui/overlay/usePresenceProgress';
import { colors, space } from '@/ui/tokens';
import { AppsGrid } from './AppsGrid';
import { NavSearchResults } from './NavSearchResults';

/**
 * Caps the hits before their routes are looked up here, so a hit without a route still counts
 * among the 20.
 */
const RESULT_LIMIT = 20;
const FADE = { enter: 'apps', exitMs: 160 } as const;

type AppsPageProps = {
  apps: readonly NavApp[];
  /**
   * Held by the overlay, which empties it on closing. The page therefore opens again on the grid.
   */
  query: string;
  onQuery: (query: string) => void;
  /**
   * Null stands for a destination without a route: the overlay then closes and navigates nowhere.
   */
  onVisit: (route: string | null) => void;
  onClose: () => void;
};

export function AppsPage({ apps, query, onQuery, onVisit, onClose }: AppsPageProps) {
  const insets = useSafeAreaInsets();
  const progress = usePresenceProgress(FADE);
  // The opacity follows a shared value, so the fade runs without rendering the page again.
  const fading = useAnimatedStyle(() => ({ opacity: progress.value }));
  // An empty query skips the search, as the grid takes the place of the list.
  const hits = query ? searchDestinations(apps, query, RESULT_LIMIT, 'mobile') : [];
  // The submit key opens the first hit that has a route, which need not be the top one: routes of
  // null and '/orders' lead to '/orders'. If none has a route, the page stays open, and the field
  // keeps its focus because submitting doesn't blur it.
  const openFirst = () => {
    const route = hits.map((hit) => mobileRouteForHit(apps, hit)).find(Boolean);
    if (route) onVisit(route);
  };
  return (
    <Animated.View
      role="dialog"
      aria-modal
      aria-label="Aplicaciones"
      style={[styles.page, fading, { paddingTop: insets.top, paddingBottom: insets.bottom }]}
    >
      <View style={styles.content}>
        <View style={styles.header}>
          <View style={styles.titles}>
            <Text variant="heading">Aplicaciones</Text>
            <Text variant="caption" tone="muted">
              Accesos rápidos
            </Text>
          </View>
          <Pressable
            role="button"
            aria-label="Cerrar"
            hitSlop={10}
            onPress={onClose}
            style={({ pressed }) => [styles.close, pressed && styles.pressed]}
          >
            <X size={20} color={colors.text} />
          </Pressable>
        </View>
        <SearchField
          {...modality.initialFocus}
          value={query}
          onChangeText={onQuery}
          onSubmitEditing={openFirst}
          submitBehavior="submit"
          placeholder="Buscar una pantalla…"
          aria-label="Buscar una pantalla"
          clearLabel="Borrar la búsqueda"
          selectionColor={colors.accent}
          focusColor={colors.accent}
        />
        {query ? (
          <NavSearchResults
            apps={apps}
            hits={hits}
            query={query}
            onPick={(hit) => onVisit(mobileRouteForHit(apps, hit))}
          />
        ) : (
          <AppsGrid apps={apps} onVisit={onVisit} />
        )}
      </View>
    </Animated.View>
  );
}

/**
 * The page covers its whole parent, while its content stops at 720 and stands in the middle of a
 * wider screen.
 */
const styles = StyleSheet.create({
  page: { position: 'absolute', inset: 0, alignItems: 'center', backgroundColor: colors.bg },
  content: { flex: 1, width: '100%', maxWidth: 720, paddingHorizontal: space.lg },
  header: { flexDirection: 'row', alignItems: 'center', paddingVertical: space.lg },
  titles: { flex: 1, gap: 2 },
  close: {
    width: 42,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 21,
    borderWidth: 1,
    borderColor: colors.controlBorder,
    backgroundColor: colors.navElevated,
  },
  pressed: { opacity: 0.7 },
});
