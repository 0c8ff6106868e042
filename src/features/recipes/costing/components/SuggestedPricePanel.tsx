/*
 * Suggests the sale price that would leave a chosen margin over the recipe's cost and compares it
 * with today's price. The chosen target is the only state; everything else is worked out again on
 * each render from it and the two amounts. Missing costs come before any result, and no panel is
 * shown when no price can be worked out.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import {
  marginPctAtPrice,
  suggestedPriceForMargin,
  TARGET_MARGINS,
} from '@/domain/stock/recipes/margins';
import { ChipGroup, Text, tabularNums } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';

type SuggestedPricePanelProps = {
  totalCost: number;
  salePrice: number;
  /** The ingredients whose cost nobody knows. No price is suggested as if they were free. */
  withoutCost: readonly string[];
};

/**
 * The chips work with text, so each percentage becomes a string here and goes back through Number
 * when the price is worked out.
 */
const TARGETS = TARGET_MARGINS.map((percent) => ({
  value: String(percent),
  label: `${percent}%`,
}));

/** The price that leaves a chosen margin over the cost, and how far today's price is from it. */
export function SuggestedPricePanel({
  totalCost,
  salePrice,
  withoutCost,
}: SuggestedPricePanelProps) {
  // Kept as text like the values in TARGETS; it has to equal one of them for a chip to show as
  // chosen.
  const [target, setTarget] = useState('65');
  const suggested = suggestedPriceForMargin(totalCost, Number(target));
  // Checked before the price is used, because a total that leaves out some ingredients would give
  // a price that is too low.
  if (withoutCost.length > 0) return <UnknownPrice withoutCost={withoutCost} />;
  if (suggested === null) return null;
  // Written as a negation so that a price that isn't a number also counts as below. An equal price
  // does not.
  const isBelow = !(salePrice >= suggested);
  return (
    <View style={styles.panel}>
      <Text role="heading" style={styles.strong}>
        Precio sugerido
      </Text>
      <ChipGroup
        label="Margen objetivo"
        scroll
        value={target}
        options={TARGETS}
        onChange={setTarget}
      />
      <View style={styles.price}>
        <Text style={[styles.amount, tabularNums]}>{formatCLP(suggested)}</Text>
        <Text variant="caption" tone="muted">
          {`para ${target}% de margen`}
        </Text>
      </View>
      <Text variant="caption" tone="muted" style={isBelow && styles.below}>
        {priceAdvice(salePrice, totalCost, suggested)}
      </Text>
    </View>
  );
}

const UnknownPrice = ({ withoutCost }: Pick<SuggestedPricePanelProps, 'withoutCost'>) => (
  <View style={styles.panel}>
    <Text role="heading" style={styles.strong}>
      Precio sugerido
    </Text>
    <Text variant="caption" tone="muted" style={styles.below}>
      {`Falta el costo de ${withoutCost.join(', ')}. Cargalo en Inventario para saber qué precio conviene.`}
    </Text>
  </View>
);

/**
 * Puts today's price into words. With a price of 8000 and a suggestion of 10000 it says that 2000
 * are still to be added.
 */
function priceAdvice(salePrice: number, totalCost: number, suggested: number) {
  // Catches zero, negative amounts and NaN in one test, before a margin is worked out from them.
  if (!(salePrice > 0)) return 'Este producto todavía no tiene precio cargado.';
  // When no margin can be given for this price, the text says 0%.
  const margin = Math.round(marginPctAtPrice(salePrice, totalCost) ?? 0);
  const today = `Hoy cobrás ${formatCLP(salePrice)} → margen real ${margin}%.`;
  // A price equal to the suggestion takes the second text, in line with isBelow, so words and
  // colour agree.
  return salePrice < suggested
    ? `${today} Te falta subir ${formatCLP(suggested - salePrice)}.`
    : `${today} Ya superás el objetivo.`;
}

const styles = StyleSheet.create({
  panel: {
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.field,
  },
  strong: { fontWeight: font.weight.bold },
  price: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', gap: space.sm },
  amount: {
    fontSize: font.size.xl,
    lineHeight: 34,
    fontWeight: font.weight.bold,
    color: colors.success,
  },
  below: { color: colors.warning },
});
