/*
 * Shows a floating list of items over a dimmed backdrop, and asks to be closed on a press of the
 * backdrop, on a back action or on a choice. GlassMenu hands the visibility to Layer and the rest
 * to MenuPanel, which places the panel, limits its height and lets a longer list scroll. One
 * progress value drives both the fade and the rise. The open state belongs to the caller, who
 * changes it in onClose.
 */
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { cardShadow, Text, tabularNums } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { Layer } from '@/ui/overlay/Layer';
import { usePresenceProgress } from '@/ui/overlay/usePresenceProgress';
import { useKeptClear } from '@/ui/toast/keptClear';
import { useReportedSearch } from '@/ui/toast/searching';
import { colors, font, space } from '@/ui/tokens';
import type { NavIcon } from '../navIcons';

export type GlassMenuItem = {
  readonly key: string;
  readonly icon: NavIcon;
  readonly label: string;
  readonly iconColor?: string;
  readonly active: boolean;
  /**
   * Undefined and 0 both draw no badge; other counts are shown in full.
   */
  readonly badge?: number;
  readonly onPress: () => void;
};

type MenuPanelProps = {
  readonly onClose: () => void;
  readonly items: readonly GlassMenuItem[];
  /** The panel's distance from the window's lower edge. */
  readonly bottom: number;
  readonly align?: 'left' | 'right';
  /** Its distance from the edge that it is aligned to. */
  readonly inset?: number;
};

/** A floating list above the button that opened it. */
export function GlassMenu({ open, ...panel }: MenuPanelProps & { readonly open: boolean }) {
  return (
    <Layer visible={open} onBack={panel.onClose}>
      <MenuPanel {...panel} />
    </Layer>
  );
}

/**
 * Kept outside the component, so usePresenceProgress gets the same object on each render.
 */
const MOTION = { enter: 'menu', exitMs: 110 } as const;

function MenuPanel({ onClose, items, bottom, align = 'right', inset = space.lg }: MenuPanelProps) {
  const { height } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const progress = usePresenceProgress(MOTION);
  // On a small phone no place is left beside it.
  useReportedSearch(true);
  const rows = useKeptClear();
  // The fade lies on the outer view, so backdrop and panel appear together, while the rise moves
  // the panel alone. At progress 0 the panel is invisible and 10 lower, at 0.5 it is half visible
  // and 5 lower, at 1 it is in place.
  const fade = useAnimatedStyle(() => ({ opacity: progress.value }));
  const rise = useAnimatedStyle(() => ({
    transform: [{ translateY: 10 * (1 - progress.value) }],
  }));
  // The computed key sets either left or right, so inset counts from the aligned edge. The panel
  // grows upwards from bottom, and the cap keeps it space.lg short of the top inset: a window of
  // 800 with bottom 106 and top 40 leaves 654 less space.lg.
  const place = { bottom, [align]: inset, maxHeight: height - bottom - top - space.lg };
  return (
    <Animated.View style={[StyleSheet.absoluteFill, fade]}>
      <Pressable
        role="button"
        aria-label="Cerrar menú"
        style={[StyleSheet.absoluteFill, styles.backdrop]}
        onPress={onClose}
      />
      <Animated.View ref={rows} style={[styles.panel, place, rise]}>
        <ScrollView
          keyboardShouldPersistTaps="handled"
          showsVerticalScrollIndicator={false}
          contentContainerStyle={styles.rows}
        >
          {items.map((item) => (
            <MenuRow key={item.key} item={item} onClose={onClose} />
          ))}
        </ScrollView>
      </Animated.View>
    </Animated.View>
  );
}

function MenuRow({ item, onClose }: { item: GlassMenuItem; onClose: () => void }) {
  const { icon: Icon, label, active, badge } = item;
  // An item's own iconColor replaces this for the icon alone; the label keeps it.
  const ink = active ? colors.text : colors.textMuted;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-selected={active}
      onPress={() => {
        // Closing goes first: were it last, an action that opens something through the same state
        // as the menu would have it closed again at once.
        onClose();
        item.onPress();
      }}
      style={({ pressed }) => [styles.row, active && styles.activeRow, pressed && styles.pressed]}
    >
      <Icon size={22} color={item.iconColor ?? ink} />
      <Text numberOfLines={2} style={[styles.label, active && styles.activeLabel, { color: ink }]}>
        {label}
      </Text>
      {badge ? (
        <View style={styles.badge}>
          <Text maxFontSizeMultiplier={1.2} style={styles.badgeText}>
            {badge}
          </Text>
        </View>
      ) : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  backdrop: { backgroundColor: 'rgba(0,0,0,0.25)' },
  panel: {
    ...cardShadow,
    position: 'absolute',
    minWidth: 228,
    maxWidth: 320,
    borderRadius: 22,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.dockSurface,
    overflow: 'hidden',
  },
  rows: { padding: 6, gap: 2 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 44,
    paddingHorizontal: space.md,
    borderRadius: 16,
  },
  activeRow: { backgroundColor: colors.surfaceAlt },
  pressed: { backgroundColor: colors.fieldFocus },
  label: { flex: 1, fontSize: 15 },
  activeLabel: { fontWeight: font.weight.medium },
  badge: {
    alignItems: 'center',
    justifyContent: 'center',
    height: 20,
    minWidth: 20,
    paddingHorizontal: 5,
    borderRadius: 10,
    backgroundColor: colors.accent,
  },
  badgeText: {
    ...tabularNums,
    fontSize: 11,
    fontWeight: font.weight.bold,
    color: colors.onAccent,
  },
});
