/*
 * Draws the form for one item's link to a supplier, for a new link and for an existing one. The
 * values come from `useItemSupplierForm`, and an input answers with a partial change under its own
 * field name. An existing link shows its supplier as plain text, because only a new one may choose
 * it; the select's cleared value becomes an empty text, which the form's check refuses.
 */
import { costProblem } from '@/domain/stock/inventory/costProblem';
import {
  DetailRow,
  FieldPair,
  FormSheet,
  MoneyTextField,
  QuantityField,
  RecordActions,
  SwitchRow,
  TextField,
} from '@/ui';
import { SupplierSelect } from '../form/SupplierSelect';
import type { ProductSupplierLink } from '../types';
import { useItemSupplierForm } from './useItemSupplierForm';

type ProductSupplierFormProps = {
  itemId: string;
  /** The item's. */
  unit: string;
  /** Missing for a new one. */
  link?: ProductSupplierLink;
  onClose: () => void;
};

export function ProductSupplierForm({ itemId, unit, link, onClose }: ProductSupplierFormProps) {
  // `form` keeps the rest of the hook's result, `submit` and `isChanged` among it, so
  // `RecordActions` gets it whole.
  const { fields, change, ...form } = useItemSupplierForm(itemId, link, onClose);
  // Props shared by the three quantity inputs. The computed key ties an input to its field: for
  // 'packSize', a typed '12' becomes `change({ packSize: '12' })`. Quantities stay texts here and
  // are checked only when the form is read.
  const quantityField = (name: 'packSize' | 'minOrderQty' | 'orderMultiple') => ({
    inParts: true,
    value: fields[name],
    onChangeText: (quantity: string) => change({ [name]: quantity }),
    onSubmitEditing: form.submit,
  });
  return (
    <FormSheet
      title={link ? 'Editar proveedor' : 'Vincular proveedor'}
      hasWork={form.isChanged}
      onClose={onClose}
    >
      {link ? (
        <DetailRow label="Proveedor" value={link.supplierName || 'Proveedor'} />
      ) : (
        <SupplierSelect
          value={fields.supplierId}
          adviceIfNone="Creá el primero acá mismo, y seguí con el vínculo."
          onChange={(supplierId) => change({ supplierId: supplierId ?? '' })}
        />
      )}
      <TextField
        label="Unidad de compra*"
        placeholder="Ej. caja"
        autoCapitalize="none"
        value={fields.purchaseUnit}
        onChangeText={(purchaseUnit) => change({ purchaseUnit })}
        onSubmitEditing={form.submit}
      />
      <QuantityField
        label={`Trae (en ${unit})*`}
        placeholder="Ej. 12"
        unit={unit}
        {...quantityField('packSize')}
      />
      <MoneyTextField
        label="Costo por unidad de compra*"
        placeholder="Ej. 8000"
        allowDecimals
        value={fields.costPerPurchaseUnit}
        error={costProblem(fields.costPerPurchaseUnit)}
        onChangeText={(costPerPurchaseUnit) => change({ costPerPurchaseUnit })}
        onSubmitEditing={form.submit}
      />
      <FieldPair>
        <QuantityField
          label="Mínimo de pedido"
          unit={fields.purchaseUnit}
          placeholder="Opcional"
          {...quantityField('minOrderQty')}
        />
        <QuantityField
          label="Múltiplo de pedido"
          unit={fields.purchaseUnit}
          placeholder="Opcional"
          {...quantityField('orderMultiple')}
        />
      </FieldPair>
      <SwitchRow
        label="Proveedor preferido"
        value={fields.isPreferred}
        onValueChange={(isPreferred) => change({ isPreferred })}
      />
      <RecordActions
        submitLabel={link ? 'Guardar cambios' : 'Vincular'}
        form={form}
        deletion={link && DELETION}
      />
    </FormSheet>
  );
}

/**
 * Passed only when there is a link, so a new form gets undefined. It can stand below the component
 * because it is read at render, after the whole module has run.
 */
const DELETION = {
  title: 'Eliminar vínculo',
  message:
    'Este proveedor deja de aparecer al reponer este ingrediente, con su precio y su código.',
};
