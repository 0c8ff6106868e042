/*
 * Draws a row of a list that fades its parts together from one description. `ListRow` decides
 * whether the row is a button or a plain view, and `RowParts` lays out the same content for both.
 * What can be pressed also gets a chevron by default.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Appear } from '../motion/Appear';
import { PressableScale } from '../motion/PressableScale';
import { Text } from '../text/Text';
import { colors, font, space } from '../tokens';
import { tabularNums } from './cardStyles';

type ListRowProps = {
  title: string;
  subtitle?: string;
  /**
   * Drawn only when truthy: the number 0 leaves the place empty, while the text '0' is shown.
   */
  value?: string | number;
  leading?: ReactNode;
  trailing?: ReactNode;
  /**
   * Without it the row is a plain view, and the label and hint for screen readers are not used.
   */
  onPress?: () => void;
  /** Rows that can be pressed show one unless told otherwise. */
  chevron?: boolean;
  /** Where the texts read out one after the other would not say enough. */
  accessibilityLabel?: string;
  accessibilityHint?: string;
  /** Longer ones are cut. */
  subtitleLines?: number;
};

/**
 * The default of `chevron` reads `onPress`, which therefore has to come first in the pattern. What
 * is left in `content` goes to `RowParts` untouched.
 */
export function ListRow({
  onPress,
  chevron = Boolean(onPress),
  accessibilityLabel,
  accessibilityHint,
  ...content
}: ListRowProps) {
  // Made once, so that the pressable row and the plain one can't drift apart.
  const parts = <RowParts {...content} chevron={chevron} />;
  return (
    <Appear duration={180}>
      {onPress ? (
        <PressableScale
          role="button"
          accessibilityLabel={accessibilityLabel}
          accessibilityHint={accessibilityHint}
          onPress={onPress}
          style={styles.row}
        >
          {parts}
        </PressableScale>
      ) : (
        <View style={styles.row}>{parts}</View>
      )}
    </Appear>
  );
}

type RowPartsProps = Omit<ListRowProps, 'onPress' | 'accessibilityLabel' | 'accessibilityHint'>;

/**
 * Returns a fragment, not a view: its parts become direct children of the row and take their gap
 * and alignment from `styles.row`.
 */
function RowParts({
  title,
  subtitle,
  value,
  leading,
  trailing,
  chevron,
  subtitleLines = 2,
}: RowPartsProps) {
  return (
    <>
      {leading}
      <View style={styles.titles}>
        <Text numberOfLines={3} style={styles.strong}>
          {title}
        </Text>
        {subtitle ? (
          <Text variant="caption" tone="muted" numberOfLines={subtitleLines}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      {value ? (
        <Text numberOfLines={1} style={[styles.strong, tabularNums]}>
          {value}
        </Text>
      ) : null}
      {trailing}
      {chevron && <ChevronRight size={18} color={colors.textFaint} />}
    </>
  );
}

/**
 * `minWidth: 0` together with `flex: 1` lets the titles shrink below the width of their text, so a
 * long title wraps instead of pushing the value and the chevron out.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingVertical: 12,
  },
  titles: { flex: 1, minWidth: 0, gap: 2 },
  strong: { fontWeight: font.weight.medium },
});
