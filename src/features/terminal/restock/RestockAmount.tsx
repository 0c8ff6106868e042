/*
 * Shows one limited item with its stock and a field for the quantity that came in. The form
 * decides which main button is there: adding the amount, or first reading the stock again when the
 * figure shown may be out of date. All state lives in the form passed in, so this only displays it
 * and passes on input.
 */
import { View } from 'react-native';
import { withUnit } from '@/core/text/quantity';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import type { LimitedItem } from '@/domain/stock/opening-counts/types';
import { Button, QuantityField, Text } from '@/ui';
import type { RestockForm } from './useRestockForm';

/**
 * `item` comes separately because `form.selected` may be undefined; the sheet has already checked
 * it.
 */
export function RestockAmount({ form, item }: { form: RestockForm; item: LimitedItem }) {
  const { name, unit, expectedQuantity } = item;
  // The two main buttons take turns as `isStockOld` changes. Right after the swap "Sumar al stock"
  // stays disabled, so that a tap meant for reading the stock doesn't add the amount a second
  // time.
  const hasNewButton = useChangedJustNow(form.isStockOld);
  return (
    <>
      <View>
        <Text variant="subtitle">{name}</Text>
        <Text variant="caption" tone="muted">
          {`${form.isStockOld ? 'Antes había' : 'Ahora hay'} ${withUnit(expectedQuantity, unit)}`}
        </Text>
      </View>
      {/* Not sent by "Enter": a scanner would add its barcode to the stock. */}
      <QuantityField
        label={`Cuánto ENTRA (${unit})`}
        placeholder="0"
        unit={unit}
        inParts
        autoFocus
        editable={!form.isSubmitting}
        value={form.amount}
        onChangeText={form.setAmount}
      />
      {form.errorMessage ? (
        <Text tone="danger" aria-live="polite">
          {form.errorMessage}
        </Text>
      ) : null}
      {form.isStockOld ? (
        <Button title="Ver cuánto hay ahora" loading={form.isReading} onPress={form.retry} />
      ) : (
        <>
          {form.hasAmount ? null : (
            <Text variant="caption" tone="muted">
              Escribí cuánto entra para sumarlo.
            </Text>
          )}
          <Button
            title="Sumar al stock"
            loading={form.isSubmitting}
            disabled={hasNewButton || !form.canSubmit}
            onPress={form.submit}
          />
        </>
      )}
      <Button
        title="Elegir otro"
        variant="secondary"
        disabled={form.isSubmitting}
        onPress={() => form.select(null)}
      />
    </>
  );
}
