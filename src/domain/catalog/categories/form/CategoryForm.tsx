/*
 * Draws the sheet in which a category is created or edited. The hook useCategoryForm holds the
 * field values and saves them; the inputs show values from `fields` and report new ones through
 * `change`. Whether `category` is given decides the title, the button's label and whether deletion
 * is offered. The one state kept here is whether a picture is uploading, which blocks submitting
 * from the name field and marks the sheet as busy.
 */
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Palette from 'lucide-react-native/icons/palette';
import Printer from 'lucide-react-native/icons/printer';
import Shapes from 'lucide-react-native/icons/shapes';
import Tag from 'lucide-react-native/icons/tag';
import { useState } from 'react';
import { View } from 'react-native';
import {
  FormCollapsible,
  FormSection,
  MoneyTextField,
  Select,
  SwitchRow,
  Text,
  TextField,
} from '@/ui';
import { space } from '@/ui/tokens';
import { CatalogFormSheet } from '../../forms/CatalogFormSheet';
import { CatalogSetupIntro } from '../../forms/CatalogSetupIntro';
import { ImagePickerField } from '../../pictures/ImagePickerField';
import type { Category } from '../types';
import { ColorPicker } from './ColorPicker';
import { useCategoryForm } from './useCategoryForm';

type CategoryFormProps = {
  /** Missing for a new one. */
  category?: Category;
  /** What a new one is called at first. */
  name?: string;
  /** Those that it may lie in. */
  categories: readonly Category[];
  onClose: () => void;
  /**
   * Called for a new category only, before onClose; saving an existing one calls just onClose.
   */
  onCreated?: (category: Category) => void;
};

/**
 * `endings` gathers onClose and onCreated for the hook. `categories` has to hold the subcategories
 * as well as the main ones: isParent looks there for children of this category, and without them
 * the form would offer to nest a category that has its own.
 */
export function CategoryForm({ category, name, categories, ...endings }: CategoryFormProps) {
  // A change names just the fields it sets, as in change({ name }). `form` is the rest of what the
  // hook returns and goes to the sheet whole.
  const { fields, change, ...form } = useCategoryForm(category, name, endings);
  const [isUploading, setUploading] = useState(false);
  // Submitting from the keyboard doesn't go through the sheet's button, so the upload is checked
  // here too; otherwise the category could be saved before its new picture has arrived in
  // `iconUrl`.
  const submit = () => isUploading || form.submit();
  // The parents on offer are main categories other than this one. With Jugos inside Bebidas, a new
  // category can go into Bebidas but not into Jugos, and editing Bebidas shows a note in place of
  // the choice. The collapsible parts start open only when the category already has something in
  // them: a priority of 0 and a blank station leave the printing part closed.
  return (
    <CatalogFormSheet
      title={category ? 'Editar categoría' : 'Nueva categoría'}
      submitLabel={category ? 'Guardar cambios' : 'Crear categoría'}
      form={form}
      deletion={category && DELETION}
      isBusy={isUploading}
      onClose={endings.onClose}
    >
      <CatalogSetupIntro
        icon={Shapes}
        title="Organizá tus productos"
        description="Una categoría agrupa productos, como Bebidas o Hamburguesas. Después elegís esta categoría al crear o editar cada producto."
      />
      <FormSection icon={Tag} title="Datos">
        <TextField
          label="Nombre*"
          placeholder="Ej. Bebidas"
          value={fields.name}
          onChangeText={(name) => change({ name })}
          onSubmitEditing={submit}
        />
        {isParent(category, categories) ? (
          <Text variant="caption" tone="muted">
            Esta categoría ya agrupa subcategorías, por eso se mantiene como categoría principal.
          </Text>
        ) : (
          <Select
            label="Dentro de otra categoría · opcional"
            placeholder="Categoría independiente"
            allowClear
            value={fields.parentId}
            options={categories
              .filter(({ id, parentId }) => !parentId && id !== category?.id)
              .map((parent) => ({ value: parent.id, label: parent.name }))}
            onChange={(parentId) => change({ parentId })}
          />
        )}
        <TextField
          label="Descripción"
          placeholder="Opcional"
          multiline
          value={fields.description}
          onChangeText={(description) => change({ description })}
        />
      </FormSection>
      <FormCollapsible
        icon={Palette}
        title="Color e imagen · opcional"
        defaultOpen={Boolean(category?.color || category?.iconUrl)}
      >
        <ColorPicker value={fields.color} onChange={(color) => change({ color })} />
        <ImagePickerField
          folder="categories"
          label="Ícono (cuadrado, opcional)"
          value={fields.iconUrl}
          onChange={(iconUrl) => change({ iconUrl })}
          onUploading={setUploading}
        />
      </FormCollapsible>
      <FormCollapsible
        icon={Printer}
        title="Impresión y cocina · opcional"
        defaultOpen={Boolean(category?.printStation?.trim() || category?.ticketPriority)}
      >
        <MoneyTextField
          label="Prioridad de impresión"
          placeholder="0"
          value={fields.ticketPriority}
          onChangeText={(ticketPriority) => change({ ticketPriority })}
        />
        <View style={{ gap: space.xs }}>
          <TextField
            label="Estación de preparación"
            placeholder="Ej. COCINA, BAR, PARRILLA"
            autoCapitalize="characters"
            value={fields.printStation}
            onChangeText={(printStation) => change({ printStation })}
          />
          <Text variant="caption" tone="faint">
            Rutea la comanda de estos productos a la impresora de esa estación. Vacío = comanda de
            cocina.
          </Text>
        </View>
      </FormCollapsible>
      <FormSection icon={CircleCheck} title="Estado">
        <SwitchRow
          label="Categoría activa"
          hint="Se muestra en los filtros del local y la tienda. Ocultarla no desactiva sus productos."
          value={fields.isActive}
          onValueChange={(isActive) => change({ isActive })}
        />
      </FormSection>
    </CatalogFormSheet>
  );
}

/** There are only two levels. */
const isParent = (category: Category | undefined, categories: readonly Category[]) =>
  category !== undefined &&
  !category.parentId &&
  categories.some(({ parentId }) => parentId === category.id);

/**
 * Passed to the sheet only for an existing category, as a new one has nothing to delete.
 */
const DELETION = {
  title: 'Eliminar categoría',
  message:
    'Los productos que tenía quedan sin categoría: dejan de aparecer agrupados en el menú y en la terminal hasta que les asignes otra.',
};
