/*
 * Runs the section lookup on the real catalog navigation, with phone routes as the routes of its
 * items.
 */
import { resolveActiveNavSection } from './activeSection';
import { NAVIGATION_DATA } from './navigationData';
import { mobileRouteForItem } from './phoneRoutes';

const sections = NAVIGATION_DATA.find((app) => app.id === 'catalogo')?.sections ?? [];

// "/catalog/menus" also lies under "/catalog", but the longer route wins. "/catalogs" merely
// shares its first letters and matches nothing.
it.each([
  ['/catalog', 'Productos'],
  ['/catalog/7/variants', 'Productos'],
  ['/catalog/menus', 'Menús y promociones'],
  ['/catalogs', undefined],
])('%s is in the section %s', (path, label) => {
  const active = resolveActiveNavSection(sections, path, (item) => mobileRouteForItem(item.to));
  expect(active?.section.label).toBe(label);
});

it('finds nothing among items without a screen', () => {
  expect(resolveActiveNavSection(sections, '/catalog', () => null)).toBeNull();
});
