import { touchedOnly } from '@/core/forms/touchedOnly';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { wholePesosText } from '@/core/money/wholePesosText';
import { plainQuantity } from '@/core/text/quantity';
import { useProvisionResaleStock } from '@/domain/stock/inventory/inventoryWrites';
import type { InventoryItem } from '@/domain/stock/inventory/types';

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
    if (await send(() => saving.mutateAsync(stock))) reset();
  }

  return { ...fields, change, save: () => void save(), isPending: saving.isPending };
}
