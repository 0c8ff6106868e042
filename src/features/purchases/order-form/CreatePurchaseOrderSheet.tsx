/*
 * Shows the sheet in which a purchase order is put together: supplier, items, expected date and
 * notes. It keeps no state of its own; `useCreatePoForm` holds the fields, and each input hands
 * its change back to that hook. Suppliers and items load separately, each with its own retry, so a
 * failure of one leaves the other usable. While the order is being created, the inputs are locked.
 */
import Package from 'lucide-react-native/icons/package';
import { SupplierSelect } from '@/domain/stock/suppliers/form/SupplierSelect';
import { Button, Callout, FormSection, FormSheet, Select, StateView, Text, TextField } from '@/ui';
import { OrderLineCard } from './OrderLineCard';
import { useCreatePoForm } from './useCreatePoForm';

export function CreatePurchaseOrderSheet({ onClose }: { onClose: () => void }) {
  // `form` is left with the line operations, the item lookups and `submit`.
  const { fields, change, suppliers, stock, failure, isPending, ...form } =
    useCreatePoForm(onClose);

  // The item picker always has the value null, because choosing adds a line instead of selecting
  // something; the chosen item then drops out of `itemOptions`. A failure that has only a title is
  // shown as the description under a general title, so "Elegí un proveedor." appears below "No se
  // pudo crear". One with its own description is shown unchanged.
  return (
    <FormSheet title="Nueva orden de compra" hasWork={fields.lines.length > 0} onClose={onClose}>
      <StateView
        loading={suppliers.isLoading}
        skeletonRows={1}
        error={suppliers.isLoadingError}
        errorLabel="No se pudieron cargar los proveedores."
        onRetry={() => void suppliers.refetch()}
      >
        <SupplierSelect
          value={fields.supplierId}
          disabled={isPending}
          adviceIfNone="Creá un proveedor antes de armar una orden de compra."
          onChange={(supplierId) => change({ supplierId })}
        />
      </StateView>
      <FormSection icon={Package} title="Ítems">
        {fields.lines.length === 0 ? (
          <Text variant="caption" tone="muted">
            Agregá ítems a pedir.
          </Text>
        ) : null}
        {fields.lines.map((line) => (
          <OrderLineCard
            key={line.inventoryItemId}
            line={line}
            item={form.itemOf(line.inventoryItemId)}
            isBusy={isPending}
            onChange={(changes) => form.changeLine(line.inventoryItemId, changes)}
            onRemove={() => form.removeLine(line.inventoryItemId)}
          />
        ))}
        <StateView
          loading={stock.isLoading}
          skeletonRows={1}
          error={stock.isLoadingError}
          errorLabel="No se pudieron cargar los ítems."
          onRetry={() => void stock.refetch()}
        >
          <Select
            label="Agregar ítem"
            placeholder="Elegí un ítem"
            value={null}
            options={toOptions(form.itemOptions)}
            disabled={isPending}
            onChange={(id) => id && form.addLine(id)}
          />
        </StateView>
      </FormSection>
      <TextField
        label="Fecha estimada (AAAA-MM-DD)"
        placeholder="Opcional"
        autoCapitalize="none"
        keyboardType="numbers-and-punctuation"
        maxLength={10}
        editable={!isPending}
        value={fields.expectedDate}
        onChangeText={(expectedDate) => change({ expectedDate })}
      />
      <TextField
        label="Notas"
        placeholder="Opcional"
        multiline
        editable={!isPending}
        value={fields.notes}
        onChangeText={(notes) => change({ notes })}
      />
      {failure ? (
        <Callout
          role="alert"
          variant="danger"
          {...(failure.description
            ? failure
            : { title: 'No se pudo crear', description: failure.title })}
        />
      ) : null}
      <Button title="Crear orden" loading={isPending} onPress={form.submit} />
    </FormSheet>
  );
}

/**
 * The picker wants value and label, so the id becomes what `onChange` gives back and `addLine`
 * receives.
 */
const toOptions = (records: readonly { id: string; name: string }[]) =>
  records.map(({ id, name }) => ({ value: id, label: name }));
