/*
 * Checks how an action table turns into the dock and header of one app or dock area. The tests go
 * from the default docks through saved order and hidden actions to commands and grants. Up to the
 * last test the context carries an empty grant map and relies on enforcement being off.
 * Enforcement is a switch shared by the whole module, so the last test turns it on for a single
 * expectation and off again at its end.
 */
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { appHasDock, gatedDockActions, resolveAppActions } from './appActions';
import type { AppAction } from './appActionTables';
import type { DockPrefs } from './dockPrefs';

// Without enforcement every grant passes, so only the rules of the docks are at work.
const everything = (prefs?: DockPrefs) => ({ perms: {}, prefs });
const labels = (actions: readonly AppAction[]) => actions.map((action) => action.label).join(', ');
const ids = (actions: readonly AppAction[]) => actions.map((action) => action.id);

// The rows mix apps with the dock area `rurezo.caja`, which is found in `AREA_ACTIONS` because the
// app table has nothing under that id. An id without actions gives an empty dock instead of an
// error.
it.each([
  ['home', 'Vender, Pedidos, Actividad, Reponer'],
  ['rurezo', 'Mesas y Salón, Pedidos, Carrito'],
  ['inventario', 'Stock, Ajustes, Movimientos, Proveedores'],
  ['reportes', 'Resumen, Ventas, Top productos, Pagos'],
  ['reservas', 'Calendario, Lista, Disponibilidad, Configuración'],
  ['rurezo.caja', 'Caja, Movimientos, Devoluciones, Supervisión'],
  ['select-branch', ''],
])('%s starts with the dock %s', (id, dock) => {
  // No preferences are passed, so pinned actions come first and the rest keep their table order,
  // up to four in total.
  expect(labels(resolveAppActions(id, everything()).dock)).toBe(dock);
});

it('shows header actions apart and knows which apps have a dock', () => {
  // Header actions follow their table order, at most two of them. Pinning and saved order play no
  // part here.
  expect(labels(resolveAppActions('catalogo', everything()).header)).toBe('Buscar, Nuevo producto');
  expect(resolveAppActions('rurezo', everything()).settingsTo).toBe('/settings/apps/pos');
  expect(appHasDock('kds')).toBe(true);
  // Only apps count: `rurezo.caja` does have dock actions, as the table above shows, but they
  // belong to an area.
  expect(appHasDock('rurezo.caja')).toBe(false);
});

it('follows the saved order: unknown ids are harmless, unlisted actions come last', () => {
  // `reports.gone` still takes up index 1, which does no harm: `reports.z` gets place 0,
  // `reports.payments` place 2, and actions missing from the list share place 3. Sorting is
  // stable, so those keep their table order.
  const prefs = { order: ['reports.z', 'reports.gone', 'reports.payments'], hidden: [] };
  const arranged = ['reports.z', 'reports.payments', 'reports.overview', 'reports.sales'];
  expect(ids(resolveAppActions('reportes', everything(prefs)).dock)).toEqual(arranged);
  // The list for arranging isn't cut to four, so the fifth action shows up here although the dock
  // has no room for it.
  expect(ids(gatedDockActions('reportes', everything(prefs)))).toEqual([
    ...arranged,
    'reports.top-products',
  ]);
});

it('hides an action from the dock only', () => {
  // An empty order counts as no saved order, so the remaining actions fall back to pinned first.
  const context = everything({ order: [], hidden: ['online.orders'] });
  const { dock, available } = resolveAppActions('online', context);
  expect(ids(dock)).toEqual(['online.store', 'online.website']);
  expect(ids(available)).toContain('online.orders');
  expect(ids(gatedDockActions('online', context))).toContain('online.orders');
});

it('keeps the way to the cart in the dock, also where it was hidden', () => {
  const context = everything({ order: [], hidden: ['pos.tables', 'pos.cart'] });
  // `pos.tables` goes, but `pos.cart` is a primary action and those ignore the hidden list.
  expect(ids(resolveAppActions('rurezo', context).dock)).toEqual(['pos.orders', 'pos.cart']);
});

it('drops commands that no screen offers and actions that the user may not use', () => {
  // A probe that refuses everything removes just the commands that need a registered handler.
  // Without a probe such commands count as ready, which is why the cart appears in the tests
  // above.
  const { dock } = resolveAppActions('rurezo', { perms: {}, isCommandAvailable: () => false });
  expect(ids(dock)).toEqual(['pos.tables', 'pos.orders']);

  setPermissionEnforcement(true);
  const perms = { ONLINE_ORDER_VIEW: { scope: 'TENANT_ONLY', branchIds: [] } } as const;
  // With enforcement on, a single grant leaves the one action whose gate it satisfies.
  expect(ids(resolveAppActions('rurezo', { perms }).available)).toEqual(['pos.orders']);
  setPermissionEnforcement(false);
});
