import type { InventoryItem } from '@/domain/stock/inventory/types';
import { RecipeLineFields } from '@/domain/stock/recipes/editor/RecipeLineFields';
import { useRecipeLineForm } from '@/domain/stock/recipes/editor/useRecipeLineForm';
import type { RecipeLine } from '@/domain/stock/recipes/types';
import { Button, FailureNote, Select, TextField } from '@/ui';

type RecipeLineFormProps = {
  variantId: string;
  line?: RecipeLine;
  candidates: readonly InventoryItem[];
  onCreateItem?: () => void;
  onDone: () => void;
};

export function RecipeLineForm({ line, onCreateItem, ...props }: RecipeLineFormProps) {
  const form = useRecipeLineForm({ line, ...props });
  return (
    <>
      {line ? (
        <TextField label="Ingrediente" value={form.item?.name ?? 'Ingrediente'} editable={false} />
      ) : (
        <Select
          label="Ingrediente*"
          placeholder="Elegí un ingrediente"
          value={form.itemId}
          options={props.candidates.map(({ id, name, unit }) => ({
            value: id,
            label: `${name} (${unit})`,
          }))}
          onChange={form.chooseItem}
        />
      )}
      {onCreateItem ? (
        <Button title="Crear otro insumo en Inventario" variant="ghost" onPress={onCreateItem} />
      ) : null}
      <RecipeLineFields form={form} placeholders={PLACEHOLDERS} />
      <FailureNote failure={form.failure} />
      <Button
        title={line ? 'Guardar cambios' : 'Agregar'}
        loading={form.isPending}
        onPress={form.submit}
      />
    </>
  );
}

const PLACEHOLDERS = { quantity: 'Ej. 0,25', waste: 'Opcional (ej. 10)' };
