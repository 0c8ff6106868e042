/*
 * Shows the cart's discount form, or the PIN panel in its place while a manager's approval is
 * being asked for. The cart's base totals feed `useDiscountForm`, whose preview decides the
 * wording, the notice and the total, and whose `apply` serves both the keyboard and the button.
 */
import { StyleSheet } from 'react-native';
import { toDecimal } from '@/core/money/money';
import { Button, FormSheet, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { ApprovalPinPanel } from '../approvals/ApprovalPinPanel';
import { cartTotal } from '../cart/cartTotals';
import { useOrderBaseTotals } from '../cart/useOrderBaseTotals';
import { DiscountFields } from './DiscountFields';
import { useDiscountForm } from './useDiscountForm';

/** One discount for the whole cart. */
export function DiscountSheet({ onClose }: { onClose: () => void }) {
  const { subtotalGross, grossBeforeDiscount, depositTotal } = useOrderBaseTotals();
  // The discount is measured against `subtotalGross`, while the total below starts from
  // `grossBeforeDiscount`.
  const form = useDiscountForm(subtotalGross.toNumber(), onClose);
  // Returns after both hooks, so they run in the same order on every render. The form's state
  // belongs to this component and outlives the swap to the panel and back.
  if (form.approval.isAsking) {
    return (
      <FormSheet losesNothing title="Descuento" onClose={onClose}>
        <ApprovalPinPanel
          {...form.approval.panel}
          subtitle="Descuento grande: un gerente debe autorizar con su PIN."
        />
      </FormSheet>
    );
  }
  const { preview } = form.fields;
  // Uses the previewed amount, so the total follows the typing before anything is applied.
  const total = cartTotal(grossBeforeDiscount, toDecimal(preview.amount), depositTotal);
  return (
    <FormSheet losesNothing title="Descuento" onClose={onClose}>
      <DiscountFields
        fields={form.fields}
        reasonLabel={preview.isLarge ? 'Motivo (obligatorio)' : 'Motivo (opcional)'}
        reasonPlaceholder="Ej. cliente frecuente…"
        totalLabel="Total con descuento"
        total={total.toNumber()}
        onSubmit={form.apply}
      />
      {preview.isLarge ? (
        <Text variant="caption" aria-live="polite" style={styles.notice}>
          {form.needsApproval
            ? 'Descuento grande — requiere la aprobación de un gerente (PIN).'
            : 'Descuento grande — se registrará con tu autorización.'}
        </Text>
      ) : null}
      <Button
        title={form.needsApproval ? 'Autorizar y aplicar' : 'Aplicar'}
        disabled={!form.canApply}
        onPress={form.apply}
      />
      {form.hasDiscount ? <Button title="Quitar" variant="ghost" onPress={form.remove} /> : null}
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  notice: { color: colors.warning },
});
