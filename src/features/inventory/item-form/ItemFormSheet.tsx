/*
 * Lets the user edit an existing item in a sheet, one section at a time, with chips to move
 * between them. The field values live in useInventoryItemEditor; they go down to
 * InventoryItemFields and also to NumbersWarning, which compares them with the saved item.
 * Submitting passes through a local step that first brings the section at fault into view.
 * Deleting is offered in the cost section alone, with a message built from the products that use
 * the item.
 */
import { useState } from 'react';
import { fewOf } from '@/core/text/fewOf';
import { withUnit } from '@/core/text/quantity';
import { CatalogFormSheet } from '@/domain/catalog/forms/CatalogFormSheet';
import { costProblem } from '@/domain/stock/inventory/costProblem';
import { useInventoryItemUsage } from '@/domain/stock/inventory/inventoryQueries';
import type { InventoryItem, InventoryItemUsage } from '@/domain/stock/inventory/types';
import { costWarning } from '@/domain/stock/purchases/costWarning';
import { useLeavePage } from '@/shell/pages/useLeavePage';
import { Callout, ChipGroup } from '@/ui';
import { useShowUnread } from '@/ui/money/unreadNumbers';
import { InventoryItemFields } from './InventoryItemFields';
import { INVENTORY_FORM_SECTIONS, type ItemFields, itemProblem } from './itemFields';
import { useInventoryItemEditor } from './useInventoryItemEditor';

type ItemFormSheetProps = { item: InventoryItem; onClose: () => void };

/**
 * Derived from the section list, so it is '0' | '1' | '2' and follows that list when it changes.
 */
type Section = (typeof INVENTORY_FORM_SECTIONS)[number]['value'];

/** Edits an item over its own page. */
export function ItemFormSheet({ item, onClose }: ItemFormSheetProps) {
  const [section, setSection] = useState<Section>('0');
  // The page below is that of the deleted item.
  const onDeleted = useLeavePage('/inventory/stock');
  // Its page shows them, too.
  const { data: usage = [] } = useInventoryItemUsage(item.id);
  // Closing and saving both end in onClose, because the editor uses onDone for the two of them.
  // Deleting goes through onDeleted instead, since the page underneath has to go as well.
  const form = useInventoryItemEditor({ item, onDone: onClose, onDeleted });
  const { fields, change } = form;
  const showUnread = useShowUnread();
  // Checks in the same order as the editor's read, so the section shown belongs to the problem
  // that read returns. With an empty name and a bad cost, both settle on the name and section '0'.
  function submit() {
    // The field that is wrong must be in sight.
    if (itemProblem(fields)) setSection('0');
    else if (costProblem(fields.unitCost)) setSection('2');
    // Runs even when a problem was found: read then returns that problem instead of the input.
    form.submit();
  }
  // The spread puts the local submit over the editor's own, so the sheet's button and the fields'
  // onSubmit take the same path. A truthy showUnread() keeps the current section, as setSection is
  // then not reached.
  return (
    <CatalogFormSheet
      title="Editar ingrediente"
      submitLabel="Guardar cambios"
      form={{ ...form, submit }}
      deletion={section === '2' && deletionOf(item, usage)}
      scrollResetKey={section}
      onClose={onClose}
    >
      <ChipGroup
        value={section}
        options={INVENTORY_FORM_SECTIONS}
        disabled={form.isPending}
        onChange={(next) => showUnread() || setSection(next)}
      />
      <InventoryItemFields
        section={Number(section)}
        fields={fields}
        change={change}
        isNew={false}
        onSubmit={submit}
      />
      <NumbersWarning item={item} fields={fields} section={section} />
    </CatalogFormSheet>
  );
}

type NumbersWarningProps = { item: InventoryItem; fields: ItemFields; section: Section };

/** What one tap does to numbers that stand elsewhere: the stock, its value, recipes and orders. */
function NumbersWarning({ item, fields, section }: NumbersWarningProps) {
  const unit = fields.unit.trim();
  // Each warning belongs to the section where its field is: the cost to '2', the unit to '0'.
  const cost = section === '2' && costWarning(fields.unitCost, item);
  if (cost) return <Callout variant="warning" title="El costo subió mucho" description={cost} />;
  // An empty unit or a mere change of case, such as 'kg' to 'KG', is not a new unit and gets no
  // warning.
  if (section !== '0' || !unit || unit.toLowerCase() === item.unit.toLowerCase()) return null;
  // Puts the same number under either unit. With 5 on hand and kg changed to g, the text sets 5 kg
  // against 5 g, as nothing is converted.
  const stock = (inUnit: string) => withUnit(item.quantityOnHand, inUnit);
  return (
    <Callout
      variant="warning"
      title="Las cantidades no se convierten"
      description={`${stock(item.unit)} pasan a ser ${stock(unit)}, y lo mismo ocurre con el costo, las recetas y lo que traen los proveedores.`}
    />
  );
}

/**
 * Until the usage query has data the list is empty, and the message is built without product
 * names.
 */
function deletionOf({ name }: InventoryItem, usage: readonly InventoryItemUsage[]) {
  // The Set is needed because a product can be listed twice, through its recipe and as an add-on.
  const dishes = fewOf([...new Set(usage.map((dish) => dish.name))]);
  const note = dishes && ` Se usa en ${dishes}.`;
  return {
    title: 'Eliminar ingrediente',
    message: `"${name}" deja de aparecer al ajustar stock, en las recetas y al reponer.${note} Su historial de movimientos se conserva, y podés deshacerlo desde el aviso.`,
  };
}
