import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { Text, tabularNums, useAppColor } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { useKeptClear } from '@/ui/toast/keptClear';
import { font, radius, space, withAlpha } from '@/ui/tokens';

type ChargeAmountHeroProps = {
  caption: string;
  amount: number;
  /** What the amount includes. */
  note?: string;
  /** For a place above a sheet's content, in a box of its own. */
  boxed?: boolean;
};

export function ChargeAmountHero({ caption, amount, note, boxed = false }: ChargeAmountHeroProps) {
  const appColor = useAppColor();
  // The change of the last guest is still being counted out.
  const sum = useKeptClear(true, 'sum');
  const box = {
    borderColor: withAlpha(appColor, 0.3),
    backgroundColor: withAlpha(appColor, 0.12),
  };
  return (
    <View ref={sum} style={[styles.hero, boxed && [styles.box, box]]}>
      <Text variant="caption" tone="muted" numberOfLines={1}>
        {caption}
      </Text>
      <FittingText
        aria-live="polite"
        minimumFontScale={0.5}
        style={[styles.amount, boxed ? styles.boxedAmount : styles.largeAmount, tabularNums]}
      >
        {formatCLP(amount)}
      </FittingText>
      {/* Its line is always there: what stands below would move when a tip is chosen. */}
      <FittingText variant="caption" tone="muted">
        {note ?? '\u00a0'}
      </FittingText>
    </View>
  );
}

const styles = StyleSheet.create({
  hero: { alignItems: 'center' },
  box: {
    paddingVertical: space.md,
    paddingHorizontal: space.lg,
    borderRadius: radius.lg,
    borderWidth: 1,
  },
  amount: {
    alignSelf: 'stretch',
    textAlign: 'center',
    fontWeight: font.weight.black,
  },
  // Figures have no tails: without their room, a tablet that is 800 high shows all choices below.
  largeAmount: { fontSize: 44, lineHeight: 46 },
  boxedAmount: { fontSize: font.size.xxl },
});
