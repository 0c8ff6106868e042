/*
 * Lays out the fields for one recipe line. Values, candidates, failure and submit all belong to
 * the form state passed in, so this part can be taken off the screen without losing what was
 * typed.
 */
import { RecipeLineFields } from '@/domain/stock/recipes/editor/RecipeLineFields';
import type { RecipeLineFormState } from '@/domain/stock/recipes/editor/useRecipeLineForm';
import { Button, FailureNote, Select, TextField } from '@/ui';

type RecipeLineFormProps = {
  form: RecipeLineFormState;
  /** Of an ingredient that the recipe already has: it can't become another one. */
  itemName?: string;
  /**
   * When missing, the button that leads to a new item is not shown.
   */
  onCreateItem?: () => void;
};

/**
 * The presence of itemName picks the mode: undefined gives a list to choose from and "Agregar", a
 * name gives a read-only field and "Guardar cambios".
 */
export const RecipeLineForm = ({ form, itemName, onCreateItem }: RecipeLineFormProps) => (
  <>
    {itemName === undefined ? (
      <Select
        label="Ingrediente*"
        placeholder="Elegí un ingrediente"
        value={form.itemId}
        options={form.candidates.map(({ id, name, unit }) => ({
          value: id,
          label: `${name} (${unit})`,
        }))}
        onChange={form.chooseItem}
      />
    ) : (
      <TextField label="Ingrediente" value={itemName} editable={false} />
    )}
    {onCreateItem ? (
      <Button title="Crear otro insumo en Inventario" variant="ghost" onPress={onCreateItem} />
    ) : null}
    <RecipeLineFields form={form} placeholders={PLACEHOLDERS} />
    <FailureNote failure={form.failure} />
    <Button
      title={itemName === undefined ? 'Agregar' : 'Guardar cambios'}
      loading={form.isPending}
      onPress={form.submit}
    />
  </>
);

const PLACEHOLDERS = { quantity: 'Ej. 0,25', waste: 'Opcional (ej. 10)' };
