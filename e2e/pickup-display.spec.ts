/*
 * Follows the screen on which guests see their orders being made and ready. Orders are placed and
 * moved in the demo while the page stays open, and the list has to keep up by itself. The helpers
 * that open the display and take an order both return a function, so a test decides when the page
 * loads and when the food is ready. The network is cut through the demo's switches, once while the
 * display runs and once before it starts.
 */
import type { Page } from '@playwright/test';
import { renewDisplayToken } from '#demo/flows/kitchenLines';
import { moveOrder } from '#demo/flows/orderBook';
import { productId } from '#demo/seed/catalog';
import { stationId } from '#demo/seed/stations';
import type { Demo } from '#demo/startDemo';
import { expect, press, storeSession, test, wholePage } from './fixtures';
import { placeOrder } from './sell';

const KITCHEN = stationId('Cocina');

/**
 * The session is stored at once and the page opened later, which lets a test place orders or cut
 * the network in between.
 */
async function openDisplay(page: Page, demo: Demo) {
  await storeSession(page, demo, 'cocina@boldo.test');
  return () => page.goto(`/kds-display?screenId=${KITCHEN}`);
}

async function order(demo: Demo) {
  const items = [{ productId: productId('Barros Luco'), unitPrice: '7900.00', quantity: 1 }];
  const { order: placed } = await placeOrder(demo, { diningMode: 'TAKEAWAY', items });
  // The order is moved on the demo's own record, found by its id.
  const cooked = demo.state.orders.get(placed.id);
  if (!cooked) throw new Error('The order was not taken.');
  return () => {
    // The two states are passed one after the other, as in a kitchen, but without a pause.
    moveOrder(demo, cooked, 'PREPARING');
    moveOrder(demo, cooked, 'READY');
  };
}

test('guests see their order being made and ready, also with a renewed link and without a line', async ({
  page,
  demo,
}) => {
  demo.settings.screensFollowWaiters = true;
  // Installed before the page opens, so that the ages shown follow the clock that is moved below.
  await page.clock.install();
  const open = await openDisplay(page, demo);
  await open();
  const live = page.getByRole('img', { name: 'Conectado en tiempo real' });
  await expect(page.getByText('Aún no hay pedidos en preparación.')).toBeVisible();
  await expect(live).toBeVisible();
  await expect(wholePage(page).getByRole('navigation')).toHaveCount(0);

  const finish = await order(demo);
  await expect(
    page.getByRole('listitem', { name: 'Orden 1 en preparación, recién' }),
  ).toBeVisible();
  await page.clock.fastForward('03:00');
  await expect(
    page.getByRole('listitem', { name: 'Orden 1 en preparación, hace 3 min' }),
  ).toBeVisible();
  finish();
  await expect(page.getByRole('listitem', { name: /^Orden 1 lista para retirar/ })).toBeVisible();

  const station = demo.state.kdsScreens.get(KITCHEN);
  if (!station) throw new Error('The station is missing.');
  // The order placed next can only appear if the open display has taken up the new link by itself.
  renewDisplayToken(demo, station);
  // The old link shows nothing more, and the new one may be there before anybody sees it go.
  await order(demo);
  await expect(page.getByRole('listitem', { name: /^Orden 2 en preparación/ })).toBeVisible();

  demo.switches.setOffline(true);
  await expect(live).toBeHidden();
  await page.clock.fastForward('01:00');
  await expect(page.getByText(/^Sin conexión/)).toBeVisible();
  // Without a connection the two orders already shown stay where they are.
  await expect(page.getByRole('listitem')).toHaveCount(2);
  demo.switches.setOffline(false);
  await order(demo);
  await expect(page.getByRole('listitem')).toHaveCount(3);
  await expect(page.getByText(/^Sin conexión/)).toBeHidden();
});

test('a display that starts before the network shows the orders once it is there', async ({
  page,
  demo,
}) => {
  const open = await openDisplay(page, demo);
  await order(demo);
  // Cut before the page is opened, so its first load of orders fails.
  demo.switches.setOffline(true);
  await open();
  await expect(page.getByText('No se pudo cargar el display.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Reintentar' })).toBeVisible();
  demo.switches.setOffline(false);
  // Nobody presses the button to retry: the display has to recover on its own.
  await expect(page.getByRole('listitem')).toHaveCount(1);
  await press(page, 'Salir');
  await expect(page.getByRole('button', { name: 'Cocina', exact: true })).toBeVisible();
});
