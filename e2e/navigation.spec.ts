/*
 * Drives the app's navigation in a browser: moving between apps and screens, going back,
 * searching, turning the device, changing branch and signing out. `enter` stores a session, loads
 * the root and waits for the landing address, so the steps after it start from a known screen.
 * `moveTo` reaches regions through `area` and, on a phone, first drags the content aside with
 * `swipeFromEdge`. To learn whether a screen survived, two tests hold on to a heading's DOM node
 * and ask that same node again later.
 */
import type { Page } from '@playwright/test';
import { BRANCHES } from '#demo/seed/businesses';
import type { Demo } from '#demo/startDemo';
import { expect, isPhone, storeSession, test, wholePage } from './fixtures';

const area = (page: Page, name: string) =>
  wholePage(page).getByRole('navigation', { name, exact: true });

/** Draws the content aside, slowly: 100 points a second. */
async function swipeFromEdge(page: Page, distance: number) {
  // Playwright's own touch input only taps, so raw touch events go through the DevTools protocol,
  // which works in Chromium only.
  const device = await page.context().newCDPSession(page);
  // Speed comes from the timestamps, not from how fast the events are sent. For 250 points the
  // start is put 2.5 seconds back, so that the last move is stamped with about now.
  const start = Date.now() / 1000 - distance / 100;
  const touch = (type: 'touchStart' | 'touchMove', travel: number) =>
    device.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: [{ x: 10 + travel, y: 400 }],
      timestamp: start + travel / 100,
    });
  await touch('touchStart', 0);
  // Moves lie 0.25 seconds apart. A distance of 250 makes ten of them, from x 35 to x 260; one
  // that is no multiple of 25 ends short.
  for (let travel = 25; travel <= distance; travel += 25) await touch('touchMove', travel);
  await device.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await device.detach();
}

async function moveTo(page: Page, app: string, screen: string) {
  if (isPhone(page)) await swipeFromEdge(page, 250);
  await area(page, 'Aplicaciones').getByRole('button', { name: app, exact: true }).tap();
  await area(page, app).getByRole('button', { name: screen, exact: true }).last().tap();
  const heading = page.getByRole('heading', { name: screen });
  // Not before it has come to rest.
  await heading.click({ trial: true });
  // Who hears the app is told where it leads.
  await expect(heading).toBeFocused();
  await expect(page).toHaveTitle(`${screen} · Kova`);
  const here = area(page, app).locator('[aria-current=true]');
  if (!isPhone(page)) await expect(here).toHaveText(screen);
}

async function enter(page: Page, demo: Demo, email: string, landing: string) {
  await storeSession(page, demo, email);
  await page.goto('/');
  await expect(page).toHaveURL(landing);
}

test('people move between apps and find their screens as they left them', async ({
  page,
  demo,
}) => {
  await enter(page, demo, 'duena@boldo.test', '/home');
  await moveTo(page, 'Catálogo', 'Categorías');
  // A locator would look the heading up again and accept a rebuilt one; the handle stays with this
  // node.
  const categories = await page.getByRole('heading', { name: 'Categorías' }).elementHandle();
  await moveTo(page, 'Rurezo', 'Pedidos');
  await moveTo(page, 'Catálogo', 'Categorías');
  // A screen built anew would leave the old node detached, and `checkVisibility` gives false for
  // that.
  expect(await categories?.evaluate((heading) => heading.checkVisibility())).toBe(true);

  await moveTo(page, 'Rurezo', 'Pedidos');
  await moveTo(page, 'Catálogo', 'Productos');
  // Back does not retrace the visits: products leads to categories, though orders was open in
  // between, and the next step leads home.
  await page.goBack();
  await expect(page).toHaveURL('/catalog/categories');
  await page.goBack();
  await expect(page).toHaveURL('/home');
});

test('a screen is found by typing, and stays open while the device is turned', async ({
  page,
  demo,
}) => {
  await enter(page, demo, 'duena@boldo.test', '/home');
  if (isPhone(page)) await swipeFromEdge(page, 250);
  const searchInApp = page.getByLabel('Buscar en Inicio');
  await searchInApp.fill('propina');
  for (const app of ['Catálogo', 'Inicio']) {
    await area(page, 'Aplicaciones').getByRole('button', { name: app }).tap();
    await expect(page.getByLabel(`Buscar en ${app}`)).toBeVisible();
  }
  // The loop ends on Inicio so that this field is there again; 'propina', typed before leaving,
  // must be gone.
  await expect(searchInApp).toHaveValue('');

  await page.getByRole('button', { name: 'Ver todas las aplicaciones' }).tap();
  await page.getByLabel('Buscar una pantalla').fill('PROPINA');
  await expect(
    page.getByRole('button', { name: 'Pagos y Propinas, en Reportes › Análisis' }),
  ).toBeVisible();
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/reports/payment-methods');

  const title = page.getByRole('heading', { name: 'Pagos y Propinas' });
  // Not before it has come to rest.
  await title.click({ trial: true });
  const heading = await title.elementHandle();
  for (const width of [600, 1024]) {
    // Height is 1624 minus width, so the two rounds give 600 × 1024 and 1024 × 600: one device,
    // upright and on its side.
    await page.setViewportSize({ width, height: 1624 - width });
    await expect(
      area(page, 'Reportes').getByRole('button', { name: 'Cerrar menú' }),
    ).toBeInViewport();
    const section = area(page, 'Reportes').getByRole('button', { name: 'Pagos y Propinas' });
    await expect(section).toBeInViewport({ ratio: 1 });
  }
  expect(await heading?.evaluate((element) => element.isConnected)).toBe(true);
});

test('everybody lands in their own apps', async ({ page, demo }) => {
  const people = [
    [
      'caja@boldo.test',
      '/pos',
      'Rurezo Catálogo Reservas Online Fidelización Equipo Configuración',
    ],
    ['cocina@boldo.test', '/catalog', 'Catálogo Cocina Equipo Configuración'],
  ] as const;
  for (const [email, landing, apps] of people) {
    await enter(page, demo, email, landing);
    const buttons = area(page, 'Aplicaciones').getByRole('button');
    const names = await buttons.evaluateAll((all) => all.map((one) => one.ariaLabel));
    // First and last button are left out of the comparison. The rest is joined with spaces, so
    // order counts as well as presence.
    expect(names.slice(1, -1).join(' ')).toBe(apps);
  }
});

test('a link to a screen of no app is no dead end', async ({ page, demo }) => {
  await storeSession(page, demo, 'nuevo@boldo.test');
  await page.goto('/account');
  await page.getByRole('button', { name: 'Atrás o menú' }).tap();
  await expect(page.getByRole('button', { name: 'Elegir otra sucursal' })).toBeVisible();
});

test('the owner moves to the other branch, and then out of the business', async ({
  page,
  demo,
}) => {
  await enter(page, demo, 'duena@boldo.test', '/home');
  if (isPhone(page)) await swipeFromEdge(page, 250);
  await area(page, 'Inicio').getByRole('button', { name: 'Cambiar de sucursal' }).tap();
  await page.getByRole('dialog').getByRole('button', { name: 'Boldo Concón' }).tap();
  await expect(area(page, 'Inicio')).toContainText('Boldo Concón');
  // The name on the page could change without the requests following, so this waits until one has
  // carried the new branch.
  await expect
    .poll(() => demo.switches.received.map(({ headers }) => headers['x-branch-id']))
    .toContain(BRANCHES.beach);

  await page.getByText('Tu negocio en un vistazo').click({ trial: true });
  if (isPhone(page)) await swipeFromEdge(page, 250);
  await page.getByRole('button', { name: 'Cuenta' }).tap();
  await page.getByRole('button', { name: 'Cerrar sesión' }).tap();
  await expect(page).toHaveURL('/login');
});
