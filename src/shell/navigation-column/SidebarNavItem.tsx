/*
 * Draws one entry of the sidebar and opens its screen when pressed. The route decides whether the
 * entry can be used; `active` decides its colours, its weight and the animated mark behind it. A
 * press closes the drawer through the shell store first and navigates a frame later.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { memo, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { type CSSTransitionProperties, useReducedMotion } from 'react-native-reanimated';
import type { NavItem } from '@/core/navigation/navigationData';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import { NAV_ICONS } from '../navIcons';
import { useNavigateToSection } from '../section-navigation/useNavigateToSection';
import { shellStore } from '../shellStore';

type SidebarNavItemProps = {
  ref?: Ref<View>;
  item: NavItem;
  active: boolean;
  /** Null while the screen does not exist on this device. */
  route: string | null;
  /**
   * Has to be six-digit hex, since alpha digits are appended to it: `24` is 36/255, about 14
   * percent, `12` about 7 and `2E` about 18.
   */
  color?: string;
  dot: boolean;
};

/**
 * With `memo`, a row whose props are unchanged skips the render when the sidebar renders again,
 * for instance at each typed letter.
 */
export const SidebarNavItem = memo(function SidebarNavItem({
  ref,
  item,
  active,
  route,
  color = colors.accent,
  dot,
}: SidebarNavItemProps) {
  const navigateToSection = useNavigateToSection();
  const Icon = NAV_ICONS[item.icon];
  const open = () => {
    if (!route) return;
    // Read through `getState`, so the row does not render again when the drawer's state changes.
    shellStore.getState().setDrawerOpen(false);
    // The drawer starts to close before the new screen takes the processor.
    requestAnimationFrame(() => navigateToSection(route));
  };
  // Without a route the row is faded and disabled, and "pronto" takes the place of the chevron.
  return (
    <Pressable
      ref={ref}
      role="button"
      aria-selected={active}
      disabled={!route}
      onPress={open}
      style={({ pressed }) => [styles.row, !route && styles.disabled, pressed && styles.pressed]}
    >
      <ActiveMark active={active} color={color} />
      <View style={[styles.icon, active && { backgroundColor: `${color}24` }]}>
        <Icon size={20} color={active ? color : colors.textMuted} />
      </View>
      <Text
        tone={active ? 'default' : 'muted'}
        numberOfLines={2}
        style={[styles.label, active && styles.activeLabel]}
      >
        {item.label}
      </Text>
      {route ? <ChevronRight size={16} color={active ? color : colors.textFaint} /> : null}
      {dot ? <View style={styles.dot} /> : null}
      {route ? null : (
        <Text variant="caption" tone="faint">
          pronto
        </Text>
      )}
    </Pressable>
  );
});

/**
 * Both parts stay mounted while inactive, at opacity 0, so that the mark can fade out as well as
 * in. It comes first in the row and so lies beneath the icon and the label.
 */
function ActiveMark({ active, color }: { active: boolean; color: string }) {
  // With reduced motion the duration is 0 and the mark switches at once.
  const blend: CSSTransitionProperties = {
    transitionProperty: ['opacity', 'transform'],
    transitionDuration: useReducedMotion() ? 0 : 180,
  };
  const opacity = active ? 1 : 0;
  // The bar is 20 points high, so it grows from 10 to 20 as the entry becomes active.
  const transform = [{ scaleY: active ? 1 : 0.5 }];
  return (
    <>
      <Animated.View
        style={[
          styles.highlight,
          { backgroundColor: `${color}12`, borderColor: `${color}2E`, opacity },
          blend,
        ]}
      />
      <Animated.View style={[styles.bar, { backgroundColor: color, opacity, transform }, blend]} />
    </>
  );
}

/**
 * `top: '50%'` puts the bar's upper edge at the middle of the row, and the margin of -10, half its
 * height, centres it.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: 10,
  },
  disabled: { opacity: 0.4 },
  pressed: { backgroundColor: colors.navHighlight },
  icon: { width: 34, height: 34, borderRadius: 17, alignItems: 'center', justifyContent: 'center' },
  label: { flex: 1, fontSize: font.size.sm },
  activeLabel: { fontWeight: font.weight.medium },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.danger },
  highlight: {
    position: 'absolute',
    inset: 0,
    borderRadius: 14,
    borderWidth: 1,
    pointerEvents: 'none',
  },
  bar: {
    position: 'absolute',
    left: 0,
    top: '50%',
    width: 3,
    height: 20,
    marginTop: -10,
    borderRadius: 2,
    pointerEvents: 'none',
  },
});
