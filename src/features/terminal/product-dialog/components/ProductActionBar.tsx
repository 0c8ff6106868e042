/*
 * Joins the quantity stepper with the button that adds the product, and tells why adding is
 * blocked. `canAdd` steers it all: when true the button shows the formatted total, when false it
 * is disabled, has no amount, and the reason appears if there is one. The quantity belongs to the
 * parent; the stepper reports a change, which is added to the current value before it is passed
 * on.
 */
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { haptics } from '@/platform/haptics';
import { Stepper, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { ProductFooterButton } from '../ProductFooterButton';

/**
 * Pause in milliseconds between the two haptic taps of one press.
 */
const SECOND_TAP_MS = 110;

type ProductActionBarProps = {
  quantity: number;
  onChangeQuantity: (quantity: number) => void;
  /**
   * Takes its type from `formatCLP`, so it follows whatever that function accepts.
   */
  total: Parameters<typeof formatCLP>[0];
  canAdd: boolean;
  /**
   * Null while `canAdd` is false leaves a disabled button without a notice.
   */
  blockReason: string | null;
  onAdd: () => void;
  editing: boolean;
  needsApproval: boolean;
};

export function ProductActionBar({
  quantity,
  onChangeQuantity,
  total,
  canAdd,
  blockReason,
  onAdd,
  editing,
  needsApproval,
}: ProductActionBarProps) {
  const { isLow } = useBreakpoint();
  // `onAdd` does not wait for the second tap: it runs right after the first, and the timer fires
  // 110 ms later. The timer is not tied to the component, so the second tap is still felt if
  // adding closes the dialog.
  const add = () => {
    haptics.tap();
    setTimeout(haptics.tap, SECOND_TAP_MS);
    onAdd();
  };
  return (
    <View style={styles.bar}>
      {!canAdd && blockReason ? (
        <View style={[styles.notice, isLow && styles.beside]}>
          <TriangleAlert size={16} color={colors.warning} />
          <Text variant="caption" aria-live="polite" style={styles.reason}>
            {blockReason}
          </Text>
        </View>
      ) : null}
      <View style={[styles.row, needsApproval && styles.wrapped]}>
        <View role="group" aria-label="Cantidad" style={styles.quantity}>
          <Stepper
            value={quantity}
            least={1}
            onStep={(delta) => onChangeQuantity(quantity + delta)}
          />
        </View>
        <ProductFooterButton
          editing={editing}
          needsApproval={needsApproval}
          amount={canAdd ? formatCLP(total) : undefined}
          disabled={!canAdd}
          onPress={add}
        />
      </View>
    </View>
  );
}

/**
 * The bases decide when the bar wraps: notice and row share a line from 240 + 300 plus the gap,
 * and on a low screen from 200 + 300 plus the gap. Below that the notice stands above, and either
 * one grows to the full width.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.md },
  notice: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 240,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.md,
    backgroundColor: withAlpha(colors.warning, 0.12),
  },
  // On a phone that is turned, both fit into one row and leave the options more room.
  beside: { flexBasis: 200 },
  reason: { flex: 1, color: colors.warning, fontWeight: font.weight.medium },
  row: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 300,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
  },
  // A phone has no room for the longer title beside the quantity.
  wrapped: { flexWrap: 'wrap' },
  quantity: {
    minHeight: 56,
    justifyContent: 'center',
    paddingHorizontal: 5,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.controlBorder,
  },
});
