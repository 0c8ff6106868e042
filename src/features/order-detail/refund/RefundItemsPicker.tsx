/*
 * Lists the order's lines with a stepper for how many units of each come back. The counts live in
 * the form under the line's id; a step sends the new count there, and the next render reads it
 * back. Nothing is priced here beyond showing quantity and unit price.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { partsText } from '@/domain/orders/comboParts';
import type { PosOrderItem } from '@/domain/orders/types';
import { Stepper, Text } from '@/ui';
import { space } from '@/ui/tokens';
import type { RefundFormState } from './useRefundForm';

/**
 * Leaves out an empty part, so a product without a variant has no dangling separator.
 */
const nameOf = ({ productNameSnapshot, variantNameSnapshot }: PosOrderItem) =>
  [productNameSnapshot, variantNameSnapshot].filter(Boolean).join(' · ');

/** The units that the customer gives back. */
export const RefundItemsPicker = ({ form }: { form: RefundFormState }) => (
  <View style={styles.picker}>
    <Text variant="label" tone="muted" style={styles.label}>
      Reembolso por ítem (opcional)
    </Text>
    {form.lines.map((line) => {
      // A line nobody has touched has no entry and counts as 0. Of a line of 3, plus works at 2
      // units and stops at 3, and minus stops at 0, so the count stays within what was ordered.
      const units = form.units[line.id] ?? 0;
      return (
        <View key={line.id} role="group" aria-label={nameOf(line)} style={styles.line}>
          <View style={styles.texts}>
            <Text>{nameOf(line)}</Text>
            <Text variant="caption" tone="muted">
              {`${line.quantity} × ${formatCLP(line.unitPrice)}`}
            </Text>
            {line.components?.length ? (
              <Text variant="caption" tone="muted">
                {partsText(line.components)}
              </Text>
            ) : null}
          </View>
          <Stepper
            value={units}
            least={0}
            canPlus={units < line.quantity}
            minusLabel="Menos"
            plusLabel="Más"
            onStep={(delta) => form.setUnits(line.id, units + delta)}
          />
        </View>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  picker: { gap: space.sm },
  label: { marginLeft: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1 },
});
