/*
 * Draws one stock movement: its signed amount, the balance after it, and a line with its type,
 * author and time. The sign of delta decides both the arrow and the color, through the helpers in
 * movementTexts, so the two agree.
 */
import ArrowDownLeft from 'lucide-react-native/icons/arrow-down-left';
import ArrowUpRight from 'lucide-react-native/icons/arrow-up-right';
import { StyleSheet, View } from 'react-native';
import { formatDateTime } from '@/core/dates/dates';
import { formatQuantity, unitAfter } from '@/core/text/quantity';
import { movementTypeLabel } from '@/domain/stock/inventory/movementTypeLabel';
import { signedQuantity } from '@/domain/stock/inventory/signedQuantity';
import type { InventoryMovement } from '@/domain/stock/inventory/types';
import { Text, tabularNums } from '@/ui';
import { font, space, withAlpha } from '@/ui/tokens';
import { isInflow, movementAuthorLabel, movementColorClass } from './movementTexts';

export function MovementRow({ movement, unit }: { movement: InventoryMovement; unit: string }) {
  const { type, delta, balanceAfter, createdAt } = movement;
  const color = movementColorClass(delta);
  // A delta of '-2.5' gives the outgoing arrow in the danger color. '0' counts as inflow and gets
  // the incoming arrow in the success color.
  const Arrow = isInflow(delta) ? ArrowDownLeft : ArrowUpRight;
  // A balance is not a given, so it is formatted only when there is one.
  const balance = balanceAfter ? formatQuantity(balanceAfter) : '';
  // Being accessible as a whole, the row is read out as one element instead of text by text.
  return (
    <View accessible style={styles.row}>
      <View style={[styles.disc, { backgroundColor: withAlpha(color, 0.12) }]}>
        <Arrow size={18} color={color} />
      </View>
      <View style={styles.texts}>
        <View style={styles.line}>
          <Text style={[styles.delta, tabularNums, { color }]}>
            {`${signedQuantity(delta)} ${unitAfter(delta, unit)}`}
          </Text>
          <Text variant="caption" style={tabularNums}>
            {`Saldo ${balance}`}
          </Text>
        </View>
        <Text variant="caption" tone="muted">
          {[movementTypeLabel(type), movementAuthorLabel(movement), formatDateTime(createdAt)].join(
            ' · ',
          )}
        </Text>
      </View>
    </View>
  );
}

/**
 * The disc's radius is half its side, which makes it a circle. In a line, delta takes the free
 * width and pushes the balance to the end.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: space.md },
  disc: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center', borderRadius: 18 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  delta: { flex: 1, fontWeight: font.weight.bold },
});
