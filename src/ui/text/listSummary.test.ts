/*
 * Pins the wording of a count: the total appears only when it exceeds what is shown, and without a
 * singular even one takes the plural.
 */
import { listSummary } from './listSummary';

test.each([
  [1, null, 'sucursales', 'sucursal', '1 sucursal'],
  [1, null, 'sucursales', undefined, '1 sucursales'],
  [0, 0, 'reservas', 'reserva', '0 reservas'],
  [40, 10_120, 'roles', undefined, '40 de 10.120 roles'],
  [1, 5, 'reservas', 'reserva', '1 de 5 reservas'],
  [50, 30, 'turnos', undefined, '50 turnos'],
])('%p shown of %p', (shown, total, plural, singular, text) => {
  expect(listSummary(shown, total, plural, singular)).toBe(text);
});
