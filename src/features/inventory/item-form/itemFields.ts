import { FieldProblem } from '@/core/forms/FieldProblem';
import { plainQuantity } from '@/core/text/quantity';
import type { InventoryItem } from '@/domain/stock/inventory/types';

/** The parts of the form, in their order. */
export const INVENTORY_FORM_SECTIONS = [
  { value: '0', label: 'Datos' },
  { value: '1', label: 'Existencias' },
  { value: '2', label: 'Costo y alertas' },
] as const;

/** What the form holds. Quantities and the cost are as their fields hold them. */
export type ItemFields = {
  name: string;
  unit: string;
  sku: string;
  /** The first stock. */
  quantityOnHand: string;
  requiresOpeningCount: boolean;
  reorderPoint: string;
  unitCost: string;
  isActive: boolean;
};

export const fieldsOf = (item?: InventoryItem): ItemFields => ({
  name: item?.name ?? '',
  unit: item?.unit || 'unidad',
  sku: item?.sku ?? '',
  quantityOnHand: '',
  requiresOpeningCount: item?.requiresOpeningCount ?? false,
  reorderPoint: plainQuantity(item?.reorderPoint ?? ''),
  unitCost: plainQuantity(item?.unitCost ?? ''),
  isActive: item?.isActive ?? true,
});

const LONGEST = { name: 160, unit: 30, sku: 80 } as const;

/** What keeps the item from being saved, in words. All of it stands in the first section. */
export function itemProblem({ name, unit, sku }: ItemFields): FieldProblem | null {
  if (!name.trim()) return new FieldProblem('Nombre', 'Requerido');
  if (!unit.trim()) return new FieldProblem('Unidad', 'Requerido');
  if (name.trim().length > LONGEST.name)
    return new FieldProblem('Nombre', 'El nombre admite hasta 160 caracteres.');
  if (unit.trim().length > LONGEST.unit)
    return new FieldProblem('Unidad', 'La unidad admite hasta 30 caracteres.');
  return sku.trim().length > LONGEST.sku
    ? new FieldProblem('SKU', 'El SKU admite hasta 80 caracteres.')
    : null;
}

/** What is sent. Of an item that exists, only movements change the stock, and its SKU stays. */
export function itemInput(fields: ItemFields, isNew: boolean) {
  const { requiresOpeningCount, isActive } = fields;
  const texts = { name: fields.name.trim(), unit: fields.unit.trim(), requiresOpeningCount };
  const reorderPoint = plainQuantity(fields.reorderPoint);
  const unitCost = plainQuantity(fields.unitCost);
  if (!isNew) {
    return { ...texts, isActive, reorderPoint: reorderPoint || null, unitCost: unitCost || null };
  }
  return {
    ...texts,
    sku: fields.sku.trim() || undefined,
    quantityOnHand: plainQuantity(fields.quantityOnHand) || undefined,
    reorderPoint: reorderPoint || undefined,
    unitCost: unitCost || undefined,
  };
}
