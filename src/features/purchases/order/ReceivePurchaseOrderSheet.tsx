/*
 * Renders the sheet in which people enter how much of each order line has arrived, and books it.
 * The quantities, the running flag, the failure and the submit all live in useReceiveFormState;
 * the sheet hands each line's quantity to a card and sends every edit back under the id of the
 * line. A card works out what is pending from the line itself and closes its field when nothing
 * is.
 */
import { StyleSheet } from 'react-native';
import { formatQuantity, withUnit } from '@/core/text/quantity';
import { poStatusLabel } from '@/domain/stock/purchases/purchaseOrderStatus';
import type { PurchaseOrder, PurchaseOrderItem } from '@/domain/stock/purchases/types';
import { Button, Card, FailureNote, FormSheet, QuantityField, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import { canReceiveStatus } from './purchaseOrderSteps';
import { pendingOf } from './receiving';
import { useReceiveFormState } from './useReceiveFormState';

type ReceivePurchaseOrderSheetProps = { order: PurchaseOrder; onClose: () => void };

/** Books one delivery, which may bring a part of what was ordered. */
export function ReceivePurchaseOrderSheet({ order, onClose }: ReceivePurchaseOrderSheetProps) {
  const form = useReceiveFormState(order, onClose);
  // Trying again is no use once somebody has cancelled the order or taken in the rest of it.
  const isOver = form.failure !== null && !canReceiveStatus.has(order.status);
  // Takes the place of the failure's own text when isOver holds; the same flag disables the
  // button.
  const ending = `La orden quedó ${poStatusLabel(order.status).toLowerCase()} y ya no recibe mercadería.`;
  return (
    <FormSheet title="Recibir mercadería" onClose={onClose}>
      {form.lines.map((line) => (
        <LineCard
          key={line.id}
          line={line}
          quantity={form.quantities[line.id] ?? ''}
          isBusy={form.isRunning}
          onChange={(quantity) => form.changeQty(line.id, quantity)}
        />
      ))}
      <FailureNote failure={isOver ? { title: ending } : form.failure} />
      <Button
        title="Registrar recepción"
        loading={form.isRunning}
        disabled={isOver}
        onPress={form.submit}
      />
    </FormSheet>
  );
}

type LineCardProps = {
  line: PurchaseOrderItem;
  /**
   * Text rather than a number, so that a half-typed entry such as "2." can stand until submit
   * reads it.
   */
  quantity: string;
  isBusy: boolean;
  onChange: (quantity: string) => void;
};

function LineCard({ line, quantity, isBusy, onChange }: LineCardProps) {
  // This can be negative, hence the check for greater than 0 below instead of a test for zero: 10
  // ordered and 12 received gives -2, and the field stays closed.
  const pending = pendingOf(line);
  const unit = line.unit ?? '';
  const ordered = formatQuantity(line.quantityOrdered);
  const received = formatQuantity(line.quantityReceived);
  return (
    <Card style={styles.card}>
      <Text style={styles.name}>{line.inventoryItemName ?? 'Ítem'}</Text>
      <Text variant="caption" tone="muted">
        {`Pedido ${ordered} · Recibido ${received} · Pendiente ${withUnit(pending.toFixed(), unit)}`}
      </Text>
      <QuantityField
        label="Recibir ahora"
        accessibilityLabel={`Recibir ahora: ${line.inventoryItemName ?? 'Ítem'}`}
        placeholder="0"
        unit={unit}
        inParts
        editable={pending.greaterThan(0) && !isBusy}
        value={quantity}
        onChangeText={onChange}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.sm },
  name: { fontWeight: font.weight.bold },
});
