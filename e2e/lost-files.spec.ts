/*
 * Checks what people see when the app's scripts are lost, come late or come only in part, by
 * catching the requests for them in the browser. Before each test the home screen is opened with a
 * stored session, so what is blocked later touches only code that is still to be fetched. Tests
 * about the start itself load the page again once their route is in place.
 */
import type { Page } from '@playwright/test';
import { openDetails, pickDish, saleSheetsOf } from './cart';
import { expect, holdBack, inDock, openSheet, press, storeSession, test } from './fixtures';

const SCRIPTS = '**/_expo/static/**';

/** Screens are named in small letters, and sheets in capitals. */
const OTHER_SCREENS = /\/web\/(?!entry-|index-|pos-)[a-z]/;

const lostScreen = (page: Page) => page.getByText('No se pudo abrir esta pantalla.');
const orders = (page: Page) => page.getByText('Todavía no hay pedidos online.');
const onItsWay = (page: Page) => page.getByRole('status', { name: 'Cargando…' });
const title = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

test.beforeEach(async ({ page, demo }) => {
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto('/');
  await expect(inDock(page, 'Vender')).toBeVisible();
});

test('a screen whose code was lost opens with the button, and all others live on', async ({
  page,
}) => {
  // The home screen runs already, so this loses only what is fetched from now on.
  await page.route(SCRIPTS, (route) => route.abort());
  await inDock(page, 'Pedidos').click();
  await expect(title(page, 'Pedidos en línea')).toBeVisible();
  await expect(lostScreen(page)).toBeVisible();
  await press(page, 'Reintentar');
  await expect(lostScreen(page)).toBeVisible();

  await page.goBack();
  await expect(page.getByText('Tu negocio en un vistazo')).toBeVisible();
  await inDock(page, 'Pedidos').click();
  // The route goes only after the screen was asked for again, so the button has a lost screen to
  // bring back.
  await page.unroute(SCRIPTS);
  await press(page, 'Reintentar');
  await expect(orders(page)).toBeVisible();
});

test('it opens by itself when the line returns', async ({ page, context }) => {
  // The browser has opened the screen before.
  const browser = await context.newCDPSession(page);
  // A script in the browser's cache needs no line, and the screen would open although the network
  // is off.
  await browser.send('Network.clearBrowserCache');
  await context.setOffline(true);
  await inDock(page, 'Pedidos').click();
  await expect(lostScreen(page)).toBeVisible();
  await context.setOffline(false);
  await expect(orders(page)).toBeVisible();
});

test('what a sale needs comes right after the first screen, before all others', async ({
  page,
  demo,
}) => {
  // Loses scripts whose names begin with a small letter, except `entry-`, `index-` and `pos-`.
  // Sheets in capitals and shared files such as `__common-` still come.
  await page.route(OTHER_SCREENS, (route) => route.abort());
  await storeSession(page, demo, 'duena@boldo.test');
  // Called before the page loads and awaited after it, so that files which arrive during the load
  // are noticed too.
  const saleSheets = saleSheetsOf(page);
  await page.goto('/');
  await saleSheets;
  // From here on nothing more can be fetched: each step up to the open sheet has to run on code
  // that came ahead of time.
  await page.route(SCRIPTS, (route) => route.abort());
  await inDock(page, 'Vender').click();
  await pickDish(page);
  await openDetails(page);
  await press(page, 'Guardar');
  await expect(openSheet(page)).toHaveAccessibleName('Guardar pedido');
});

test('the logo is there before the app, and a start that was lost is tried again', async ({
  page,
}) => {
  await page.route('**/entry-*.js', (route) => route.abort());
  await page.goto('/');
  await expect(page.getByRole('img', { name: 'Kova' })).toBeVisible();
  await expect(page.getByText('No se pudo abrir Kova.')).toBeVisible();
  await page.unroute('**/entry-*.js');
  await press(page, 'Reintentar');
  // Nothing lies over the app any more.
  await page.getByRole('button', { name: 'Iniciar sesión' }).click({ trial: true });
});

test('a screen shows that it is on its way', async ({ page }) => {
  // Held back and not aborted, so the loading sign stays for as long as the check needs it.
  const letThrough = await holdBack(page, SCRIPTS);
  await inDock(page, 'Pedidos').click();
  await expect(onItsWay(page)).toBeVisible();
  letThrough();
  await expect(orders(page)).toBeVisible();
});

test('a screen opens also when it was asked for twice before what it shares with others came', async ({
  page,
  demo,
}) => {
  const letThrough = await holdBack(page, '**/__common-*.js');
  await storeSession(page, demo, 'duena@boldo.test');
  // By default `goto` waits for the load event, which a held script can delay; `commit` goes on as
  // soon as the answer begins to arrive.
  await page.goto('/', { waitUntil: 'commit' });
  // Both rounds ask for the screen and leave it while the shared file is still held, so the third
  // tap comes on top of two that never finished.
  for (const time of ['first', 'second']) {
    await test.step(time, async () => {
      await inDock(page, 'Vender').click();
      await expect(onItsWay(page)).toBeVisible();
      await page.goBack({ waitUntil: 'commit' });
      await expect(page.getByText('Tu negocio en un vistazo')).toBeVisible();
    });
  }
  await inDock(page, 'Vender').click();
  letThrough();
  await expect(page.getByText('Terminal · armá la orden')).toBeVisible();
});
