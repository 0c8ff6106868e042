/*
 * Lists the options of purely informative groups, one card for each group, with nothing to press
 * and no state. A price difference is turned into a decimal before it is compared with zero, so
 * the test does not hang on how the value is written. Zero shows the `INCLUDED` text, and other
 * amounts get their sign from `signedPrice`.
 */
import Info from 'lucide-react-native/icons/info';
import { StyleSheet, View } from 'react-native';
import { toDecimal } from '@/core/money/money';
import type { EffectiveModifierGroup } from '@/domain/catalog/modifier-selection/types';
import { Text, tabularNums } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { INCLUDED, signedPrice } from '../modifierGroupTexts';
import { ProductSection } from '../ProductSection';
import { RowsCard } from './RowsCard';

/** Groups that tell what comes with the product, without a choice. */
export const IncludedInfo = ({ groups }: { groups: readonly EffectiveModifierGroup[] }) => (
  <ProductSection title="Información incluida" icon={Info}>
    {groups.map(({ pmgId, name, options }) => (
      <RowsCard key={pmgId} title={name} badge={{ label: 'Informativo', color: colors.textMuted }}>
        {options.map((option) => (
          <View key={option.id} style={styles.row}>
            <Text style={styles.name}>{option.name}</Text>
            <Text variant="caption" tone="muted" style={tabularNums}>
              {toDecimal(option.priceDelta).isZero()
                ? INCLUDED
                : signedPrice(option.priceDelta, '−')}
            </Text>
          </View>
        ))}
      </RowsCard>
    ))}
  </ProductSection>
);

/**
 * The name takes all the free width, which keeps the prices lined up at the right edge.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: 6,
  },
  name: { flex: 1 },
});
