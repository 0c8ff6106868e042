/*
 * Asks how many batches of the picked recipe to make, previews what that does to the stock and
 * submits the run. The parent owns the typed text, while the error and the pending state live
 * here. A run that comes back goes to onDone, and without one the form stays as it is.
 */
import { useState } from 'react';
import { useCan, useCanAny } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { PickedContextBar } from '@/domain/stock/inventory/picker/PickedContextBar';
import { Button, QuantityField, Text } from '@/ui';
import { ingredientCount } from '../ingredientCount';
import { useRunProductionForm } from '../productionForms';
import { typedNumber } from '../productionInput';
import type { ProductionRecipe, ProductionRun } from '../types';
import { RunPreview } from './RunPreview';

type RecipeRunProps = {
  recipe: ProductionRecipe;
  batches: string;
  onChangeBatches: (batches: string) => void;
  onDone: (run: ProductionRun) => void;
  /** For another recipe. */
  onLeave: () => void;
};

/** The chosen recipe, and how many batches of it are made. */
export function RecipeRun({ recipe, batches, onChangeBatches, onDone, onLeave }: RecipeRunProps) {
  // Either permission is enough to run. Seeing the preview hangs on a separate one, so somebody
  // may run a recipe without being shown the stock.
  const mayRun = useCanAny([PERMISSIONS.CATALOG_COMPOSITE_MANAGE, PERMISSIONS.INVENTORY_ADJUST]);
  const maySeeStock = useCan(PERMISSIONS.INVENTORY_VIEW);
  const isMounted = useIsMounted();
  // The form hook may call this after a wait, when the screen could be gone, hence the check
  // before leaving.
  const { submit, isPending } = useRunProductionForm(() => isMounted() && onLeave());
  const [error, setError] = useState<string>();

  // A blank field means one batch, for the preview as well as for the run, so both go by the same
  // number.
  const multiplier = batches.trim() || '1';

  async function execute() {
    // Written as a negated comparison so that NaN is refused along with 0 and negatives; a plain
    // "at most 0" would let NaN through.
    if (!(typedNumber(multiplier) > 0)) return setError('Poné cuántos lotes, más de 0.');
    const run = await submit({ mode: 'recipe', recipeId: recipe.id, multiplier });
    if (run && isMounted()) onDone(run);
  }

  return (
    <>
      <PickedContextBar
        name={recipe.name}
        detail={`${ingredientCount(recipe)} en la receta`}
        // What the run has done to the stock is shown here.
        disabled={isPending}
        onChange={onLeave}
      />
      <QuantityField
        label="Multiplicador (lotes)"
        placeholder="Ej. 2"
        unit="lotes"
        inParts
        value={batches}
        error={error}
        editable={!isPending}
        onChangeText={(text) => {
          // The message was about the old text, so it goes with the first change.
          setError(undefined);
          onChangeBatches(text);
        }}
      />
      {maySeeStock ? <RunPreview recipe={recipe} batches={typedNumber(multiplier) || 0} /> : null}
      {mayRun ? (
        <Button title="Ejecutar producción" loading={isPending} onPress={() => void execute()} />
      ) : (
        <Text variant="caption" tone="faint">
          Tu rol puede ver las recetas, pero no ejecutar producciones.
        </Text>
      )}
    </>
  );
}
