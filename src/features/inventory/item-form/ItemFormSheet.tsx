import { useState } from 'react';
import { CatalogFormSheet } from '@/domain/catalog/forms/CatalogFormSheet';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { useLeavePage } from '@/shell/pages/useLeavePage';
import { ChipGroup } from '@/ui';
import { InventoryItemFields } from './InventoryItemFields';
import { INVENTORY_FORM_SECTIONS, itemProblem } from './itemFields';
import { useInventoryItemEditor } from './useInventoryItemEditor';

type ItemFormSheetProps = { item: InventoryItem; onClose: () => void };

type Section = (typeof INVENTORY_FORM_SECTIONS)[number]['value'];

/** Edits an item over its own page. */
export function ItemFormSheet({ item, onClose }: ItemFormSheetProps) {
  const [section, setSection] = useState<Section>('0');
  // The page below is that of the deleted item.
  const onDeleted = useLeavePage('/inventory/stock');
  const form = useInventoryItemEditor({ item, onDone: onClose, onDeleted });
  const { fields, change } = form;
  function submit() {
    // The field that is missing must be in sight.
    if (itemProblem(fields)) setSection('0');
    form.submit();
  }
  return (
    <CatalogFormSheet
      title="Editar ingrediente"
      submitLabel="Guardar cambios"
      form={{ ...form, submit }}
      deletion={section === '2' && deletionOf(item)}
      scrollResetKey={section}
      onClose={onClose}
    >
      <ChipGroup
        value={section}
        options={INVENTORY_FORM_SECTIONS}
        disabled={form.isPending}
        onChange={setSection}
      />
      <InventoryItemFields
        section={Number(section)}
        fields={fields}
        change={change}
        isNew={false}
        onSubmit={submit}
      />
    </CatalogFormSheet>
  );
}

const deletionOf = ({ name }: InventoryItem) => ({
  title: 'Eliminar ingrediente',
  message: `"${name}" deja de aparecer al ajustar stock, en las recetas y al reponer. Su historial de movimientos se conserva, y podés deshacerlo desde el aviso.`,
});
