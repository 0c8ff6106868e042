/*
 * Edits or creates one option of a group, including its stock. The option's own fields live in
 * `useModifierOptionForm`, while the stock section may hold an ingredient that was typed but not
 * yet added; it joins the sheet through `SheetParts`. One save button covers both, so the form
 * given to `CatalogFormSheet` is the hook's form with `submit` and `isPending` replaced. The stock
 * section writes back into the option's fields when a variant is linked or its price is taken
 * over.
 */
import Boxes from 'lucide-react-native/icons/boxes';
import Eye from 'lucide-react-native/icons/eye';
import Settings2 from 'lucide-react-native/icons/settings-2';
import Tag from 'lucide-react-native/icons/tag';
import { SheetParts, useSheetParts } from '@/core/forms/sheetParts';
import { CatalogFormSheet } from '@/domain/catalog/forms/CatalogFormSheet';
import {
  Callout,
  FormCollapsible,
  FormSection,
  MoneyTextField,
  SwitchRow,
  Text,
  TextField,
} from '@/ui';
import { OptionStock } from './components/OptionStock';
import { type ModifierOptionFormProps, useModifierOptionForm } from './useModifierOptionForm';

export function OptionFormSheet(props: ModifierOptionFormProps) {
  const { option, onClose } = props;
  const { fields, change, ...rest } = useModifierOptionForm(props);
  const recipe = useSheetParts();
  // The spread has to come first, or the hook's own `submit` and `isPending` would win over the
  // two below.
  const form = {
    ...rest,
    // The option's submit is handed to `saveThen` rather than called here, so a half-typed
    // ingredient can hold it back: a quantity without an ingredient keeps the sheet open. The text
    // fields must use `form.submit` as well, because `rest.submit` would save the option and pass
    // over the ingredient.
    submit: () => void recipe.saveThen(rest.submit),
    isPending: rest.isPending || recipe.isSaving,
  };
  // Opens the additional settings for an option that already uses them, so that filled-in values
  // aren't hidden behind a closed heading. The sections for availability and inventory follow the
  // same idea, opening for an inactive option and for a linked variant.
  const hasDetails = Boolean(
    fields.description || fields.label || fields.linkedVariantId || fields.isDefault,
  );
  return (
    <CatalogFormSheet
      title={option ? 'Editar opción' : 'Nueva opción'}
      submitLabel={option ? 'Guardar cambios' : 'Agregar opción'}
      form={form}
      deletion={option && DELETION}
      onClose={onClose}
    >
      <Callout
        title="Una opción dentro del grupo"
        description="Ejemplo: «Extra queso» con recargo o «Ketchup» sin recargo. Cuántas opciones incluye cada producto se configura en sus propias reglas."
      />
      <FormSection icon={Tag} title="Nombre y recargo">
        <TextField
          label="Nombre*"
          placeholder="Ej. Extra queso o sin cebolla"
          autoFocus={!option}
          value={fields.name}
          onChangeText={(name) => change({ name })}
          onSubmitEditing={form.submit}
        />
        <MoneyTextField
          label="Recargo por elegir esta opción"
          placeholder="0"
          keyboardType="numbers-and-punctuation"
          allowNegative
          value={fields.priceDelta}
          onChangeText={(priceDelta) => change({ priceDelta })}
          onSubmitEditing={form.submit}
        />
        <Text variant="caption" tone="faint">
          Se suma al precio del producto. Puede ser negativo (descuento) o 0.
        </Text>
      </FormSection>
      <FormCollapsible
        icon={Settings2}
        title="Configuración adicional · opcional"
        defaultOpen={hasDetails}
      >
        <TextField
          label="Descripción · opcional"
          placeholder="Opcional"
          value={fields.description}
          onChangeText={(description) => change({ description })}
        />
        <TextField
          label="Etiqueta corta"
          placeholder="Ej. chica (opcional)"
          value={fields.label}
          onChangeText={(label) => change({ label })}
        />
        <SwitchRow
          label="Preseleccionada en el POS"
          hint="El cliente o cajero la verá elegida desde el inicio. Actívalo solo si corresponde."
          value={fields.isDefault}
          onValueChange={(isDefault) => change({ isDefault })}
        />
      </FormCollapsible>
      <FormCollapsible
        icon={Eye}
        title="Disponibilidad de la opción"
        defaultOpen={!fields.isActive}
      >
        <SwitchRow
          label="Opción activa"
          hint="Disponible para vender (desactivala para ocultarla sin borrar)"
          value={fields.isActive}
          onValueChange={(isActive) => change({ isActive })}
        />
      </FormCollapsible>
      <FormCollapsible
        icon={Boxes}
        title="Inventario de esta opción"
        defaultOpen={fields.linkedVariantId !== ''}
      >
        <SheetParts value={recipe.parts}>
          <OptionStock
            optionId={option?.id}
            linkedVariantId={fields.linkedVariantId}
            onLink={(linkedVariantId) => change({ linkedVariantId })}
            onUsePrice={(priceDelta) => change({ priceDelta })}
          />
        </SheetParts>
      </FormCollapsible>
    </CatalogFormSheet>
  );
}

/**
 * Passed only for an existing option, since a new one has nothing to delete.
 */
const DELETION = {
  title: 'Eliminar opción',
  message:
    'Deja de ofrecerse en todos los productos que usan este grupo. Los pedidos ya hechos con ella no cambian.',
};
