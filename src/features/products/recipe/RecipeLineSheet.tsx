/*
 * Opens the form for a new or an existing recipe line in a full-screen sheet, and shows a notice
 * instead while the form can't be used yet. The form state is created here and handed to
 * RecipeLineForm, and a finished save closes the sheet through onDone. Someone who may manage
 * inventory can leave to create an item and come back to the same form.
 */
import type { ErrorMessage } from '@/core/errors/errorMessage';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { awaitNewIngredient } from '@/domain/stock/recipes/editor/newIngredient';
import type { KnownRecipeLine } from '@/domain/stock/recipes/editor/useIngredients';
import { useRecipeLineForm } from '@/domain/stock/recipes/editor/useRecipeLineForm';
import { useDetour } from '@/shell/useDetour';
import { Button, Callout, FormSheet } from '@/ui';
import { RecipeLineForm } from './RecipeLineForm';

type RecipeLineSheetProps = {
  variantId: string;
  /** Missing for a new ingredient. */
  line?: KnownRecipeLine;
  candidates: readonly InventoryItem[];
  itemsLoading: boolean;
  itemsError: ErrorMessage | null;
  onRetryItems: () => void;
  onClose: () => void;
};

export function RecipeLineSheet({
  variantId,
  line,
  candidates,
  itemsLoading,
  itemsError,
  onRetryItems,
  onClose,
}: RecipeLineSheetProps) {
  const mayCreateItems = useCan(PERMISSIONS.INVENTORY_ITEM_MANAGE);
  // Here, and not in the form: what was typed outlives the way to a new item and back.
  const form = useRecipeLineForm({ variantId, line, candidates, onDone: onClose });
  // While the user is away the sheet is just hidden. It stays mounted, and the form state with it.
  const { isAway, leaveFor } = useDetour();
  const createItem = () => {
    // The form's callback is handed over before leaving, so it is already waiting when the new
    // item is created.
    awaitNewIngredient(form.chooseNew);
    leaveFor('/inventory/new');
  };
  // The order matters: an error or an empty list means something only after loading has ended.
  const content = () => {
    if (itemsLoading) {
      return (
        <Callout
          title="Cargando insumos"
          description="Estamos preparando la lista para que elijas el ingrediente correcto."
        />
      );
    }
    // Only a new line needs the list of items. An existing one has its ingredient already, so
    // neither this error nor an empty list blocks its editing.
    if (!line && itemsError) {
      return (
        <>
          <Callout variant="danger" {...itemsError} />
          <Button title="Reintentar" onPress={onRetryItems} />
        </>
      );
    }
    if (!line && form.candidates.length === 0) {
      return (
        <>
          <Callout
            title="No hay insumos para elegir"
            description={`Las recetas usan insumos de Inventario, como harina, aceite o queso. ${
              mayCreateItems
                ? 'Crea uno y volverás aquí para agregarlo a la receta.'
                : 'Pide a alguien con permiso de inventario que cree el primero.'
            }`}
          />
          {mayCreateItems ? (
            <Button title="Crear insumo en Inventario" onPress={createItem} />
          ) : null}
        </>
      );
    }
    // For an existing line the name fixes the ingredient, and the way to a new item is withheld,
    // as there is nothing to choose.
    return (
      <RecipeLineForm
        form={form}
        itemName={line?.name}
        onCreateItem={mayCreateItems && !line ? createItem : undefined}
      />
    );
  };
  return (
    <FormSheet
      fullScreen
      visible={!isAway}
      title={line ? 'Editar ingrediente' : 'Agregar ingrediente'}
      hasWork={form.isChanged}
      onClose={onClose}
    >
      {content()}
    </FormSheet>
  );
}
