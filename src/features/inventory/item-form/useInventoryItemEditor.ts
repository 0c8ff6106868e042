/*
 * Binds the item fields to useRecordSheet for creating and editing alike; whether item is given
 * decides which of the two it is.
 */
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { costProblem } from '@/domain/stock/inventory/costProblem';
import { inventoryItemWrites } from '@/domain/stock/inventory/inventoryWrites';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { fieldsOf, itemInput, itemProblem } from './itemFields';

type ItemEditor = {
  /** Missing for a new one. */
  item?: InventoryItem;
  /** Told what was saved, if anything. */
  onDone: (item?: InventoryItem) => void;
  onDeleted?: () => void;
};

export function useInventoryItemEditor({ item, onDone, onDeleted }: ItemEditor) {
  return useRecordSheet({
    record: item,
    writes: inventoryItemWrites,
    fields: fieldsOf(item),
    // Yields the first problem found, or else the input to send. The order matters to
    // ItemFormSheet, which repeats it to pick a section.
    read: (fields) =>
      itemProblem(fields) ?? costProblem(fields.unitCost) ?? itemInput(fields, !item),
    // Called with no argument, so onDone can tell closing from saving.
    onClose: () => onDone(),
    onSaved: onDone,
    onDeleted,
    texts: {
      created: 'Ingrediente creado',
      changed: 'Ingrediente actualizado',
      notCreated: 'No se pudo guardar. Tus datos se conservan.',
      notChanged: 'No se pudo guardar. Tus datos se conservan.',
      notDeleted: 'No se pudo eliminar el ingrediente.',
    },
  });
}
