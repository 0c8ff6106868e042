import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { readNow } from '@/core/cache/readNow';
import { touchedOnly } from '@/core/forms/touchedOnly';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { wholePesosText } from '@/core/money/wholePesosText';
import { plainQuantity } from '@/core/text/quantity';
import { backingPath } from '@/domain/stock/inventory/inventoryQueries';
import { useProvisionResaleStock } from '@/domain/stock/inventory/inventoryWrites';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { recipeLinesQuery } from '@/domain/stock/recipes/recipeQueries';

const UNIT = 'unidad';

/** The settings of a stock that is counted in units. */
export function useResaleForm(
  variantId: string,
  backing: InventoryItem | null,
  send: (write: () => Promise<unknown>) => Promise<boolean>,
) {
  const { fields, changes, change, reset } = useRecordForm({
    initialQuantity: '',
    unit: backing?.unit || UNIT,
    unitCost: wholePesosText(backing?.unitCost),
    reorderPoint: plainQuantity(backing?.reorderPoint ?? ''),
    requiresOpeningCount: backing?.requiresOpeningCount ?? false,
  });
  const saving = useProvisionResaleStock();
  const client = useQueryClient();

  async function save() {
    const settings = {
      unitCost: fields.unitCost || null,
      reorderPoint: plainQuantity(fields.reorderPoint) || null,
      requiresOpeningCount: fields.requiresOpeningCount,
    };
    const stock = {
      variantId,
      unit: fields.unit.trim() || UNIT,
      ...(backing
        ? touchedOnly(settings, changes)
        : { ...settings, initialQuantity: plainQuantity(fields.initialQuantity) || undefined }),
    };
    const isSaved = await send(async () => {
      // Sales would take both. Once the recipe has been read, its warning takes the place of this form.
      if (!backing && (await hasRecipeByNow(client, variantId))) return;
      await saving.mutateAsync(stock);
    });
    if (isSaved) reset();
  }

  return { ...fields, change, save: () => void save(), isPending: saving.isPending };
}

/** A colleague may have begun one. The unit stock has a line there, too. */
async function hasRecipeByNow(client: QueryClient, variantId: string) {
  // Past the cache: the write goes by what the form has shown.
  const backing = await apiClient.get(backingPath(variantId)).json();
  if (backing) return false;
  const lines = await readNow(client, recipeLinesQuery(variantId));
  return lines.length > 0;
}
