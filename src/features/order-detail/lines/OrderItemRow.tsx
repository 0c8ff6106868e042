/*
 * Draws one line of an order: a badge with the quantity, the names with the amount beside them,
 * then whatever applies of units given back, parts of a combo, options and notes. It keeps no
 * state, as all of it derives from the item and two optional props. LineAmount works out the price
 * column on its own.
 */
import Tag from 'lucide-react-native/icons/tag';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { partsText } from '@/domain/orders/comboParts';
import { wishesText } from '@/domain/orders/dishWishes';
import { LongNote } from '@/domain/orders/LongNote';
import { withoutOfflineMark } from '@/domain/orders/offlineMark';
import type { PosOrderItem } from '@/domain/orders/types';
import { Text, tabularNums } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';
import { isOnlyVariant, qtyLabel } from './lineTexts';
import { OrderItemOptionRow } from './OrderItemOptionRow';

/**
 * The caller decides whether a discount may be offered: without onDiscount there is no button.
 * returned counts units and is held against item.quantity, so 1 of 2 reads "Devueltos: 1 de 2" and
 * 2 of 2 reads "Devuelto".
 */
type OrderItemRowProps = {
  item: PosOrderItem;
  /** Units that the guests gave back. */
  returned?: number;
  /** Offers to take something off the line. */
  onDiscount?: () => void;
};

/** One line of an order, with its options and notes. */
export function OrderItemRow({ item, returned = 0, onDiscount }: OrderItemRowProps) {
  // components may be absent, hence the check before its length is read; options is mapped without
  // one and has to be a list, if an empty one.
  const { productNameSnapshot, variantNameSnapshot, components, options } = item;
  // The mark is stripped before the note is tested, so the box below is drawn only if some text is
  // left.
  const note = withoutOfflineMark(wishesText(item));
  return (
    <View style={styles.row}>
      <View style={styles.badge}>
        <Text variant="caption" style={[styles.strong, tabularNums]}>
          {qtyLabel(item)}
        </Text>
      </View>
      <View style={styles.content}>
        <View style={styles.line}>
          <View style={styles.names}>
            <Text style={styles.strong}>{productNameSnapshot}</Text>
            {variantNameSnapshot && !isOnlyVariant(variantNameSnapshot) ? (
              <Text variant="caption" tone="muted">
                {variantNameSnapshot}
              </Text>
            ) : null}
          </View>
          <LineAmount item={item} />
        </View>
        {returned > 0 ? (
          <Text variant="caption" style={styles.warning}>
            {returned < item.quantity ? `Devueltos: ${returned} de ${item.quantity}` : 'Devuelto'}
          </Text>
        ) : null}
        {components && components.length > 0 ? (
          <Text variant="caption" tone="muted" style={styles.parts}>
            {partsText(components)}
          </Text>
        ) : null}
        {options.map((option) => (
          <OrderItemOptionRow key={option.id} option={option} />
        ))}
        {note ? (
          <View style={styles.notes}>
            <LongNote note={note} variant="caption" style={styles.warning} />
          </View>
        ) : null}
        {onDiscount ? (
          <Pressable
            role="button"
            aria-label={`Aplicar descuento a ${productNameSnapshot}`}
            onPress={onDiscount}
            style={({ pressed }) => [styles.discount, pressed && styles.pressed]}
          >
            <Tag size={14} color={colors.textMuted} />
            <Text variant="caption" tone="muted" style={styles.medium}>
              Descuento
            </Text>
          </Pressable>
        ) : null}
      </View>
    </View>
  );
}

/**
 * Shows both figures as the order has them: the discount stands under the total, and nothing is
 * subtracted here.
 */
function LineAmount({ item: { lineTotal, discountTotal } }: Pick<OrderItemRowProps, 'item'>) {
  // The total comes as text, so it is compared as a number: "3200.00" shows the tag, while "0.00",
  // which would be truthy as text, and a missing value show none.
  const hasDiscount = Number(discountTotal ?? 0) > 0;
  return (
    <View style={styles.amounts}>
      <Text tone={hasDiscount ? 'muted' : 'default'} style={[styles.medium, tabularNums]}>
        {formatCLP(lineTotal)}
      </Text>
      {hasDiscount ? (
        <View style={styles.taken}>
          <Tag size={12} color={colors.warning} />
          <Text variant="caption" style={[styles.warning, tabularNums]}>
            {`− ${formatCLP(discountTotal)}`}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

/**
 * The badge has a minimum width, so that names line up beside short quantities, and grows for a
 * weight. The background of the notes appends two hex digits for the opacity to the warning
 * colour, which works only while that token is a six-digit hex value.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md, paddingVertical: space.md },
  badge: {
    alignSelf: 'flex-start',
    minWidth: 36,
    paddingHorizontal: space.sm,
    paddingVertical: 3,
    alignItems: 'center',
    borderRadius: radius.sm,
    backgroundColor: colors.surfaceAlt,
  },
  content: { flex: 1, gap: space.xs },
  line: { flexDirection: 'row', gap: space.md },
  names: { flex: 1 },
  strong: { fontWeight: font.weight.bold },
  medium: { fontWeight: font.weight.medium },
  amounts: { alignItems: 'flex-end' },
  parts: { paddingLeft: space.sm },
  taken: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  warning: { color: colors.warning },
  notes: {
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.sm,
    backgroundColor: `${colors.warning}14`,
  },
  discount: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-end',
    gap: space.xs,
    minHeight: 44,
  },
  pressed: { opacity: 0.6 },
});
