/*
 * Form to create, change or delete a payment method. The presence of `method` picks the mode: it
 * sets the title, the label of the submit button and whether deletion is offered. Values and
 * writes live in `usePaymentMethodForm`; the inputs here send it partial changes, one field at a
 * time.
 */
import { PAYMENT_METHOD_TYPES, TENDER_KINDS } from '@/domain/sales/payments/tender/tenderKinds';
import type { PosPaymentMethod } from '@/domain/sales/payments/types';
import { ChipGroup, FormSheet, RecordActions, SwitchRow, TextField } from '@/ui';
import { usePaymentMethodForm } from './usePaymentMethodForm';

type PaymentMethodFormSheetProps = {
  /** Missing for a new one. */
  method?: PosPaymentMethod;
  onClose: () => void;
};

/**
 * Built once when the module loads, so the chips follow the order of the domain's list and take
 * their labels from the same table.
 */
const TYPES = PAYMENT_METHOD_TYPES.map((value) => ({ value, label: TENDER_KINDS[value].label }));

const DELETION = {
  buttonLabel: 'Eliminar método',
  title: 'Eliminar método de pago',
  message: 'Deja de ofrecerse al cobrar. Los pagos ya registrados con este método no se tocan.',
};

export function PaymentMethodFormSheet({ method, onClose }: PaymentMethodFormSheetProps) {
  // What remains in `form` goes whole to `RecordActions`, so anything the hook returns besides
  // these two reaches the buttons.
  const { fields, change, ...form } = usePaymentMethodForm(method, onClose);
  return (
    <FormSheet
      title={method ? 'Editar método' : 'Nuevo método de pago'}
      hasWork={form.isChanged}
      onClose={onClose}
    >
      <TextField
        label="Nombre*"
        placeholder="Ej. Efectivo"
        autoFocus
        value={fields.name}
        onChangeText={(name) => change({ name })}
        onSubmitEditing={form.submit}
      />
      <ChipGroup
        label="Tipo"
        scroll
        value={fields.type}
        options={TYPES}
        onChange={(type) => change({ type })}
      />
      <SwitchRow
        label="Método activo"
        hint="Disponible para asignar a sucursales"
        value={fields.isActive}
        onValueChange={(isActive) => change({ isActive })}
      />
      <RecordActions
        submitLabel={method ? 'Guardar cambios' : 'Crear método'}
        form={form}
        deletion={method && DELETION}
      />
    </FormSheet>
  );
}
