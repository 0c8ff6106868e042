/*
 * Shows the form for a combo's choice group: a name and how many components the customer picks at
 * least and at most. As in BundleItemSheet, the hook holds the values, change takes one field at a
 * time and the remaining form object drives the sheet. The components themselves are linked to the
 * group from the component's form, not here.
 */
import ListChecks from 'lucide-react-native/icons/list-checks';
import MousePointerClick from 'lucide-react-native/icons/mouse-pointer-click';
import { CatalogFormSheet } from '@/domain/catalog/forms/CatalogFormSheet';
import { CatalogSetupIntro } from '@/domain/catalog/forms/CatalogSetupIntro';
import type { BundleItemGroup } from '@/domain/catalog/products/types';
import { FieldPair, FormSection, MoneyTextField, TextField } from '@/ui';
import { useComboGroupForm } from './useComboGroupForm';

type ComboGroupSheetProps = {
  /** The combo. */
  productId: string;
  /** Missing for a new one. */
  group?: BundleItemGroup;
  onClose: () => void;
};

/** A choice that the customer makes when buying the combo. */
export function ComboGroupSheet({ productId, group, onClose }: ComboGroupSheetProps) {
  // Both limits are text in fields; they become numbers in the hook's read, where they are also
  // compared with each other.
  const { fields, change, ...form } = useComboGroupForm(productId, group, onClose);
  return (
    <CatalogFormSheet
      title={group ? 'Editar grupo' : 'Nuevo grupo de elección'}
      submitLabel={group ? 'Guardar cambios' : 'Crear grupo'}
      form={form}
      deletion={group && DELETION}
      onClose={onClose}
    >
      <CatalogSetupIntro
        icon={MousePointerClick}
        title="Dejá que el cliente elija"
        description="Ej. Elegí tu bebida: mínimo 1 y máximo 1. Después vinculá los componentes que se podrán elegir."
      />
      <FormSection icon={ListChecks} title="Grupo de elección">
        <TextField
          label="Nombre del grupo*"
          placeholder="Ej. Elegí tu bebida"
          value={fields.name}
          onChangeText={(name) => change({ name })}
          onSubmitEditing={form.submit}
        />
        <FieldPair>
          <CountField
            label="Mínimo"
            value={fields.minSelect}
            onChange={(minSelect) => change({ minSelect })}
            onSubmit={form.submit}
          />
          <CountField
            label="Máximo"
            value={fields.maxSelect}
            onChange={(maxSelect) => change({ maxSelect })}
            onSubmit={form.submit}
          />
        </FieldPair>
      </FormSection>
    </CatalogFormSheet>
  );
}

type CountFieldProps = {
  label: string;
  /**
   * Text rather than a number, so that a field can be blank while someone is typing.
   */
  value: string;
  /**
   * Gets the field's text as it is typed, without any limit applied; the range is checked in
   * useComboGroupForm.
   */
  onChange: (digits: string) => void;
  onSubmit: () => void;
};

/**
 * Both limits share this field, so they look and submit alike. The placeholder is only a hint: a
 * blank field isn't read as 1.
 */
const CountField = ({ label, value, onChange, onSubmit }: CountFieldProps) => (
  <MoneyTextField
    label={label}
    placeholder="1"
    value={value}
    onChangeText={onChange}
    onSubmitEditing={onSubmit}
  />
);

/**
 * Handed over only for a saved group. Unlike the text for a component it sets no confirmLabel.
 */
const DELETION = {
  title: 'Eliminar grupo',
  message:
    'Se van también los ítems que tenía adentro, y el combo deja de ofrecer esa elección al vender.',
};
