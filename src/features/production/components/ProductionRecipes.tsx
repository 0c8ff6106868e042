/*
 * Lists the production recipes, lets one be picked for a run and, with the right permission, lets
 * recipes be created and deleted. Picking goes up to the parent through onPick, while creating and
 * deleting are handled here. The form for a new recipe is mounted just while it is open, and a
 * deletion passes through a confirmation first.
 */
import Factory from 'lucide-react-native/icons/factory';
import Plus from 'lucide-react-native/icons/plus';
import { Fragment, useState } from 'react';
import { View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { pageState, useReadAtReturn } from '@/shell/pages/pageQuery';
import { Button, confirmDestructive, RowSeparator, StateView } from '@/ui';
import { colors } from '@/ui/tokens';
import { useManageProductionRecipe } from '../productionForms';
import { useProductionRecipes } from '../productionQueries';
import { RecipeFormSheet } from '../RecipeFormSheet';
import type { ProductionRecipe } from '../types';
import { RecipeRow } from './RecipeRow';

export function ProductionRecipes({ onPick }: { onPick: (recipe: ProductionRecipe) => void }) {
  const query = useProductionRecipes();
  useReadAtReturn(query);
  // Decides on both the create button and the delete handler. Without it the row gets no onDelete
  // and leaves its bin out.
  const mayManage = useCan(PERMISSIONS.CATALOG_COMPOSITE_MANAGE);
  // One flag serves the whole list: while a deletion is under way, the bins of the other rows are
  // disabled too.
  const { destroy, isDeleting } = useManageProductionRecipe();
  const [isCreating, setCreating] = useState(false);
  // Also empty before the first answer and after a failed one, so StateView is told about loading
  // and failure next to empty.
  const recipes = query.data ?? [];
  const state = pageState(query);
  return (
    <>
      {mayManage ? (
        <Button
          title="Nueva receta"
          variant="secondary"
          leading={<Plus size={18} color={colors.text} />}
          onPress={() => setCreating(true)}
        />
      ) : null}
      <StateView
        loading={state === 'loading'}
        error={state === 'failed'}
        errorLabel="No se pudieron cargar las recetas."
        onRetry={() => void query.refetch()}
        empty={recipes.length === 0}
        emptyIcon={Factory}
        emptyLabel="Todavía no hay recetas de producción."
      >
        <View>
          {recipes.map((recipe, index) => (
            <Fragment key={recipe.id}>
              {index > 0 ? <RowSeparator /> : null}
              <RecipeRow
                recipe={recipe}
                isBusy={isDeleting}
                onPick={() => onPick(recipe)}
                onDelete={
                  mayManage
                    ? () => confirmDeletion(recipe, () => void destroy(recipe.id))
                    : undefined
                }
              />
            </Fragment>
          ))}
        </View>
      </StateView>
      {isCreating ? <RecipeFormSheet onClose={() => setCreating(false)} /> : null}
    </>
  );
}

/**
 * Nothing is deleted by the press on the bin itself; destroy sits in onConfirm and waits for the
 * dialog.
 */
const confirmDeletion = ({ name }: ProductionRecipe, onConfirm: () => void) =>
  confirmDestructive({
    title: 'Eliminar receta',
    message: `Dejás de poder ejecutar "${name}". Las producciones ya hechas y los movimientos de stock que generaron se conservan.`,
    confirmLabel: 'Eliminar',
    onConfirm,
  });
