/*
 * Checks when lists are read again: a list that lies behind another page is left alone until
 * somebody goes back to it. Both tests install a fake clock before the first screen opens, let
 * time jump while another page is in front, and then return.
 */
import { productId } from '#demo/seed/catalog';
import { expect, inDock, openScreen, press, storeSession, test, untilAnswered } from './fixtures';

test('a list that could not be read says so, and what was left is read again at return', async ({
  page,
  demo,
}) => {
  await storeSession(page, demo, 'duena@boldo.test');
  await page.clock.install();
  demo.switches.add({ path: 'products', answer: { status: 403 } });
  await openScreen(page, '/catalog');
  await expect(page.getByText('No se pudo cargar el catálogo.')).toBeVisible();
  await press(page, 'Reintentar');
  await press(page, 'Para empezar');
  await page.getByRole('button', { name: /^Empanadas de queso/ }).click();
  await expect(page.getByText('Todo lo que necesitas para venderlo')).toBeVisible();

  const product = demo.state.products.get(productId('Sopaipillas con pebre'));
  // Changed straight in the demo's state, so the page can only learn the new name by reading the
  // list once more.
  if (product) product.name = 'Sopaipillas pasadas';
  await page.clock.fastForward('30:00');
  await page.goBack();
  await expect(page.getByRole('button', { name: /^Sopaipillas pasadas/ })).toBeVisible();
});

test('a list behind another page is not read until somebody returns to it', async ({
  page,
  demo,
}) => {
  await storeSession(page, demo, 'duena@boldo.test');
  await page.clock.install();
  await openScreen(page, '/reservations');
  await untilAnswered(demo, 'reservations');
  await inDock(page, 'Calendario').click();
  await untilAnswered(demo, 'reservations/calendar');

  // Forgets the first read of `reservations`, which would otherwise fail the check below.
  demo.switches.received.length = 0;
  await page.clock.fastForward('01:00');
  // The calendar's own new read proves that the minute took effect; without this wait, the check
  // for a missing read could pass too early.
  await untilAnswered(demo, 'reservations/calendar');
  expect(demo.switches.received.map(({ path }) => path)).not.toContain('reservations');
  await page.goBack();
  await untilAnswered(demo, 'reservations');
});
