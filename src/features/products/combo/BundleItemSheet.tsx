/*
 * Shows the form for putting a product into a combo or for changing one already there; whether
 * item is given decides between the two. The values live in useBundleItemForm: the inputs show its
 * fields and send partial changes back through change, and the rest of what the hook returns goes
 * to CatalogFormSheet as form. The inputs check nothing themselves, since the hook's read does
 * that for all of them.
 */
import Package from 'lucide-react-native/icons/package';
import PackagePlus from 'lucide-react-native/icons/package-plus';
import { CatalogFormSheet } from '@/domain/catalog/forms/CatalogFormSheet';
import { CatalogSetupIntro } from '@/domain/catalog/forms/CatalogSetupIntro';
import type { BundleItem, BundleItemGroup, Product } from '@/domain/catalog/products/types';
import { DetailRow, FormSection, QuantityField, Select, SwitchRow } from '@/ui';
import { componentName } from './componentName';
import { useBundleItemForm } from './useBundleItemForm';

type BundleItemSheetProps = {
  /** The combo. */
  productId: string;
  /** Missing for a new one. */
  item?: BundleItem;
  /**
   * Offered only while adding: a saved component shows its product as plain text, so changing the
   * product means removing the component and adding another.
   */
  candidates: readonly Product[];
  /**
   * When empty, the group selector is left out and groupId in the form stays as it was.
   */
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
  // The rest object keeps submit, which the quantity field also calls from the keyboard.
  const { fields, change, ...form } = useBundleItemForm(productId, item, onClose);
  return (
    <CatalogFormSheet
      title={item ? 'Editar componente' : 'Agregar componente'}
      submitLabel={item ? 'Guardar cambios' : 'Agregar componente'}
      form={form}
      deletion={item && DELETION}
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
            value={fields.childProductId}
            options={candidates.map(({ id, name }) => ({ value: id, label: name }))}
            onChange={(childProductId) => change({ childProductId })}
          />
        )}
        <QuantityField
          label="Cantidad"
          placeholder="1"
          unit="unidad"
          value={fields.quantity}
          onChangeText={(quantity) => change({ quantity })}
          onSubmitEditing={form.submit}
        />
        {groups.length > 0 ? (
          <Select
            label="Grupo de elección"
            placeholder={FIXED.label}
            value={fields.groupId ?? FIXED.value}
            options={[FIXED, ...groups.map(({ id, name }) => ({ value: id, label: name }))]}
            onChange={(groupId) => change({ groupId: groupId || null })}
          />
        ) : null}
        <SwitchRow
          label="Componente opcional"
          hint="El cliente puede quitarlo del combo"
          value={fields.optional}
          onValueChange={(optional) => change({ optional })}
        />
      </FormSection>
    </CatalogFormSheet>
  );
}

/**
 * The entry for a component without a group. A null groupId is shown as this one, and its label
 * doubles as the placeholder.
 */
const FIXED = { value: '', label: 'Sin grupo (fijo)' };

/**
 * Passed only when item is given, so a new component has no deletion to confirm.
 */
const DELETION = {
  title: 'Quitar del combo',
  message:
    'El combo deja de incluir este ítem. Si era el último de su grupo, el grupo queda vacío.',
  confirmLabel: 'Quitar',
};
