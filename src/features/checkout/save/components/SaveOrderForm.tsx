/*
 * Lets people choose how the order is saved and shows the fields of that mode. The mode, the zone
 * and the delivery details live in `saving`, whereas the name goes straight to the cart store, so
 * both name fields edit the same value.
 */
import { StyleSheet, View } from 'react-native';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Callout, Segmented, TextField } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';
import type { SaveOrder } from '../useSaveOrder';
import { DeliveryFields } from './DeliveryFields';
import { GuestNotes } from './GuestNotes';
import { TableField } from './TableField';

type SaveOrderFormProps = { saving: SaveOrder; isSaving: boolean };

export function SaveOrderForm({ saving, isSaving }: SaveOrderFormProps) {
  const { isLow } = useBreakpoint();
  // The lock sits on the outer view and so covers whatever is inside it. A field that is added
  // outside this view could still be touched during a save.
  return (
    // What is sent is what was in sight at the press.
    <View style={[styles.form, { pointerEvents: isSaving ? 'none' : 'auto' }]}>
      <Segmented
        label="Cómo guardar el pedido"
        options={saving.offered}
        value={saving.mode}
        onChange={saving.setMode}
      />
      {saving.mode === 'cuenta' ? (
        <>
          <OrderNameField label="Nombre de la cuenta (opcional)" placeholder="Ej. Juan / Barra" />
          <TableField {...saving} />
          {/* On a turned phone, a footer that grows covers the tables. */}
          {isLow ? <GuestNotes /> : null}
        </>
      ) : null}
      {saving.mode === 'encargo' ? (
        <>
          <OrderNameField label="Nombre del cliente (opcional)" placeholder="Ej. Juan" />
          <Callout
            title="Pago al retiro"
            description="Se crea sin cobrar y se genera un QR. El cliente paga al retirar (escaneás el QR o buscás la orden por su número)."
          />
        </>
      ) : null}
      {saving.mode === 'delivery' ? <DeliveryFields delivery={saving.delivery} /> : null}
    </View>
  );
}

function OrderNameField(field: { label: string; placeholder: string }) {
  // The cart keeps a missing name as null, but the input needs a string. Null is shown as '', and
  // an emptied field writes null back. Only '' counts as missing here: a name of one space is
  // stored as it was typed.
  const orderName = useActiveOrderStore((cart) => cart.orderName);
  const setOrderName = useActiveOrderStore((cart) => cart.setOrderName);
  return (
    <TextField
      {...field}
      value={orderName ?? ''}
      onChangeText={(name) => setOrderName(name || null)}
    />
  );
}

const styles = StyleSheet.create({
  form: { gap: space.lg },
});
