/*
 * Checks two helpers of the reports home by tables of cases: the heading made from two dates, and
 * the titles and link counts of the menu that a pair of rights opens.
 */
import { periodLabel } from './periodLabel';
import { reportLinkGroups } from './reportLinkGroups';

// The years appear when the two dates lie in different ones; a missing or unreadable date gives
// the general heading.
it.each([
  ['2025-03-01', '2025-03-15', '1/3 – 15/3'],
  ['2025-03-01T00:00:00.000Z', '2025-12-31T23:59:59.999Z', '1/3 – 31/12'],
  ['2024-12-24', '2025-12-24', '24/12/2024 – 24/12/2025'],
  ['2025-03-01', undefined, 'Resumen del negocio'],
  ['ayer', 'hoy', 'Resumen del negocio'],
])('figures from %s to %s are headed "%s"', (dateFrom, dateTo, label) => {
  expect(periodLabel({ dateFrom, dateTo })).toBe(label);
});

it.each([
  [true, false, ['Recomendado 1', 'Análisis 5', 'Cierres 1', 'Exportar 1']],
  [false, true, ['Recomendado 1', 'Rentabilidad y control 6', 'Exportar 1']],
  [false, false, []],
])('the menu of who may see daily figures (%p) and detailed ones (%p)', (...access) => {
  const [canDaily, canDetailed, groups] = access;
  expect(
    reportLinkGroups({ canDaily, canDetailed }).map(
      ({ title, links }) => `${title} ${links.length}`,
    ),
  ).toEqual(groups);
});
