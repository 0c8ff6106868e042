/*
 * Draws one part of a divided order as a card: badge, label, status and total on top, then its
 * lines, then the action its step allows. The step comes from charges.stepOf, which weighs the
 * part against the order's payments and the other parts. It decides both on the warning look and
 * on whether an action is drawn. The card holds no state of its own, so each change reaches it
 * through its props.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { PosOrderItem } from '@/domain/orders/types';
import type { OrderSplit } from '@/domain/sales/order-splits/types';
import { Text, tabularNums } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';
import { dishesAndDetail, itemName, qtyLabel } from '../../lines/lineTexts';
import { splitStatus } from '../partLooks';
import type { SplitCharges } from '../useSplitCharges';
import { PartBadge } from './PartBadge';
import { SplitPaidAction } from './SplitPaidAction';

type SplitPaidCardProps = {
  split: OrderSplit;
  index: number;
  /**
   * All of these are listed as they come; the card doesn't check that they belong to the split.
   */
  items: PosOrderItem[];
  charges: SplitCharges;
  /**
   * When false it hides the plain 'charge' step alone. A part in another step, such as one whose
   * payment waits to be confirmed, is still handed to SplitPaidAction.
   */
  mayCharge: boolean;
};

/** One person's part, from its lines to its payment. */
export function SplitPaidCard({ split, index, items, charges, mayCharge }: SplitPaidCardProps) {
  const { label: statusLabel, color, icon: StatusIcon } = splitStatus(split.status);
  // Asked again on each render: a payment or a mark on another part can change this one's step
  // while its own split stays the same.
  const step = charges.stepOf(split);
  return (
    <View
      role="group"
      aria-label={split.label}
      style={[styles.card, step === 'confirm-charged' && styles.warned]}
    >
      <View style={styles.head}>
        <PartBadge index={index} isSquare />
        <View style={styles.names}>
          <Text style={styles.strong}>{split.label}</Text>
          <View style={styles.status}>
            <StatusIcon size={14} color={color} />
            <Text variant="caption" style={{ color }}>
              {statusLabel}
            </Text>
          </View>
        </View>
        <Text style={[styles.total, tabularNums]}>{formatCLP(split.total)}</Text>
      </View>
      <View>
        {items.map((item) => (
          <Text key={item.id} variant="caption" tone="faint">
            {[`${qtyLabel(item)} ${itemName(item)}`, dishesAndDetail(item)]
              .filter(Boolean)
              .join(' · ')}
          </Text>
        ))}
      </View>
      {step === 'charge' && !mayCharge ? null : (
        <SplitPaidAction split={split} step={step} charges={charges} />
      )}
    </View>
  );
}

/**
 * In the card's style list warned comes after card, so its border and background win. Its
 * background adds two hex digits of alpha to the colour (0D is 13 of 255, about 5%), which needs
 * colors.warning to be a six-digit hex colour.
 */
const styles = StyleSheet.create({
  card: {
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  warned: { borderColor: colors.warning, backgroundColor: `${colors.warning}0D` },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  names: { flex: 1 },
  status: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  strong: { fontWeight: font.weight.bold },
  total: { fontSize: font.size.lg, fontWeight: font.weight.bold },
});
