/*
 * Checks the ranking on a small made-up navigation, then the handling of text, platform and limit
 * on the real data. The made-up apps are arranged so that one query meets each rank of the
 * scoring.
 */
import { NAVIGATION_DATA, type NavApp } from './navigationData';
import { searchDestinations } from './navSearch';

/**
 * An undefined limit lets the default of 20 apply.
 */
const pathsFor = (query: string, limit?: number, platform?: 'mobile' | 'web') =>
  searchDestinations(NAVIGATION_DATA, query, limit, platform).map((hit) => hit.to);

it('ranks a name over a part of it, the section and the app', () => {
  const item = (label: string) => ({ label, to: `/x/${label}`, icon: 'Home' }) as const;
  const app = (label: string, ...sections: NavApp['sections']): NavApp => ({
    id: label,
    label,
    description: '',
    icon: 'Home',
    color: '#000000',
    basePath: `/${label}`,
    sections,
  });
  const apps = [
    app('Caja', { label: 'Turno', items: [item('Arqueo')] }),
    app(
      'Ventas',
      { label: 'Historial', items: [item('Movimientos de Caja'), item('Caja Principal')] },
      { label: 'Cajas', items: [item('Zonas'), item('Balance')] },
    ),
  ];
  // The scores run 100 for the app `Caja`, 80 for a label that starts with the query, 60 for one
  // that contains it, 40 for the two items under `Cajas` and 20 for `Arqueo`, known only by its
  // app. Equal scores are sorted by label, so `Balance` precedes `Zonas`. The app `Ventas` scores
  // 0 and is left out.
  expect(searchDestinations(apps, 'caja').map((hit) => hit.label)).toEqual([
    'Caja',
    'Caja Principal',
    'Movimientos de Caja',
    'Balance',
    'Zonas',
    'Arqueo',
  ]);
});

it('ignores case, accents and outer spaces, but not inner ones', () => {
  expect(pathsFor('  CATALOGO ')).toEqual(pathsFor('Catálogo'));
  expect(pathsFor('resenas')).toContain('/catalog/reviews');
  // Inner spaces are compared as typed, so two of them don't match the single one in `Caja
  // Principal`.
  expect(pathsFor('caja  principal')).toEqual([]);
  expect(pathsFor('   ')).toEqual([]);
});

it('offers an app once, leaves out the other platform and stops at the limit', () => {
  // The item `Resumen` shares its path with the app `Reportes`, which stands for it and doesn't
  // match this word.
  expect(pathsFor('resumen')).toEqual([]);
  expect(pathsFor('inicio')).toEqual(['/home']);
  // The hint of `/settings/sequences` also mentions this word, but hints aren't searched.
  expect(pathsFor('boletas')).toEqual(['/settings/dte']);
  expect(pathsFor('boletas', 20, 'mobile')).toEqual([]);
  expect(pathsFor('a')).toHaveLength(20);
});
