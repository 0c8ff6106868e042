/*
 * Draws a thin progress bar under one or two short texts. The caller supplies the finished texts
 * and says when it is done; just the width of the fill is worked out here. Screen readers get the
 * whole as a single progressbar that speaks the same texts.
 */
import { StyleSheet, View } from 'react-native';
import { Text, tabularNums, useAppColor } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type SplitProgressLineProps = {
  now: number;
  max: number;
  left: string;
  right?: string;
  /**
   * Sets the colours and isn't derived from now and max, so the caller has to keep them in step.
   */
  isDone: boolean;
};

export function SplitProgressLine({ now, max, left, right, isDone }: SplitProgressLineProps) {
  const appColor = useAppColor();
  // 3 of 8 is 37.5 and gives 38%. A max of 0 gives an empty bar, where the division would give
  // NaN.
  const percent = max > 0 ? Math.round((now / max) * 100) : 0;
  const fill = isDone ? colors.success : appColor;
  return (
    <View
      accessible
      role="progressbar"
      aria-live="polite"
      aria-label={right ? `${left}, ${right}` : left}
      aria-valuemin={0}
      aria-valuemax={max}
      aria-valuenow={now}
      aria-valuetext={right ? `${left}, ${right}` : left}
      style={styles.line}
    >
      <View style={styles.texts}>
        <Text variant="caption" tone={isDone ? 'success' : 'default'} style={styles.left}>
          {left}
        </Text>
        {right ? (
          <Text variant="caption" tone="muted" style={tabularNums}>
            {right}
          </Text>
        ) : null}
      </View>
      <View style={styles.track}>
        <View style={[styles.bar, { width: `${percent}%`, backgroundColor: fill }]} />
      </View>
    </View>
  );
}

/**
 * The track clips its fill, so a now above max can't draw past the end.
 */
const styles = StyleSheet.create({
  line: { gap: space.xs },
  texts: { flexDirection: 'row', justifyContent: 'space-between', gap: space.md },
  left: { flexShrink: 1, fontWeight: font.weight.bold },
  track: { height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: colors.border },
  bar: { height: 4, borderRadius: 2 },
});
