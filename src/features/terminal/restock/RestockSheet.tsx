/*
 * Lets the user pick a limited item from a list and then enter how much of it arrived. One form
 * serves both steps, and whether it has a selected item decides which of them is shown.
 */
import { withUnit } from '@/core/text/quantity';
import { FormSheet, ListRow, Spinner, StateView, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { RestockAmount } from './RestockAmount';
import { type RestockForm, useRestockForm } from './useRestockForm';

/** Adds what arrived during the day, so that it can be sold again at once. */
export function RestockSheet({ onClose }: { onClose: () => void }) {
  // `onClose` is also what the form calls after a successful submission. Closing by hand is
  // ignored while one is being sent.
  const form = useRestockForm(onClose);
  return (
    <FormSheet title="Reponer stock" onClose={() => !form.isSubmitting && onClose()}>
      {form.selected ? <RestockAmount form={form} item={form.selected} /> : <Items form={form} />}
    </FormSheet>
  );
}

function Items({ form: { isLoading, hasFailed, retry, items, select } }: { form: RestockForm }) {
  if (isLoading) return <Spinner color={colors.text} />;
  // Set only when nothing could be read at all; after a failed refetch the known items stay
  // listed.
  if (hasFailed) return <StateView error onRetry={retry} />;
  if (items.length === 0) {
    return (
      <Text tone="muted">
        No hay insumos limitados configurados. Marcá los que se agotan en Inventario, con “Contar al
        abrir caja”.
      </Text>
    );
  }
  // Selecting a row replaces this list with the amount step, and `select(null)` there brings it
  // back.
  return items.map((item) => {
    const stock = withUnit(item.expectedQuantity, item.unit);
    return (
      <ListRow
        key={item.inventoryItemId}
        title={item.name}
        value={stock}
        accessibilityLabel={`${item.name}, quedan ${stock}`}
        onPress={() => select(item)}
      />
    );
  });
}
