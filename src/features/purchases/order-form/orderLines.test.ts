/*
 * Pins down how a new line shows the last cost, and what `buildOrder` answers for good and bad
 * fields.
 */
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { buildOrder, newLine } from './orderLines';

// Whole costs are rounded at the half, so 980.5 gives 981 and 980.4 gives 980. 0.40 keeps its
// decimals, and an unknown cost stays empty rather than 0.
test.each([
  ['980.5', '981'],
  ['980.4', '980'],
  ['0.40', '0.4'],
  ['0', '0'],
  [null, ''],
])('an item that cost %s starts with "%s"', (unitCost, shown) => {
  expect(newLine({ id: 'flour', unitCost } as InventoryItem).unitCost).toBe(shown);
});

const line = (quantity: string) => ({
  inventoryItemId: 'flour',
  unit: 'kg',
  quantity,
  unitCost: '',
});
/**
 * Valid as it stands; the blank date and notes must not reach the order. Each case below replaces
 * one field.
 */
const fields = { supplierId: 'mill', expectedDate: ' ', notes: ' ', lines: [line('2.5')] };

test.each([
  [{ supplierId: null }, 'Elegí un proveedor.'],
  [{ lines: [line(''), line('0'), line('.')] }, 'Agregá al menos un ítem con cantidad.'],
  [{ lines: [{ ...line('1'), unitCost: '-949.5' }] }, 'El costo no puede ser negativo.'],
  [{ expectedDate: '2026-02-30' }, 'Fecha inválida (usá AAAA-MM-DD).'],
  [
    { lines: [line('2.5'), line('0')] },
    {
      supplierId: 'mill',
      items: [{ inventoryItemId: 'flour', quantityOrdered: '2.5', unitCost: '0' }],
    },
  ],
])('with %j the form gives %j', (changes, order) => {
  expect(buildOrder({ ...fields, ...changes })).toEqual(order);
});
