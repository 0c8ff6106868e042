/*
 * Draws figures side by side in one bordered strip, in slots of equal width, with a line before
 * each slot but the first. Each item goes whole to a `Cell`, which builds the same content either
 * way and wraps it in a button where `onPress` is given, in a plain summary otherwise. Which cell
 * is selected is the caller's to keep; nothing here holds state.
 */
import { StyleSheet, View } from 'react-native';
import { tabularNums } from '../card/cardStyles';
import type { Icon } from '../icon';
import { PressableScale } from '../motion/PressableScale';
import { FittingText } from '../text/FittingText';
import { colors, font, radius, space, withAlpha } from '../tokens';

export type StatStripItem = {
  /** Names the cell: unique within its strip. */
  label: string;
  value: string;
  icon?: Icon;
  /**
   * Colours the icon and the value, and tints the cell while it is selected. Without it, the icon
   * is muted, the value keeps its text colour and the tint is the accent.
   */
  tone?: string;
  onPress?: () => void;
  /**
   * Has no effect without `onPress`, since only the button reads it.
   */
  selected?: boolean;
};

export function StatStrip({ items }: { items: readonly StatStripItem[] }) {
  return (
    <View style={styles.strip}>
      {items.map((item, index) => (
        <View key={item.label} style={[styles.slot, index > 0 && styles.divided]}>
          <Cell {...item} />
        </View>
      ))}
    </View>
  );
}

function Cell({ label, value, icon: Glyph, tone, onPress, selected = false }: StatStripItem) {
  // One name for the whole cell: label "Ventas" with value "12" gives "Ventas: 12".
  const name = `${label}: ${value}`;
  const content = (
    <>
      <View style={styles.heading}>
        {Glyph && <Glyph size={12} color={tone ?? colors.textMuted} />}
        <FittingText variant="caption" tone="muted" style={styles.label}>
          {label}
        </FittingText>
      </View>
      <FittingText
        minimumFontScale={0.5}
        style={[styles.value, tabularNums, tone !== undefined && { color: tone }]}
      >
        {value}
      </FittingText>
    </>
  );
  if (!onPress) {
    return (
      <View accessible accessibilityRole="summary" aria-label={name} style={styles.cell}>
        {content}
      </View>
    );
  }
  return (
    <PressableScale
      role="button"
      aria-label={name}
      aria-selected={selected}
      aria-pressed={selected}
      onPress={onPress}
      style={[styles.cell, selected && { backgroundColor: withAlpha(tone ?? colors.accent, 0.16) }]}
    >
      {content}
    </PressableScale>
  );
}

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
    overflow: 'hidden',
  },
  slot: { flex: 1, padding: 3 },
  divided: { borderLeftWidth: 1, borderLeftColor: colors.border },
  cell: {
    flexGrow: 1,
    minHeight: 44,
    justifyContent: 'center',
    gap: 2,
    paddingHorizontal: 9,
    paddingVertical: 5,
    borderRadius: 12,
  },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  label: { flex: 1, fontSize: font.size.xs, lineHeight: 16 },
  // Amounts that shrink leave the labels of all cells on one line.
  value: { fontWeight: font.weight.bold, lineHeight: 20 },
});
