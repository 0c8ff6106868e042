/*
 * Draws one loyalty movement: an icon in a tinted disc, what it was, by how much, its date and the
 * balance after it. The sign of the points picks icon and colour, while the wording comes ready
 * from movementTexts. The row is one element for screen readers, which read its texts together.
 */
import ArrowDownLeft from 'lucide-react-native/icons/arrow-down-left';
import ArrowUpRight from 'lucide-react-native/icons/arrow-up-right';
import Minus from 'lucide-react-native/icons/minus';
import { StyleSheet, View } from 'react-native';
import { formatDate } from '@/core/dates/dates';
import type { LoyaltyTransaction } from '@/domain/guests/loyalty/types';
import { Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { movementTexts } from '../movementTexts';

/**
 * The colours must be hex with six digits: the disc appends 1F to them as opacity, about 12%.
 */
const LOOKS = {
  credit: { icon: ArrowDownLeft, color: colors.success },
  debit: { icon: ArrowUpRight, color: colors.danger },
  nothing: { icon: Minus, color: colors.textFaint },
} as const;

/**
 * By the sign and not the type, since an adjustment can go either way: 1500 is a credit, −250 a
 * debit, 0 neither.
 */
function lookOf(points: number) {
  if (points === 0) return LOOKS.nothing;
  return points > 0 ? LOOKS.credit : LOOKS.debit;
}

export function LoyaltyTxRow({ movement }: { movement: LoyaltyTransaction }) {
  const { label, amount, balance } = movementTexts(movement);
  // Renamed with a capital, as JSX takes lowercase names for built-in elements.
  const { icon: Glyph, color } = lookOf(movement.points);
  return (
    <View accessible style={styles.row}>
      <View aria-hidden style={[styles.disc, { backgroundColor: `${color}1F` }]}>
        <Glyph size={16} strokeWidth={2.4} color={color} />
      </View>
      <View style={styles.texts}>
        <View style={styles.heading}>
          <Text numberOfLines={1} style={[styles.strong, styles.label]}>
            {label}
          </Text>
          <Text style={[styles.strong, tabularNums, { color }]}>{amount}</Text>
        </View>
        <Text variant="caption" tone="muted" numberOfLines={1}>
          {`${formatDate(movement.createdAt)} · saldo ${balance}`}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 10 },
  disc: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 18,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  label: { flex: 1 },
  strong: { fontWeight: font.weight.bold },
});
