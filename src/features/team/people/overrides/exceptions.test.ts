/*
 * Checks the pure helpers behind the exception form: the last day worked out from a preset, and
 * the options worked out from a search. The starting dates are fixed, so the results don't depend
 * on the day of the run.
 */
import { lastSecondIso } from '@/core/dates/calendarDate';
import type { Permission } from '@/domain/people/permissions/permissionCatalog';
import { expiryDateFromPreset } from './expiryPresets';
import { permissionGroups, permissionOptions } from './permissionChoices';

// The dates cross calendar edges: one day after 31 December is in the next year, and 30 days after
// 31 January 2025 pass a February of 28 days and end on 2 March. Zero and a word that is no number
// both give an empty date.
it.each([
  ['1', new Date(2025, 11, 31, 23, 30), '2026-01-01'],
  ['30', new Date(2025, 0, 31, 0, 5), '2025-03-02'],
  ['0', new Date(2025, 0, 31), ''],
  ['nunca', new Date(2025, 0, 31), ''],
])('an exception for %s days from %s ends on "%s"', (preset, from, date) => {
  expect(expiryDateFromPreset(preset, from)).toBe(date);
  if (date) {
    // Read back in local time, the end must be the last second of that same day, so that the day
    // counts in full.
    const end = new Date(lastSecondIso(date));
    expect([end.getDate(), end.getHours(), end.getMinutes(), end.getSeconds()]).toEqual([
      Number(date.slice(-2)),
      23,
      59,
      59,
    ]);
  }
});

it('goes on naming the chosen permission when a later search hides it', () => {
  const permission = (key: string, module: string, description: string): Permission => ({
    id: key,
    key,
    module,
    description,
    scope: 'BRANCH_SCOPED',
  });
  const refund = permission('POS_REFUND', 'POS', 'Devolver dinero');
  const catalog = [
    refund,
    permission('KDS_VIEW', 'KDS', 'Ver la preparación'),
    permission('SUPER_ADMIN_TENANTS', 'SUPER_ADMIN', 'Negocios'),
  ];
  const labels = (search: string, chosen?: Permission) =>
    permissionOptions(permissionGroups(catalog, search), chosen).map(({ label }) => label);
  // The catalogue's third permission is missing here, as it is excluded from the interface.
  expect(labels('')).toEqual([
    'Cocina (KDS) · Ver la pantalla de cocina',
    'Punto de Venta · Hacer reembolsos',
  ]);
  // Capitals, a missing accent and a leading space don't keep the search from finding
  // «preparación». The refund doesn't match, but as the chosen one it is put first.
  expect(labels(' PREPARACION', refund)).toEqual([
    'Punto de Venta · Hacer reembolsos',
    'Cocina (KDS) · Ver la pantalla de cocina',
  ]);
  // A search covers key and description, not the label on display, which is the only place where
  // this word occurs.
  expect(labels('reembolso')).toEqual([]);
});
