/*
 * Checks how an open terminal hears of web orders: by notice, by the count in the dock, by sound
 * and by the alerts in the header. Each test signs in through openTerminal, which waits until the
 * live link works, then places orders or emits events straight on the demo and watches the page.
 * The log of received requests is shared by the devices of one demo, so it is emptied before reads
 * are counted.
 */
import type { Page } from '@playwright/test';
import { placeOnlineOrder } from '#demo/flows/guests';
import type { Demo } from '#demo/startDemo';
import {
  closeMenu,
  expect,
  inDock,
  openSheet,
  storeSession,
  switchAwayAndBack,
  test,
} from './fixtures';
import { lastSound, listenToSounds } from './sounds';

const order = { items: [{ product: 'Barros Luco' }] };

test('a web order rings on every device until somebody has taken it', async ({
  page,
  openDevice,
  demo,
}) => {
  const colleague = await openDevice();
  await openTerminal(page, demo, 'duena@boldo.test');
  await openTerminal(colleague, demo, 'caja@boldo.test');

  placeOnlineOrder(demo, order);
  for (const device of [page, colleague]) {
    await expect(device.getByText('Nuevo pedido online')).toBeVisible();
    await expect(inDock(device, 'Pedidos (1)')).toBeVisible();
    await expect.poll(() => lastSound(device)).toBe('play new_order');
  }
  // The second order has to replace the first notice with one for both, not add another beside it.
  placeOnlineOrder(demo, order);
  await expect(page.getByText('2 pedidos nuevos')).toBeVisible();
  await expect(page.getByText('Nuevo pedido online')).toBeHidden();
  for (const device of [page, colleague]) await expect(inDock(device, 'Pedidos (2)')).toBeVisible();

  // Changing the state by hand tells nobody, so the event has to be emitted as well. The devices
  // then read an empty list and stop ringing.
  demo.state.onlineOrders.clear();
  demo.realtime.emitToAll('online:order_updated');
  for (const device of [page, colleague]) {
    await expect(inDock(device, 'Pedidos')).toBeVisible();
    await expect.poll(() => lastSound(device)).toBe('pause new_order');
    await expect(device.getByText('2 pedidos nuevos')).toBeHidden();
  }
});

test('whoever looks at the alerts silences them, and goes on to the orders', async ({
  page,
  demo,
}) => {
  await openTerminal(page, demo, 'duena@boldo.test');
  await openAccount(page);
  await expect(page.getByRole('button', { name: 'Avisos' })).toBeVisible();
  placeOnlineOrder(demo, order);
  await expect.poll(() => lastSound(page)).toBe('play new_order');
  // On a phone the notice lies over the header.
  await page.getByRole('button', { name: 'Cerrar aviso' }).click();
  await page.getByRole('button', { name: '1 aviso(s). Pedidos nuevos · 1' }).click();
  await expect.poll(() => lastSound(page)).toBe('pause new_order');
  await page.getByRole('button', { name: 'Pedidos nuevos · 1', exact: true }).click();
  await expect(page).toHaveURL('/orders');
});

test('a finger on the alerts opens them, though one more order comes in that moment', async ({
  page,
  demo,
}) => {
  await openTerminal(page, demo, 'caja@boldo.test');
  await closeMenu(page);
  placeOnlineOrder(demo, order);
  // Press and release are separate steps so that an order can arrive between them. The button's
  // name changes from 1 to 2 meanwhile; if it were replaced by a new element, the browser would
  // not send it the click.
  await page.getByRole('button', { name: /^1 aviso/ }).hover();
  await page.mouse.down();
  placeOnlineOrder(demo, order);
  await expect(page.getByRole('button', { name: /^2 aviso/ })).toBeVisible();
  await page.mouse.up();
  await expect(openSheet(page).getByText('Pedidos nuevos · 2')).toBeVisible();
});

test('the terminal says when it is cut off, and catches up afterwards', async ({ page, demo }) => {
  await openTerminal(page, demo, 'duena@boldo.test');
  await openAccount(page);
  demo.switches.setOffline(true);
  placeOnlineOrder(demo, order);
  const alert = page.getByRole('button', { name: '1 aviso(s). Sin tiempo real' });
  await expect(alert).toBeVisible();
  demo.switches.setOffline(false);
  // No further order is placed after the outage, so the page has to find the missed one by reading
  // again, not from a new event.
  await switchAwayAndBack(page);
  await expect(page.getByRole('button', { name: '1 aviso(s). Pedidos nuevos · 1' })).toBeVisible();
  await expect(alert).toBeHidden();
});

test('orders that arrive while the live link is down show once it is back', async ({
  page,
  demo,
}) => {
  await openTerminal(page, demo, 'duena@boldo.test');
  // Each way of losing the link adds one order, so the dock shows 1 after the first round and 2
  // after the second.
  for (const [index, culprit] of (['network', 'server'] as const).entries()) {
    demo.realtime.dropLinks(culprit);
    placeOnlineOrder(demo, order);
    await expect(inDock(page, `Pedidos (${index + 1})`)).toBeVisible();
  }
  // Orders found by catching up are counted in the dock but don't bring up the notice for a new
  // one.
  await expect(page.getByText('Nuevo pedido online')).toBeHidden();
});

test('hundreds of events in a second cause few reads', async ({ page, demo }) => {
  await openTerminal(page, demo, 'duena@boldo.test');
  demo.switches.received.length = 0;
  const start = Date.now();
  while (Date.now() - start < 1000) {
    // Ten events go out, then the page gets one animation frame to handle them. At 60 frames a
    // second that comes to about 600 events.
    for (let event = 0; event < 10; event += 1) demo.realtime.emitToAll('online:order_updated');
    await page.evaluate(() => new Promise(requestAnimationFrame));
  }
  // At least three reads show that the events got through. The limit of five below then shows that
  // they were bundled.
  await expect.poll(() => orderReads(demo)).toBeGreaterThan(2);
  expect(orderReads(demo)).toBeLessThanOrEqual(5);
});

/** The nearest screen whose header shows the alerts. */
async function openAccount(page: Page) {
  await page.getByRole('button', { name: 'Cuenta', exact: true }).click();
  await page.getByRole('button', { name: 'Mi cuenta', exact: true }).click();
}

const orderReads = (demo: Demo) =>
  demo.switches.received.filter(({ path }) => path === 'online-orders').length;

/** Opens the terminal of somebody signed in, and waits until it hears of what happens elsewhere. */
async function openTerminal(page: Page, demo: Demo, email: string) {
  // Sounds and session are prepared before the first navigation, so that they are in place when
  // the terminal loads.
  await listenToSounds(page);
  await storeSession(page, demo, email);
  // Without this, the reads of a device opened earlier would end the wait below before this one is
  // linked.
  demo.switches.received.length = 0;
  await page.goto('/pos');
  // The second time follows from the live link.
  await expect.poll(() => orderReads(demo)).toBeGreaterThan(1);
  await expect(inDock(page, 'Pedidos')).toBeVisible();
}
