/*
 * Draws one order line as a single large button that shows which part holds it. The drawing owns
 * the assignment: the row reads its part index from there, derives colour, texts and accessibility
 * state from it, and sends taps back through assign.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import type { PosOrderItem } from '@/domain/orders/types';
import { Text, tabularNums } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';
import { dishesAndDetail, itemName, qtyLabel } from '../../lines/lineTexts';
import { partColor } from '../partLooks';
import type { SplitDrawing } from '../useSplitDrawing';
import { PartBadge } from './PartBadge';

/** Nothing on the row moves, so a slow second tap still hits it. */
const SECOND_TAP_MS = 700;

type SplitItemRowProps = { item: PosOrderItem; drawing: SplitDrawing };

/** A tap gives the line to the active part, or takes it back. */
export function SplitItemRow({ item, drawing }: SplitItemRowProps) {
  const { parts, activeLabel } = drawing;
  const index = drawing.partIndexOf(item.id);
  // Watches this line's index, so the pause after a move holds back only this row and the others
  // still take taps.
  const hasJustMoved = useChangedJustNow(index, SECOND_TAP_MS);
  // For an unassigned line the index is -1 and this lookup gives undefined, which leads to the
  // "sin asignar" texts.
  const part = parts[index];
  // False for a line held by another part too, so its hint offers to assign it to the active part.
  const isInActive = part?.isActive === true;
  // Stays undefined without a part, so the row skips the tint and the caption falls back to the
  // faint colour.
  const color = part && partColor(index);

  const title = `${qtyLabel(item)} ${itemName(item)}`;
  // False for a single unit, and filtered out of the detail below. A quantity of 3 gives "se
  // asignan las 3 juntas", since a line is never divided between parts here.
  const together = item.quantity > 1 && `se asignan las ${item.quantity} juntas`;
  const detail = [dishesAndDetail(item), together].filter(Boolean).join(' · ');
  const total = formatCLP(item.lineTotal);
  const place = part ? `en ${part.label}` : 'sin asignar';
  return (
    <Pressable
      role="button"
      aria-selected={isInActive}
      aria-pressed={isInActive}
      aria-label={[title, detail, total, place].filter(Boolean).join(', ')}
      accessibilityHint={
        isInActive ? `Tocá para sacarlo de ${activeLabel}` : `Tocá para asignarlo a ${activeLabel}`
      }
      onPress={() => {
        // The second of two quick taps would take back what the first one gave.
        if (!hasJustMoved) drawing.assign(item.id);
      }}
      style={({ pressed }) => [
        styles.row,
        color !== undefined && { backgroundColor: `${color}14`, borderLeftColor: color },
        pressed && styles.pressed,
      ]}
    >
      <PartBadge index={index} />
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        {detail ? (
          <Text variant="caption" tone="muted">
            {detail}
          </Text>
        ) : null}
        <Text variant="caption" style={{ color: color ?? colors.textFaint }}>
          {isInActive ? `En ${activeLabel} · tocá para sacarlo` : (part?.label ?? 'Sin asignar')}
        </Text>
      </View>
      <Text style={[styles.title, tabularNums]}>{total}</Text>
    </Pressable>
  );
}

/**
 * The left border is always 3 wide and merely transparent at first, so assigning a line does not
 * shift its contents sideways.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 56,
    paddingVertical: space.sm,
    paddingHorizontal: space.md,
    borderRadius: radius.md,
    borderLeftWidth: 3,
    borderLeftColor: 'transparent',
    backgroundColor: colors.surface,
  },
  texts: { flex: 1 },
  title: { fontWeight: font.weight.medium },
  pressed: { opacity: 0.8 },
});
