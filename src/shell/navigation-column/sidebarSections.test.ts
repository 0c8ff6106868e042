/*
 * Runs `sidebarSections` on the app's real navigation data, so a label changed there can fail
 * these tests.
 */
import { NAVIGATION_DATA } from '@/core/navigation/navigationData';
import { sidebarSections } from './sidebarSections';

const labelsOf = (appId: string, query = '') => {
  const app = NAVIGATION_DATA.find(({ id }) => id === appId);
  return sidebarSections(app?.sections ?? [], query).flatMap(({ items }) =>
    items.map(({ label }) => label),
  );
};

it('lists each screen once, and finds it by any of its names', () => {
  expect(labelsOf('kds')).toEqual(['Cocina', 'Configurar Pantallas']);
  // Absent from the full list above, because it shares its screen with another item, but found
  // when searched for by name.
  expect(labelsOf('kds', 'barra')).toEqual(['Barra']);
  expect(labelsOf('kds', 'salon')).toEqual([]);
});

it('leaves out what only the web version has', () => {
  expect(labelsOf('configuracion')).not.toContain('Plantillas de correo');
  expect(labelsOf('configuracion', 'plantillas')).toEqual([]);
});
