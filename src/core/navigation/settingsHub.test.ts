/*
 * Runs the three settings helpers against the real navigation data rather than a fixture, so a
 * renamed label or a moved entry there fails here. Each test names the mobile platform and
 * compares visible labels or paths.
 */
import { NAVIGATION_DATA } from './navigationData';
import { accountShortcuts, appSettingsIndex, settingsHubSections } from './settingsHub';

const settingsApp = NAVIGATION_DATA.find((app) => app.id === 'configuracion');

it('lists what fits the platform and has a screen, without empty sections', () => {
  // Takes away one route, as a build without that screen would; the section it belongs to is
  // listed only if another item remains.
  const hasScreen = (path: string) => path !== '/settings/sequences';
  const sections = settingsHubSections(settingsApp, 'mobile', hasScreen);
  expect(sections.map((section) => section.label)).toEqual([
    'Esta sucursal',
    'Tu negocio',
    'Integraciones y control',
    'Tu cuenta',
  ]);
  expect(sections[1]?.items.map((item) => item.label)).not.toContain('Plantillas de correo');
  expect(settingsHubSections(undefined, 'mobile')).toEqual([]);
});

it('picks shortcuts in the order asked for and skips what is not offered', () => {
  // The second path is not offered on mobile, so it drops out and the rest keep their order.
  const paths = ['/settings/general', '/settings/dte', '/mi-cuenta', '/settings/branches'];
  expect(accountShortcuts(settingsApp, 'mobile', paths).map((item) => item.to)).toEqual([
    '/settings/general',
    '/mi-cuenta',
    '/settings/branches',
  ]);
});

it('finds where each app is configured, as long as the user may open that', () => {
  const configured = (apps = NAVIGATION_DATA) =>
    appSettingsIndex(apps, 'mobile').map(({ app, item }) => `${app.label}: ${item.label}`);
  expect(configured()).toEqual([
    'Rurezo: Terminal de ventas',
    'Catálogo: Tasas de Impuesto',
    'Cocina: Configurar Pantallas',
    'Reservas: Configuración',
    'Online: Configuración Tienda',
    'Fidelización: Programas de Puntos',
    'Equipo: Roles y Permisos',
  ]);
  // Without the settings app its items are no longer candidates, so the app that points to one of
  // them gets no entry.
  expect(configured(NAVIGATION_DATA.filter((app) => app !== settingsApp))).not.toContain(
    'Rurezo: Terminal de ventas',
  );
});
