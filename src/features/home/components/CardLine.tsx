/*
 * Lays out a label on the left and a value on the right, with an optional icon before the value.
 * The label is split in two so that a long name can be cut while its suffix stays readable.
 */
import { StyleSheet, View } from 'react-native';
import { Text, tabularNums } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors, font, space } from '@/ui/tokens';

type CardLineProps = {
  label: string;
  /** The end of the label, which stays when the rest is cut. */
  suffix?: string;
  value: string;
  /**
   * Colours both the icon and the value; the label keeps the default text colour.
   */
  tone?: string;
  /** Before the value. */
  icon?: Icon;
};

/** One line of a card's short list. */
export function CardLine({
  label,
  suffix,
  value,
  tone = colors.textMuted,
  icon: Glyph,
}: CardLineProps) {
  return (
    <View style={styles.line}>
      <View style={styles.label}>
        <Text numberOfLines={1} style={styles.cut}>
          {label}
        </Text>
        {suffix ? (
          <Text numberOfLines={1} style={styles.whole}>
            {suffix}
          </Text>
        ) : null}
      </View>
      {Glyph ? <Glyph size={14} color={tone} /> : null}
      <Text variant="caption" style={[styles.value, tabularNums, { color: tone }]}>
        {value}
      </Text>
    </View>
  );
}

/**
 * Shrinking decides what gets cut: the label's main part gives way, the suffix doesn't. The label
 * box takes the free width, which pushes icon and value to the right edge.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.xs, paddingVertical: 4 },
  label: { flex: 1, flexDirection: 'row', paddingRight: space.sm },
  cut: { flexShrink: 1 },
  whole: { flexShrink: 0 },
  value: { fontWeight: font.weight.medium },
});
