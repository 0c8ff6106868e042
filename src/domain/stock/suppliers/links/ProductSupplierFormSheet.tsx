import { StyleSheet, View } from 'react-native';
import { typedQuantity } from '@/core/text/inventory';
import {
  Button,
  confirmDestructive,
  DetailRow,
  FormSheet,
  MoneyTextField,
  Select,
  SwitchRow,
  Text,
  TextField,
} from '@/ui';
import { space } from '@/ui/tokens';
import type { ProductSupplierLink, Supplier } from '../types';
import { useSupplierLinkSheet } from './useSupplierLinkSheet';

type ProductSupplierFormSheetProps = {
  itemId: string;
  /** The item's. */
  unit: string;
  /** Missing for a new one. */
  link?: ProductSupplierLink;
  suppliers: readonly Supplier[];
  onClose: () => void;
};

export function ProductSupplierFormSheet({
  itemId,
  unit,
  link,
  suppliers,
  onClose,
}: ProductSupplierFormSheetProps) {
  const form = useSupplierLinkSheet(itemId, link, onClose);
  const quantityField = (name: 'packSize' | 'minOrderQty' | 'orderMultiple') => ({
    keyboardType: 'decimal-pad' as const,
    value: form[name],
    onChangeText: (text: string) => form.change({ [name]: typedQuantity(text) }),
    onSubmitEditing: form.submit,
  });
  return (
    <FormSheet title={link ? 'Editar proveedor' : 'Vincular proveedor'} onClose={onClose}>
      {link ? (
        <DetailRow label="Proveedor" value={link.supplierName || 'Proveedor'} />
      ) : (
        <Select
          label="Proveedor*"
          placeholder="Elegí un proveedor"
          value={form.supplierId}
          options={suppliers.map(({ id, name }) => ({ value: id, label: name }))}
          onChange={(supplierId) => form.change({ supplierId: supplierId ?? '' })}
        />
      )}
      <TextField
        label="Unidad de compra*"
        placeholder="Ej. caja"
        autoCapitalize="none"
        value={form.purchaseUnit}
        onChangeText={(purchaseUnit) => form.change({ purchaseUnit })}
        onSubmitEditing={form.submit}
      />
      <TextField label={`Trae (en ${unit})*`} placeholder="Ej. 12" {...quantityField('packSize')} />
      <MoneyTextField
        label="Costo por unidad de compra*"
        placeholder="Ej. 8000"
        allowDecimals
        value={form.costPerPurchaseUnit}
        onChangeText={(costPerPurchaseUnit) => form.change({ costPerPurchaseUnit })}
        onSubmitEditing={form.submit}
      />
      <View style={styles.pair}>
        <View style={styles.half}>
          <TextField
            label="Mínimo de pedido"
            placeholder="Opcional"
            {...quantityField('minOrderQty')}
          />
        </View>
        <View style={styles.half}>
          <TextField
            label="Múltiplo de pedido"
            placeholder="Opcional"
            {...quantityField('orderMultiple')}
          />
        </View>
      </View>
      <SwitchRow
        label="Proveedor preferido"
        value={form.isPreferred}
        onValueChange={(isPreferred) => form.change({ isPreferred })}
      />
      <Button
        title={link ? 'Guardar cambios' : 'Vincular'}
        loading={form.isPending}
        disabled={form.isDeleting}
        onPress={form.submit}
      />
      {form.error ? (
        <Text role="alert" aria-live="polite" variant="caption" tone="danger">
          {form.error}
        </Text>
      ) : null}
      {link ? (
        <Button
          title="Eliminar vínculo"
          variant="ghost"
          loading={form.isDeleting}
          disabled={form.isPending}
          onPress={() => confirmDeleting(form.remove)}
        />
      ) : null}
    </FormSheet>
  );
}

const confirmDeleting = (onConfirm: () => void) =>
  confirmDestructive({
    title: 'Eliminar vínculo',
    message:
      'Este proveedor deja de aparecer al reponer este ingrediente, con su precio y su código.',
    confirmLabel: 'Eliminar',
    onConfirm,
  });

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', alignItems: 'flex-end', gap: space.md },
  half: { flex: 1 },
});
