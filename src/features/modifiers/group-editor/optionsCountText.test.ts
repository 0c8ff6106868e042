/*
 * Checks the count text for empty, fully active and partly active lists, with the singular and
 * plural forms.
 */
import { optionsCountText } from './optionsCountText';

test.each([
  ['', 'Sin opciones'],
  ['+', '1 opción'],
  ['++', '2 opciones'],
  ['-', '1 opción · 0 activas'],
  ['+-', '2 opciones · 1 activa'],
  ['++-', '3 opciones · 2 activas'],
])('of %p, where + is active, it says %p', (marks, text) => {
  // Each character stands for one option, so '+-' becomes one active and one inactive.
  expect(optionsCountText([...marks].map((mark) => ({ isActive: mark === '+' })))).toBe(text);
});
