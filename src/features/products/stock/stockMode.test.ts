/*
 * Checks the mode and the sentence derived from what is stored.
 */
import type { VariantStock } from './stockMode';
import { storedMode, storedState } from './stockMode';

/**
 * The casts let the fixtures carry just the fields that these cases need.
 */
const line = (inventoryItemId: string) => ({ inventoryItemId }) as VariantStock['lines'][number];
const backing = { id: 'cans' } as VariantStock['backing'];

// A backing item wins over the line it also has. In the third row the pause changes the sentence,
// while the mode stays 'recipe'.
test.each([
  ['resale', 'Guardado: descuenta unidades al vender.', true, backing, [line('cans')]],
  ['recipe', 'Guardado: descuenta ingredientes al vender.', true, null, [line('flour')]],
  ['recipe', 'Guardado: descuento de esta presentación pausado.', false, null, [line('flour')]],
  ['none', 'Pendiente: aún no tiene insumos vinculados.', true, null, []],
])('%s: %s', (mode, state, trackInventory, backing, lines) => {
  const stock = { variant: { trackInventory } as VariantStock['variant'], backing, lines };
  expect(storedMode(stock)).toBe(mode);
  expect(storedState(stock)).toBe(state);
});
