import { showErrorToast } from '@/core/errors/errorToast';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { addToast } from '@/core/notices/addToast';
import { costProblem } from '@/domain/stock/inventory/costProblem';
import {
  inventoryItemWrites,
  useRestoreInventoryItem,
} from '@/domain/stock/inventory/inventoryWrites';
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
  const { mutateAsync: restore } = useRestoreInventoryItem();

  async function bringBack(id: string) {
    try {
      await restore(id);
      addToast({ title: 'Ingrediente restaurado', color: 'success' });
    } catch (error) {
      showErrorToast(error);
    }
  }

  return useRecordSheet({
    record: item,
    writes: inventoryItemWrites,
    fields: fieldsOf(item),
    read: (fields) =>
      itemProblem(fields) ?? costProblem(fields.unitCost) ?? itemInput(fields, !item),
    onClose: () => onDone(),
    onSaved: onDone,
    onDeleted() {
      if (!item) return;
      addToast({
        title: 'Ingrediente eliminado',
        description: item.name,
        action: { label: 'Deshacer', onPress: () => void bringBack(item.id) },
      });
      onDeleted?.();
    },
    texts: {
      created: 'Ingrediente creado',
      changed: 'Ingrediente actualizado',
      notCreated: 'No se pudo guardar. Tus datos se conservan.',
      notChanged: 'No se pudo guardar. Tus datos se conservan.',
      notDeleted: 'No se pudo eliminar el ingrediente.',
    },
  });
}
