/*
 * Lists the ingredients of a variant's recipe and lets a user with the right permission add, edit
 * or remove them. The lines come from a query, and useIngredients adds to them the names, units
 * and stock items. Adding and editing go through one sheet, whose state lives here; a removal goes
 * from the row through a confirmation to the mutation, and a failed one is told above the rows.
 * The cost stands below the lines and is hidden with them when the recipe is empty.
 */
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { View } from 'react-native';
import { extractErrorMessage } from '@/core/errors/errorMessage';
import { failureOf } from '@/core/errors/failure';
import { useCanAny } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { STOCK_TONE, stockHealth } from '@/domain/stock/inventory/stockHealth';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { wastePercent } from '@/domain/stock/recipes/editor/recipeLineInput';
import { useIngredients } from '@/domain/stock/recipes/editor/useIngredients';
import { useDeleteRecipeLine, useRecipeLines } from '@/domain/stock/recipes/recipeQueries';
import { DELETED_LABEL, RECIPE_EMPTY_HINT } from '@/domain/stock/recipes/recipeTexts';
import type { RecipeLine } from '@/domain/stock/recipes/types';
import { Button, Callout, confirmDestructive, StateView } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { RecipeCost } from './RecipeCost';
import { RecipeLineRow } from './RecipeLineRow';
import { RecipeLineSheet } from './RecipeLineSheet';

/**
 * One shared array, so the fallback is the same object on each render. A new one each time would
 * look like changed data to code that compares by reference.
 */
const NO_LINES: readonly RecipeLine[] = [];

/** What one variant consumes, and what that costs. */
export function RecipeEditor({ variantId }: { variantId: string }) {
  const recipe = useRecipeLines(variantId);
  const removing = useDeleteRecipeLine(variantId);
  // Either of the two permissions is enough. Without both, the lines stay readable but the buttons
  // are gone.
  const mayEdit = useCanAny([PERMISSIONS.CATALOG_EDIT_PRODUCT, PERMISSIONS.CATALOG_RECIPES_MANAGE]);
  // Null means closed, 'new' an empty form, and a line the form for that line.
  const [sheet, setSheet] = useState<RecipeLine | 'new' | null>(null);
  const lines = recipe.data ?? NO_LINES;
  const { offered, candidates, ingredientOf, latestOf } = useIngredients(variantId, lines);
  const add = () => setSheet('new');
  // A removal may be done although its answer was lost.
  const hasFailedRemoval = removing.isError && lines.some(({ id }) => id === removing.variables);
  return (
    <View style={{ gap: space.md }}>
      {mayEdit && lines.length > 0 ? (
        <Button
          title="Agregar ingrediente"
          variant="secondary"
          leading={<Plus size={18} color={colors.text} />}
          onPress={add}
        />
      ) : null}
      <StateView
        loading={recipe.isPending}
        error={recipe.isLoadingError}
        onRetry={recipe.refetch}
        skeletonRows={3}
        empty={lines.length === 0}
        emptyLabel={RECIPE_EMPTY_HINT}
        emptyAction={
          mayEdit ? (
            <Button title="Agregar primer ingrediente" fullWidth={false} onPress={add} />
          ) : null
        }
      >
        {hasFailedRemoval ? (
          <Callout
            variant="danger"
            {...failureOf(removing.error, { title: 'No se pudo quitar el ingrediente' })}
          />
        ) : null}
        {lines.map((line) => {
          // The mark of a deleted item comes before the stock level. A line without a known item
          // gets no badge.
          const { item, name, unit, isDeleted } = ingredientOf(line);
          return (
            <RecipeLineRow
              key={line.id}
              name={name}
              quantity={line.quantityRequired}
              unit={unit}
              wastePercent={wastePercent(line.wasteFactor)}
              stockBadge={isDeleted ? DELETED : item && stockBadge(item)}
              editable={mayEdit}
              disabled={removing.isPending}
              onEdit={() => {
                setSheet(line);
                // The sheet opens at once with the line as it is listed, while the list is read
                // again. Each render passes the line through latestOf, so the sheet isn't bound to
                // the copy that was pressed.
                void recipe.refetch();
              }}
              onDelete={() => confirmRemoval(name, () => removing.mutate(line.id))}
            />
          );
        })}
        <RecipeCost variantId={variantId} />
      </StateView>
      {sheet ? (
        <RecipeLineSheet
          variantId={variantId}
          line={sheet === 'new' ? undefined : latestOf(sheet)}
          candidates={candidates}
          itemsLoading={offered.isPending}
          itemsError={offered.isLoadingError ? extractErrorMessage(offered.error) : null}
          onRetryItems={offered.refetch}
          onClose={() => setSheet(null)}
        />
      ) : null}
    </View>
  );
}

const DELETED = { label: DELETED_LABEL, color: colors.danger };

/**
 * A level without a label gives undefined, and the row then leaves the badge out.
 */
function stockBadge(item: InventoryItem) {
  const { level, badgeLabel } = stockHealth(item);
  return badgeLabel ? { label: badgeLabel, color: STOCK_TONE[level] } : undefined;
}

/**
 * The mutation is passed in as onConfirm and is not started here, so a press on "Quitar" alone
 * removes nothing.
 */
const confirmRemoval = (name: string, onConfirm: () => void) =>
  confirmDestructive({
    title: `Quitar ${name} de la receta`,
    message: 'Dejará de descontarse del inventario cuando vendas este producto.',
    confirmLabel: 'Quitar ingrediente',
    onConfirm,
  });
