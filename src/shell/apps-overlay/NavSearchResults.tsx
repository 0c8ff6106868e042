/*
 * Lists the hits of a search as rows, or tells that there are none. Routes are looked up while the
 * rows are drawn, and a hit without one remains visible but can't be pressed. The list does not
 * navigate: a press returns the hit itself through onPick, and the caller works out its route
 * again.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { NavApp } from '@/core/navigation/navigationData';
import type { DestinationHit } from '@/core/navigation/navSearch';
import { mobileRouteForHit } from '@/core/navigation/phoneRoutes';
import { Text } from '@/ui';
import { useKeyboardHeight } from '@/ui/keyboard/useKeyboardHeight';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import { NAV_ICONS } from '../navIcons';

type NavSearchResultsProps = {
  /**
   * Needed beside the hits because a hit's route is looked up among these apps.
   */
  apps: readonly NavApp[];
  hits: readonly DestinationHit[];
  query: string;
  onPick: (hit: DestinationHit) => void;
};

export function NavSearchResults({ apps, hits, query, onPick }: NavSearchResultsProps) {
  // Read before the early return, since hooks must run in the same order on each render. The
  // height is added to the list's bottom padding, so that the last row can be scrolled clear of
  // the keyboard.
  const keyboardHeight = useKeyboardHeight();
  if (hits.length === 0) return <NothingFound query={query} />;
  // The key joins the app, the target and the isApp flag, because an app and one of its screens
  // may share a target. Two rows with the same key would confuse React.
  return (
    <ScrollView
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={[styles.list, { paddingBottom: space.md + keyboardHeight }]}
    >
      {hits.map((hit) => (
        <ResultRow
          key={`${hit.appId} ${hit.to} ${hit.isApp}`}
          hit={hit}
          isAvailable={mobileRouteForHit(apps, hit) !== null}
          onPress={() => onPick(hit)}
        />
      ))}
    </ScrollView>
  );
}

/**
 * Repeats the query as typed, so that a slip of the finger is easy to spot.
 */
function NothingFound({ query }: { query: string }) {
  return (
    <View style={styles.nothing}>
      <Text tone="muted" style={styles.centred}>{`Nada para “${query}”.`}</Text>
      <Text variant="caption" tone="faint" style={styles.centred}>
        Probá con el nombre de la pantalla: mesas, arqueo, propinas…
      </Text>
    </View>
  );
}

type ResultRowProps = { hit: DestinationHit; isAvailable: boolean; onPress: () => void };

/**
 * The ground of the icon is the app's colour with 2A appended as its alpha, 42 of 255 or about 16
 * percent. This works with a colour written as # and six hex digits; a named or shortened one
 * would break it.
 */
function ResultRow({ hit, isAvailable, onPress }: ResultRowProps) {
  const Icon = NAV_ICONS[hit.icon];
  // An app label of 'Ventas' with the section 'Caja' gives 'Ventas › Caja'; without a section it
  // is just 'Ventas'. The same text completes the spoken label, so equal screen names in different
  // apps can be told apart.
  const context = hit.sectionLabel ? `${hit.appLabel} › ${hit.sectionLabel}` : hit.appLabel;
  return (
    <Pressable
      role="button"
      aria-label={`${hit.label}, en ${context}`}
      disabled={!isAvailable}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        !isAvailable && styles.disabled,
        pressed && styles.pressed,
      ]}
    >
      <View style={[styles.icon, { backgroundColor: `${hit.appColor}2A` }]}>
        <Icon size={18} color={hit.appColor} />
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.label}>
          {hit.label}
        </Text>
        <Text variant="caption" tone="muted" numberOfLines={1}>
          {isAvailable ? context : `${context} · pronto`}
        </Text>
      </View>
      {isAvailable ? <ChevronRight size={18} color={colors.textFaint} /> : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  list: { paddingTop: space.md },
  nothing: { alignItems: 'center', gap: space.sm, paddingTop: space.xxl * 2 },
  centred: { textAlign: 'center' },
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.sm,
    paddingVertical: space.sm,
    borderRadius: 14,
  },
  disabled: { opacity: 0.4 },
  pressed: { backgroundColor: colors.field },
  icon: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center', borderRadius: 12 },
  texts: { flex: 1, gap: 1 },
  label: { fontWeight: font.weight.medium },
});
