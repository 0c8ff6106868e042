/*
 * Shows the form for the cart's one discount, with a preview of the amount and of the new total
 * while typing. State and rules live in `useDiscountForm`: this component feeds it the subtotal
 * and draws what it answers. When the form asks for approval, the PIN panel takes the place of the
 * fields within the same sheet.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP, toDecimal } from '@/core/money/money';
import { ApprovalPinPanel } from '@/domain/approvals/ApprovalPinPanel';
import { cartTotal } from '@/domain/cart/cartTotals';
import { useOrderBaseTotals } from '@/domain/cart/useOrderBaseTotals';
import {
  Button,
  Card,
  FormSheet,
  MoneyTextField,
  Segmented,
  Text,
  TextField,
  tabularNums,
} from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { useDiscountForm } from './useDiscountForm';

/**
 * `as const` keeps the values as the literals 'FIXED' and 'PERCENT', so that they fit the mode
 * that `changeMode` takes.
 */
const MODES = [
  { value: 'FIXED', label: 'Monto $' },
  { value: 'PERCENT', label: 'Porcentaje %' },
] as const;

/** One discount for the whole cart. */
export function DiscountSheet({ onClose }: { onClose: () => void }) {
  // The discount is worked out from `subtotalGross`, while the total in the preview starts from
  // `grossBeforeDiscount` and takes the deposits as a separate figure.
  const { subtotalGross, grossBeforeDiscount, depositTotal } = useOrderBaseTotals();
  const form = useDiscountForm(subtotalGross.toNumber(), onClose);
  // This return has to stay below the hooks. They keep running while the panel is shown, so the
  // typed discount is still there for `onApproved`.
  if (form.approval.isAsking) {
    return (
      <FormSheet title="Descuento" onClose={onClose}>
        <ApprovalPinPanel
          {...form.approval.panel}
          subtitle="Descuento grande: un gerente debe autorizar con su PIN."
        />
      </FormSheet>
    );
  }
  const { preview, needsApproval } = form;
  // Shared by both fields, so the two modes edit the same text. Submitting from the keyboard goes
  // to `apply` just as the button does, but without the button's `disabled` check, so `apply` has
  // to check for itself.
  const field = { value: form.value, onChangeText: form.changeValue, onSubmitEditing: form.apply };
  return (
    <FormSheet title="Descuento" onClose={onClose}>
      <Segmented
        label="Tipo de descuento"
        options={MODES}
        value={form.mode}
        onChange={form.changeMode}
      />
      {form.mode === 'FIXED' ? (
        <MoneyTextField
          key="pesos"
          autoFocus
          label="Monto (CLP)"
          placeholder="Ej. 1000"
          {...field}
        />
      ) : (
        <TextField
          key="percent"
          autoFocus
          label="Porcentaje (%)"
          placeholder="Ej. 10"
          keyboardType="decimal-pad"
          {...field}
        />
      )}
      <TextField
        label={preview.isLarge ? 'Motivo (obligatorio)' : 'Motivo (opcional)'}
        placeholder="Ej. cliente frecuente…"
        value={form.reason}
        onChangeText={form.setReason}
        onSubmitEditing={form.apply}
      />
      <Card style={styles.preview}>
        <PreviewRow label="Descuento" amount={`− ${formatCLP(preview.amount)}`} />
        <PreviewRow
          label="Total con descuento"
          amount={formatCLP(
            cartTotal(grossBeforeDiscount, toDecimal(preview.amount), depositTotal),
          )}
          isStrong
        />
      </Card>
      {preview.isLarge ? (
        <Text variant="caption" aria-live="polite" style={styles.notice}>
          {needsApproval
            ? 'Descuento grande — requiere la aprobación de un gerente (PIN).'
            : 'Descuento grande — se registrará con tu autorización.'}
        </Text>
      ) : null}
      <Button
        title={needsApproval ? 'Autorizar y aplicar' : 'Aplicar'}
        disabled={!form.canApply}
        onPress={form.apply}
      />
      {form.hasDiscount ? <Button title="Quitar" variant="ghost" onPress={form.remove} /> : null}
    </FormSheet>
  );
}

type PreviewRowProps = { label: string; amount: string; isStrong?: boolean };

/**
 * `accessible` joins label and amount into one stop for a screen reader, which would otherwise
 * read the amount without saying what it is.
 */
const PreviewRow = ({ label, amount, isStrong = false }: PreviewRowProps) => (
  <View accessible style={styles.row}>
    <Text tone={isStrong ? 'default' : 'muted'}>{label}</Text>
    <Text style={[tabularNums, isStrong && styles.strong]}>{amount}</Text>
  </View>
);

const styles = StyleSheet.create({
  preview: { gap: space.sm },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: space.md },
  strong: { fontWeight: font.weight.bold },
  notice: { color: colors.warning },
});
