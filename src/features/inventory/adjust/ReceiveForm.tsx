/*
 * Draws the fields of a receipt below the current stock. It brings no frame of its own, so a page
 * and a sheet can both show it, and each decides through onDone what follows a saved receipt.
 * State, checks and sending live in useReceiveForm.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { Button, FailureNote, QuantityField, Text, TextField } from '@/ui';
import { StockAnchor } from './StockAnchor';
import { useReceiveForm } from './useReceiveForm';

type ReceiveFormProps = { item: InventoryItem; onDone: () => void };

/** Adds what arrived to the stock of one item. */
export function ReceiveForm({ item, onDone }: ReceiveFormProps) {
  // The quantity's label takes its unit from the form, while the anchor shows the one of the item.
  // The fields are locked while isPending, so the text on screen can't drift from what is being
  // sent.
  const { fields, change, unit, failure, isPending, save } = useReceiveForm(item, onDone);
  // Withholds both ways to save, the button and the keyboard's submit; the fields stay editable.
  const mayAdjust = useCan(PERMISSIONS.INVENTORY_ADJUST);
  return (
    <>
      <StockAnchor quantity={item.quantityOnHand} unit={item.unit} />
      <QuantityField
        label={`Cantidad recibida (${unit})`}
        placeholder="Ej. 24"
        unit={unit}
        inParts
        editable={!isPending}
        value={fields.quantity}
        onChangeText={(quantity) => change({ quantity })}
        onSubmitEditing={mayAdjust ? save : undefined}
      />
      <Text variant="caption" tone="muted">
        Se suma al stock actual y queda registrado como entrada en el historial.
      </Text>
      <TextField
        label="Referencia (factura / guía)"
        placeholder="Opcional"
        editable={!isPending}
        value={fields.reference}
        onChangeText={(reference) => change({ reference })}
        onSubmitEditing={mayAdjust ? save : undefined}
      />
      <TextField
        label="Nota"
        placeholder="Opcional (motivo/detalle)"
        editable={!isPending}
        value={fields.note}
        onChangeText={(note) => change({ note })}
        onSubmitEditing={mayAdjust ? save : undefined}
      />
      <FailureNote failure={failure} />
      <Button
        title="Registrar recepción"
        loading={isPending}
        disabled={!mayAdjust}
        onPress={save}
      />
    </>
  );
}
