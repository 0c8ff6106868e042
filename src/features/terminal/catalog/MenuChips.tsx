/*
 * Draws a row of chips that scrolls sideways, from which one is chosen, and marks the menu in
 * force now. The choice lives with the parent: a chip reports its id through `onSelect`, and
 * `selectedId` comes back to colour it. The mark makes its chip wider, which could push a
 * neighbour under a finger. Against that, chips keep room when the mark comes late, and
 * SettlingRows is told when the menu in force changes.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Text } from '@/ui';
import { FadingRow } from '@/ui/chips/FadingRow';
import { innerFocusRing } from '@/ui/chips/innerFocusRing';
import { useSidewaysScroll } from '@/ui/chips/useSidewaysScroll';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';
import type { MenuChipItem } from './useMenuFilter';

/**
 * The chips are 44 high, which leaves 4 points of the row over.
 */
export const MENU_CHIPS_HEIGHT = 48;
const ON_COLOR = '#000506';
/**
 * Shared by the visible mark and the hidden text that keeps room for it. The two must stay the
 * same, or the room won't fit the mark.
 */
const NOW = ' · ahora';

type MenuChipsProps = {
  chips: readonly MenuChipItem[];
  selectedId: string | null;
  /** The menu in force now, whether it is chosen or not. */
  activeMenuId: string | null;
  /** Which one that is isn't known yet. */
  isMarkLate: boolean;
  color: string;
  onSelect: (id: string | null) => void;
  edgeInset?: number;
};

/**
 * Only the first value of `isMarkLate` counts for `keepsRoom`, as useState ignores its argument on
 * later renders. Chips mounted before the mark was known therefore stay wide after it has come,
 * rather than shrinking under a finger. The chip with a null id can't be the one in force, so it
 * gets neither mark nor room, even while `activeMenuId` is null as well.
 */
export function MenuChips({
  chips,
  selectedId,
  activeMenuId,
  isMarkLate,
  color,
  onSelect,
  edgeInset = 8,
}: MenuChipsProps) {
  // People press them already when it comes: each keeps room for it, from then on.
  const [keepsRoom] = useState(isMarkLate);
  const scrollView = useSidewaysScroll();
  return (
    <FadingRow
      scrollViewRef={scrollView}
      bg={colors.bg}
      endSpace={edgeInset}
      style={{ ...styles.row, paddingLeft: edgeInset }}
    >
      {/* The mark of the one in force widens it, and moves those after it. */}
      <SettlingRows order={activeMenuId} style={styles.chips}>
        {chips.map(({ id, label }) => (
          <MenuChip
            key={id ?? 'all'}
            label={label}
            active={id === selectedId}
            isNow={id !== null && id === activeMenuId}
            keepsRoom={keepsRoom && id !== null}
            color={color}
            onPress={() => onSelect(id)}
          />
        ))}
      </SettlingRows>
    </FadingRow>
  );
}

type MenuChipProps = {
  label: string;
  active: boolean;
  isNow: boolean;
  keepsRoom: boolean;
  color: string;
  onPress: () => void;
};

/**
 * The hidden text at the end sets the least width: it holds label and mark in bold, at zero height
 * and zero opacity. For a label 'Cena' it measures 'Cena · ahora', so neither the mark nor the
 * bolder type of a chosen chip moves the neighbours. Screen readers skip it and hear `label`
 * alone, without the mark.
 */
function MenuChip({ label, active, isNow, keepsRoom, color, onPress }: MenuChipProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-selected={active}
      aria-pressed={active}
      onPress={onPress}
      style={({ pressed }) => [
        styles.chip,
        active && { backgroundColor: color, borderColor: color },
        pressed && styles.pressed,
      ]}
    >
      <Text
        variant="caption"
        tone="muted"
        numberOfLines={1}
        style={active ? styles.activeLabel : styles.label}
      >
        {label}
        {isNow ? (
          <Text variant="caption" style={[styles.now, { color: active ? ON_COLOR : color }]}>
            {NOW}
          </Text>
        ) : null}
      </Text>
      {keepsRoom ? (
        <Text aria-hidden variant="caption" numberOfLines={1} style={styles.room}>
          {label + NOW}
        </Text>
      ) : null}
    </Pressable>
  );
}

/**
 * `room` has to be as bold as `activeLabel` and `now`: in a lighter weight it would measure less
 * than a chosen chip with its mark needs.
 */
const styles = StyleSheet.create({
  row: { height: MENU_CHIPS_HEIGHT },
  chips: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  chip: {
    ...innerFocusRing,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.controlBorder,
    backgroundColor: colors.controlSurface,
  },
  label: { fontWeight: font.weight.medium },
  activeLabel: { fontWeight: font.weight.bold, color: ON_COLOR },
  room: { height: 0, opacity: 0, fontWeight: font.weight.bold },
  now: { fontWeight: font.weight.bold },
  pressed: { opacity: 0.8 },
});
