/*
 * Shows the sheet that creates a supplier, or edits and deletes an existing one. `useSupplierForm`
 * holds the typed fields and the actions; the text fields are drawn from the table at the end, and
 * each keystroke goes back through `change` under the field's own name. Whether `supplier` was
 * given decides the title, the button's label and whether a deletion is offered.
 */
import { FormSheet, QuantityField, RecordActions, TextField } from '@/ui';
import type { TextFieldProps } from '@/ui/text/TextField';
import type { Supplier } from '../types';
import type { SupplierFields } from './supplierFields';
import { useSupplierForm } from './useSupplierForm';

type SupplierFormProps = {
  /** Missing for a new one. */
  supplier?: Supplier;
  onClose: () => void;
  onCreated?: (supplier: Supplier) => void;
  onDeleted?: () => void;
};

export function SupplierForm({ supplier, ...endings }: SupplierFormProps) {
  // What remains in `form` goes to `RecordActions` as a whole, so the hook's result has to keep
  // fitting what that component expects.
  const { fields, change, ...form } = useSupplierForm(supplier, endings);
  return (
    <FormSheet title={supplier ? 'Editar proveedor' : 'Nuevo proveedor'} onClose={endings.onClose}>
      {TEXTS.map(([name, label, look]) => (
        <TextField
          key={name}
          label={label}
          placeholder="Opcional"
          {...look}
          value={fields[name]}
          onChangeText={(text) => change({ [name]: text })}
        />
      ))}
      <QuantityField
        label="Lead time (días)"
        placeholder="Opcional"
        unit="días"
        value={fields.leadTimeDays}
        onChangeText={(leadTimeDays) => change({ leadTimeDays })}
      />
      <RecordActions
        submitLabel={supplier ? 'Guardar cambios' : 'Crear proveedor'}
        form={form}
        deletion={
          supplier && {
            title: 'Eliminar proveedor',
            message: `Se elimina "${supplier.name}". No se puede deshacer desde la app, y las órdenes de compra que le hiciste quedan en el historial.`,
          }
        }
      />
    </FormSheet>
  );
}

/**
 * The order here is the order on screen. A row's third entry is spread after the common
 * placeholder, so its own one replaces "Opcional". The lead time is missing because it has a
 * quantity field of its own.
 */
const TEXTS: readonly (readonly [keyof SupplierFields, label: string, look?: TextFieldProps])[] = [
  ['name', 'Nombre*', { placeholder: 'Ej. Distribuidora Sur', autoFocus: true }],
  ['contactName', 'Contacto'],
  ['email', 'Email', { keyboardType: 'email-address', autoCapitalize: 'none' }],
  ['phone', 'Teléfono', { keyboardType: 'phone-pad' }],
  ['address', 'Dirección'],
  ['taxId', 'RUT', { autoCapitalize: 'characters' }],
  ['paymentTerms', 'Términos de pago', { placeholder: 'Ej. 30 días' }],
];
