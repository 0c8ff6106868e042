import { router, useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';
import type { ErrorMessage } from '@/core/errors/errorMessage';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import type { RecipeLine } from '@/domain/stock/recipes/types';
import { Button, Callout, FormSheet } from '@/ui';
import { RecipeLineForm } from './RecipeLineForm';

type RecipeLineSheetProps = {
  variantId: string;
  /** Missing for a new ingredient. */
  line?: RecipeLine;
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
  const { isAway, createItem } = useNewItemDetour();
  const content = () => {
    if (itemsLoading) {
      return (
        <Callout
          title="Cargando insumos"
          description="Estamos preparando la lista para que elijas el ingrediente correcto."
        />
      );
    }
    if (!line && itemsError) {
      return (
        <>
          <Callout variant="danger" {...itemsError} />
          <Button title="Reintentar" onPress={onRetryItems} />
        </>
      );
    }
    if (!line && candidates.length === 0) {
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
    return (
      <RecipeLineForm
        variantId={variantId}
        line={line}
        candidates={candidates}
        onCreateItem={mayCreateItems && !line ? createItem : undefined}
        onDone={onClose}
      />
    );
  };
  return (
    <FormSheet
      fullScreen
      visible={!isAway}
      title={line ? 'Editar ingrediente' : 'Agregar ingrediente'}
      onClose={onClose}
    >
      {content()}
    </FormSheet>
  );
}

/** Leaves for the form of a new item, and shows the sheet again when its screen is back in focus. */
function useNewItemDetour() {
  const [isAway, setAway] = useState(false);
  useFocusEffect(useCallback(() => setAway(false), []));
  const createItem = () => {
    setAway(true);
    router.push('/inventory/new');
  };
  return { isAway, createItem };
}
