import Package from 'lucide-react-native/icons/package';
import PackagePlus from 'lucide-react-native/icons/package-plus';
import { CatalogFormFooter } from '@/domain/catalog-forms/CatalogFormFooter';
import { CatalogSetupIntro } from '@/domain/catalog-forms/CatalogSetupIntro';
import type { BundleItem, BundleItemGroup, Product } from '@/domain/products/types';
import {
  Button,
  confirmDestructive,
  DetailRow,
  FormSection,
  FormSheet,
  Select,
  SwitchRow,
  Text,
  TextField,
} from '@/ui';
import { componentName } from './componentName';
import { useBundleItemForm } from './useBundleItemForm';

type BundleItemSheetProps = {
  /** The combo. */
  productId: string;
  /** Missing for a new one. */
  item?: BundleItem;
  candidates: readonly Product[];
  groups: readonly BundleItemGroup[];
  onClose: () => void;
};

export function BundleItemSheet({
  productId,
  item,
  candidates,
  groups,
  onClose,
}: BundleItemSheetProps) {
  const form = useBundleItemForm(productId, item, onClose);
  return (
    <FormSheet
      fullScreen
      title={item ? 'Editar componente' : 'Agregar componente'}
      footer={
        <CatalogFormFooter
          label={item ? 'Guardar cambios' : 'Agregar componente'}
          pending={form.isPending}
          disabled={form.isDeleting}
          error={form.error}
          onSubmit={form.submit}
          onClose={onClose}
        />
      }
      onClose={onClose}
    >
      <CatalogSetupIntro
        icon={PackagePlus}
        title="Armá lo que incluye tu combo"
        description="Elegí un producto y la cantidad incluida. Podés dejarlo fijo o vincularlo a un grupo de elección."
      />
      <FormSection icon={Package} title="Componente">
        {item ? (
          <DetailRow label="Producto" value={componentName(item)} />
        ) : (
          <Select
            label="Producto*"
            placeholder="Elegí un producto"
            value={form.childProductId}
            options={candidates.map(({ id, name }) => ({ value: id, label: name }))}
            onChange={(childProductId) => form.change({ childProductId })}
          />
        )}
        <TextField
          label="Cantidad"
          placeholder="1"
          keyboardType="number-pad"
          selectTextOnFocus
          value={form.quantity}
          onChangeText={(text) => form.change({ quantity: text.replace(/\D/g, '') })}
          onSubmitEditing={form.submit}
        />
        {groups.length > 0 ? (
          <Select
            label="Grupo de elección"
            placeholder={FIXED.label}
            value={form.groupId ?? FIXED.value}
            options={[FIXED, ...groups.map(({ id, name }) => ({ value: id, label: name }))]}
            onChange={(groupId) => form.change({ groupId: groupId || null })}
          />
        ) : null}
        <SwitchRow
          label="Componente opcional"
          hint="El cliente puede quitarlo del combo"
          value={form.optional}
          onValueChange={(optional) => form.change({ optional })}
        />
      </FormSection>
      {form.error ? (
        <Text variant="caption" tone="danger">
          {form.error}
        </Text>
      ) : null}
      {item ? (
        <Button
          title="Quitar del combo"
          variant="ghost"
          loading={form.isDeleting}
          disabled={form.isPending}
          onPress={() => confirmRemoval(form.remove)}
        />
      ) : null}
    </FormSheet>
  );
}

const FIXED = { value: '', label: 'Sin grupo (fijo)' };

const confirmRemoval = (onConfirm: () => void) =>
  confirmDestructive({
    title: 'Quitar del combo',
    message:
      'El combo deja de incluir este ítem. Si era el último de su grupo, el grupo queda vacío.',
    confirmLabel: 'Quitar',
    onConfirm,
  });
