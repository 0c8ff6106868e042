/*
 * Shows the ingredients an option uses and, for those who may manage modifiers, lets them add and
 * remove some. Two queries feed it: the recipe's lines hold ids and quantities, and the stock list
 * supplies the item behind each id. The recipe is essential and its failure replaces the content,
 * whereas a stock failure leaves the lines visible and takes away just the adding.
 */
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { showErrorToast } from '@/core/errors/errorToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import {
  useDeleteModifierOptionRecipe,
  useModifierOptionRecipes,
} from '@/domain/catalog/modifiers/optionRecipeQueries';
import { useAllInventoryItems } from '@/domain/stock/inventory/inventoryQueries';
import { Callout, FormSkeleton, RowSeparator, Text } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { space } from '@/ui/tokens';
import { AddIngredient } from './components/AddIngredient';
import { IngredientLine } from './components/IngredientLine';

/** What an option takes from the stock whenever it is sold. */
export const OptionRecipeSection = ({ optionId }: { optionId: string }) => (
  <View style={styles.section}>
    <Text variant="label" tone="faint">
      Ingredientes (receta)
    </Text>
    <Recipe optionId={optionId} />
  </View>
);

function Recipe({ optionId }: { optionId: string }) {
  const isManager = useCan(PERMISSIONS.CATALOG_MODIFIERS_MANAGE);
  const recipe = useModifierOptionRecipes(optionId);
  const stock = useAllInventoryItems({ kind: 'ingredient' });
  const removing = useDeleteModifierOptionRecipe(optionId);
  // Waits for both, or the lines would first appear without their items.
  if (recipe.isLoading || stock.isLoading) return <FormSkeleton rows={2} />;
  // Adding replaces a quantity, so nothing is added to a recipe that isn't in sight.
  if (!recipe.isSuccess) {
    return (
      <Callout
        variant="danger"
        title="No se pudo cargar la receta"
        action={{ label: 'Reintentar', onPress: () => void recipe.refetch() }}
      />
    );
  }
  const lines = recipe.data;
  const items = stock.data?.items ?? [];
  // The toast is the only place a failed removal is reported, and the catch keeps the rejected
  // promise from going unhandled.
  const remove = (id: string) => void removing.mutateAsync(id).catch(showErrorToast);
  // A line whose item can't be found is still drawn, with `item` undefined, so `IngredientLine`
  // must cope with that. One removal disables the buttons of all lines until it ends, as they
  // share a single mutation. Ingredients already in the recipe are kept out of `offered`: with
  // flour in a line, choosing flour again would replace its quantity instead of adding a second
  // line. The stock warning is for managers alone, since others have nothing to add.
  return (
    <>
      {lines.length > 0 ? (
        <SettlingRows order={lines.length}>
          {lines.map((line, index) => (
            <Fragment key={line.id}>
              {index > 0 ? <RowSeparator inset={0} /> : null}
              <IngredientLine
                line={line}
                item={items.find(({ id }) => id === line.inventoryItemId)}
                onRemove={isManager ? () => remove(line.id) : undefined}
                disabled={removing.isPending}
              />
            </Fragment>
          ))}
        </SettlingRows>
      ) : (
        <Text variant="caption" tone="muted">
          {isManager
            ? 'Sin ingredientes. Agregá insumos si esta opción descuenta stock al elegirse.'
            : 'Sin ingredientes.'}
        </Text>
      )}
      {isManager && stock.isError ? (
        <Callout
          variant="danger"
          title="No se pudieron cargar los insumos"
          description="Puede ser un tema de permisos: leer Inventario exige un permiso que administrar modificadores no incluye. Pedilo o probá de nuevo."
          action={{ label: 'Reintentar', onPress: () => void stock.refetch() }}
        />
      ) : null}
      {isManager && !stock.isError ? (
        <AddIngredient
          optionId={optionId}
          offered={items.filter(
            ({ id }) => !lines.some(({ inventoryItemId }) => inventoryItemId === id),
          )}
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({ section: { gap: space.md } });
