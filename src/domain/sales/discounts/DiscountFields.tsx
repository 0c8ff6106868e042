/*
 * Draws the inputs of a discount, its reason and a two-row preview, without keeping state or
 * working out sums. The values and their handlers come from `fields`, the labels and the total
 * from the caller, and submitting either text input calls `onSubmit`.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { ServerAmount } from '@/domain/orders/types';
import { Card, MoneyTextField, QuantityField, Segmented, Text, TextField, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';
import type { DiscountFieldsState } from './useDiscountFields';

/**
 * `as const` keeps the values as the literals FIXED and PERCENT. The branch below takes whatever
 * is not FIXED as a percentage.
 */
const MODES = [
  { value: 'FIXED', label: 'Monto $' },
  { value: 'PERCENT', label: 'Porcentaje %' },
] as const;

type DiscountFieldsProps = {
  fields: DiscountFieldsState;
  reasonLabel: string;
  reasonPlaceholder: string;
  totalLabel: string;
  /** What is left to pay. */
  total: ServerAmount;
  /**
   * Called from the keyboard without a look at `preview.isValid`, so the caller's function has to
   * decide whether there is anything to apply.
   */
  onSubmit: () => void;
};

/** How much less somebody pays, with what it comes to. */
export function DiscountFields({
  fields,
  reasonLabel,
  reasonPlaceholder,
  totalLabel,
  total,
  onSubmit,
}: DiscountFieldsProps) {
  const { mode, preview } = fields;
  // Shared by the money and the percentage input, of which one is mounted at a time. Switching
  // mode mounts the other, so `autoFocus` takes effect again.
  const field = {
    value: fields.value,
    onChangeText: fields.changeValue,
    onSubmitEditing: onSubmit,
  };
  return (
    <>
      <Segmented
        label="Tipo de descuento"
        options={MODES}
        value={mode}
        onChange={fields.changeMode}
      />
      {mode === 'FIXED' ? (
        <MoneyTextField
          key="pesos"
          autoFocus
          label="Monto (CLP)"
          placeholder="Ej. 1000"
          {...field}
        />
      ) : (
        <QuantityField
          key="percent"
          autoFocus
          label="Porcentaje (%)"
          placeholder="Ej. 10"
          unit="%"
          {...field}
        />
      )}
      <TextField
        label={reasonLabel}
        placeholder={reasonPlaceholder}
        value={fields.reason}
        onChangeText={fields.setReason}
        onSubmitEditing={onSubmit}
      />
      <Card style={styles.preview}>
        <PreviewRow label="Descuento" amount={`− ${formatCLP(preview.amount)}`} />
        <PreviewRow label={totalLabel} amount={formatCLP(total)} isStrong />
      </Card>
    </>
  );
}

type PreviewRowProps = { label: string; amount: string; isStrong?: boolean };

/**
 * `accessible` joins label and amount into one element, so a screen reader reads them together.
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
});
