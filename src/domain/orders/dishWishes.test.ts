/*
 * Checks that the whole order's note leads and its parts are trimmed and told once, while a dish
 * that already tells them all keeps its notes unchanged.
 */
import { withOrderNote } from './dishWishes';

it.each([
  ['Sin sal', null, 'Sin sal'],
  ['Sin sal ', 'Sin salsa', 'Sin sal · Sin salsa'],
  ['Sin sal', 'Sin sal · Jugoso', 'Sin sal · Jugoso'],
  ['Sin sal', 'Vendido sin conexión: 13:00 · Sin sal', 'Vendido sin conexión: 13:00 · Sin sal'],
  ['Sin maní · Rápido', 'Sin maní · Jugoso', 'Sin maní · Rápido · Jugoso'],
  ['', 'Jugoso', 'Jugoso'],
  [null, null, null],
])('a dish tells what was said of all once: %p, %p', (said, notes, told) => {
  expect(withOrderNote({ notes }, said).notes).toBe(told);
});
