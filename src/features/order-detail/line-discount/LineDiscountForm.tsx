/*
 * Draws the sheet that takes a discount off one order line. The state and the sending live in
 * useLineDiscount; what is drawn here switches between the fields and the manager's PIN panel,
 * depending on whether an approval is being asked for. Pressing the button and submitting the
 * fields lead to the same apply, and while a request is pending the sheet refuses to close.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP, toDecimal } from '@/core/money/money';
import { ApprovalPinPanel } from '@/domain/sales/approvals/ApprovalPinPanel';
import { DiscountFields } from '@/domain/sales/discounts/DiscountFields';
import { Button, FormSheet, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { useLineDiscount } from './useLineDiscount';

type LineDiscountFormProps = {
  orderId: string;
  itemId: string;
  itemName: string;
  /** What is left of it after earlier discounts. */
  itemLineTotal: number;
  /** What those came to. */
  taken?: number;
  onClose: () => void;
};

export function LineDiscountForm({ itemName, onClose, ...line }: LineDiscountFormProps) {
  // itemLineTotal is taken from the hook and not from the props: the hook may still hold the line
  // as it was when somebody began to type. The total shown below has to be reckoned from the same
  // base as preview.amount, or the two would not add up.
  const { fields, itemLineTotal, approval, isPending, canApply, apply } = useLineDiscount(
    line,
    onClose,
  );
  const { preview } = fields;
  return (
    // Whoever left now would not hear whether it was applied.
    <FormSheet title="Descuento de línea" onClose={() => !isPending && onClose()}>
      {approval.isAsking ? (
        <ApprovalPinPanel
          {...approval.panel}
          subtitle="Descuento grande: un gerente debe autorizar con su PIN."
        />
      ) : (
        <>
          <View>
            <Text>{itemName}</Text>
            <Text variant="caption" tone="muted">
              {`Línea: ${formatCLP(itemLineTotal)}`}
            </Text>
          </View>
          <DiscountFields
            fields={fields}
            reasonLabel="Motivo (opcional)"
            reasonPlaceholder="Ej. producto con falla…"
            totalLabel="Línea con descuento"
            total={toDecimal(itemLineTotal).minus(preview.amount).toNumber()}
            onSubmit={apply}
          />
          {preview.isLarge ? (
            <Text variant="caption" aria-live="polite" style={styles.notice}>
              Descuento alto — puede requerir la aprobación de un gerente (PIN).
            </Text>
          ) : null}
          <Button title="Aplicar" loading={isPending} disabled={!canApply} onPress={apply} />
        </>
      )}
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  notice: { color: colors.warning },
});
