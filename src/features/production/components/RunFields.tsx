/*
 * Offers the batches field and the run button for a recipe known by its id, without a preview of
 * the stock. The text belongs to the parent and the error stays here. People without either of the
 * two permissions see a sentence in place of the button.
 */
import { useState } from 'react';
import { useCanAny } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useIsMounted } from '@/core/writes/useIsMounted';
import { Button, QuantityField, Text } from '@/ui';
import { useRunProductionForm } from '../productionForms';
import { typedNumber } from '../productionInput';
import type { ProductionRun } from '../types';

type RunFieldsProps = {
  recipeId: string;
  batches: string;
  onChangeBatches: (batches: string) => void;
  onDone: (run: ProductionRun) => void;
};

export function RunFields({ recipeId, batches, onChangeBatches, onDone }: RunFieldsProps) {
  const mayRun = useCanAny([PERMISSIONS.CATALOG_COMPOSITE_MANAGE, PERMISSIONS.INVENTORY_ADJUST]);
  const { submit, isPending } = useRunProductionForm();
  const [error, setError] = useState<string>();
  const isMounted = useIsMounted();

  async function execute() {
    // Blank or just spaces counts as one batch. What is submitted is the trimmed text, not the
    // parsed number.
    const multiplier = batches.trim() || '1';
    // NaN fails this test too, so text that is no number ends here and nothing is sent.
    if (!(typedNumber(multiplier) > 0)) return setError('Poné cuántos lotes, más de 0.');
    const run = await submit({ mode: 'recipe', recipeId, multiplier });
    // No run means there is nothing to report, and the typed batches remain for another try.
    if (run && isMounted()) onDone(run);
  }

  return (
    <>
      <QuantityField
        label="Multiplicador (lotes)"
        placeholder="Ej. 2"
        unit="lotes"
        inParts
        value={batches}
        error={error}
        editable={!isPending}
        onChangeText={(text) => {
          setError(undefined);
          onChangeBatches(text);
        }}
      />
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
