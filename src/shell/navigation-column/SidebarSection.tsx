/*
 * Draws one section of the menu as a card: a header that folds it and, while it is unfolded, its
 * items with a line between them. It holds no state of its own: the caller passes `isCollapsed`
 * and hears of presses through `onToggle`. The path of each item is turned into a phone route, and
 * comparing that with `activeRoute` decides which row is marked.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { Fragment, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import type { NavSection } from '@/core/navigation/navigationData';
import { mobileRouteForItem } from '@/core/navigation/phoneRoutes';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import { PremiumSurface } from '../surfaces/PremiumSurface';
import { SidebarNavItem } from './SidebarNavItem';

type SidebarSectionProps = {
  section: NavSection;
  color: string;
  /** The route of the open screen's item. */
  activeRoute?: string;
  /**
   * Attached to the active row alone. A folded section, or one without an active row, attaches it
   * to nothing.
   */
  activeRef: Ref<View>;
  /** By item path: those with something that has not been seen. */
  dots: Readonly<Record<string, true>>;
  /**
   * While true, the rows are not rendered at all, so any state inside them is lost on folding. The
   * chevron then points right instead of down.
   */
  isCollapsed: boolean;
  onToggle: () => void;
};

export function SidebarSection({
  section,
  color,
  activeRoute,
  activeRef,
  dots,
  isCollapsed,
  onToggle,
}: SidebarSectionProps) {
  return (
    <PremiumSurface style={styles.card}>
      <Pressable
        role="button"
        aria-expanded={!isCollapsed}
        onPress={onToggle}
        style={({ pressed }) => [styles.header, pressed && styles.pressed]}
      >
        <View style={isCollapsed && styles.turned}>
          <ChevronDown size={14} color={colors.textMuted} />
        </View>
        <View style={[styles.dot, { backgroundColor: color }]} />
        <Text tone="muted" numberOfLines={1} style={styles.label}>
          {section.label}
        </Text>
      </Pressable>
      {isCollapsed ? null : (
        <View style={styles.rows}>
          {section.items.map((item, index) => {
            const route = mobileRouteForItem(item.to);
            // An item without a phone route is never active. Items that share a route would all
            // match and compete for the one ref, which is why a section should list such a route
            // once.
            const isActive = route !== null && route === activeRoute;
            // The item's path is both the React key and the key into `dots`. There, being present
            // is what counts, not the value.
            return (
              <Fragment key={item.to}>
                {index > 0 ? <View style={styles.separator} /> : null}
                <SidebarNavItem
                  ref={isActive ? activeRef : undefined}
                  item={item}
                  active={isActive}
                  route={route}
                  color={color}
                  dot={item.to in dots}
                />
              </Fragment>
            );
          })}
        </View>
      )}
    </PremiumSurface>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: 12 },
  header: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
  },
  pressed: { opacity: 0.7 },
  turned: { transform: [{ rotate: '-90deg' }] },
  dot: { width: 6, height: 6, borderRadius: 3, opacity: 0.9 },
  label: {
    flexShrink: 1,
    fontSize: 11,
    fontWeight: font.weight.bold,
    letterSpacing: 0.8,
    textTransform: 'uppercase',
  },
  rows: { paddingHorizontal: 4, paddingBottom: 4 },
  separator: {
    height: 1,
    marginLeft: 52,
    marginRight: 8,
    backgroundColor: colors.border,
    opacity: 0.45,
  },
});
