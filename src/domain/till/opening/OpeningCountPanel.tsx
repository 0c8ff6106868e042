/*
 * Draws a quantity field for each item of the count and the button that saves it. The panel keeps
 * no state: values, the number still missing and errors come from the form, and typed text goes
 * back through `setValue`. Whoever shows it must therefore pass a form that outlives it if the
 * quantities are to survive its removal.
 */
import { StyleSheet, View } from 'react-native';
import { withUnit } from '@/core/text/quantity';
import { Button, Callout, QuantityField, Spinner, Text } from '@/ui';
import { FormWithin } from '@/ui/sheet/FormWithin';
import { colors, space } from '@/ui/tokens';
import type { OpeningCountForm } from './useOpeningCountForm';

export function OpeningCountPanel({ form }: { form: OpeningCountForm }) {
  // Loading is checked first, so no empty list of fields shows up before the items are there.
  if (form.isLoading) return <Spinner color={colors.text} />;
  // Without the permission there are no fields at all, only a hint on whom to ask.
  if (!form.canCount) {
    return (
      <Callout
        variant="warning"
        title="Falta el conteo de apertura"
        description="Antes de abrir la primera caja del día hay que contar los productos limitados, y tu usuario no tiene permiso para registrarlo. Pedile a un encargado que lo haga o que autorice la apertura."
      />
    );
  }
  // With 3 items and one readable quantity, `missing` is 2 and the button reads "Faltan 2 por
  // contar". An empty list gives 0 and the label for saving, yet `canSubmit` is false and the
  // button stays disabled. The fields may hand `form.submit` to the keyboard at any time, because
  // it checks `canSubmit` itself.
  const { items, values, missing, errorMessage } = form;
  return (
    <View style={styles.panel}>
      <Callout
        title="Contá antes de abrir"
        description="Anotá cuánto hay HOY de cada producto limitado. Esto define cuánto se puede vender y reemplaza lo que el sistema tenía anotado."
      />
      {/* Counting takes a while, and a session may end meanwhile. */}
      <FormWithin>
        {items.map(({ inventoryItemId, name, unit, expectedQuantity }) => (
          <View key={inventoryItemId} style={styles.item}>
            <QuantityField
              label={`${name} (${unit})`}
              placeholder="0"
              unit={unit}
              inParts
              editable={!form.isSubmitting}
              value={values[inventoryItemId] ?? ''}
              onChangeText={(text) => form.setValue(inventoryItemId, text)}
              onSubmitEditing={form.submit}
            />
            <Text variant="caption" tone="faint">
              {`El sistema tenía ${withUnit(expectedQuantity, unit)}`}
            </Text>
          </View>
        ))}
      </FormWithin>
      {errorMessage ? (
        <Text tone="danger" aria-live="polite">
          {errorMessage}
        </Text>
      ) : null}
      <Button
        title={missing > 0 ? `Faltan ${missing} por contar` : 'Guardar conteo y continuar'}
        loading={form.isSubmitting}
        disabled={!form.canSubmit}
        onPress={form.submit}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.lg },
  item: { gap: space.xs },
});
