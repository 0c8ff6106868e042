/*
 * Checks the dock, the toolbar with buttons for the screens: it goes along from screen to screen,
 * can be changed after a long press, has room for a thumb and stands still while the terminal
 * loads. Each test leaves a signed-in session on the device before the app opens. Buttons are then
 * found by their names, and sizes and places are read from their boxes in pixels.
 */
import type { Locator, Page } from '@playwright/test';
import {
  centerOf,
  expect,
  holdBack,
  inDock,
  openScreen,
  openSheet,
  storeSession,
  test,
  wholePage,
} from './fixtures';

/**
 * Searched from the body, so the dock is found even while a sheet lies in front.
 */
const dockOf = (page: Page) => wholePage(page).getByRole('toolbar', { name: 'Dock' });

test('the dock leads through a shift at the till', async ({ page, demo }) => {
  demo.reset('busy-lunch');
  demo.state.serviceCalls.clear();
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto('/');
  await inDock(page, 'Vender').click();
  await expect(page).toHaveURL('/pos');
  await inDock(page, 'Pedidos (2)').click();
  await expect(page).toHaveURL('/orders');

  await inDock(page, 'Rurezo').click();
  await page.getByRole('button', { name: 'Caja Principal' }).last().click();
  await expect(page).toHaveURL('/pos-session');
  // Not all have room on a phone: the open screen and the way back to selling are in sight.
  await expect(inDock(page, 'Caja')).toBeInViewport({ ratio: 1 });
  await expect(inDock(page, 'Terminal')).toBeInViewport({ ratio: 1 });
  await inDock(page, 'Supervisión').click();
  await expect(page).toHaveURL('/pos-all-sessions');
  await expect(inDock(page, 'Supervisión')).toBeInViewport({ ratio: 1 });
  await inDock(page, 'Movimientos').click();
  await expect(page).toHaveURL('/pos-cash-movements');
  await inDock(page, 'Terminal').click();
  await expect(page).toHaveURL('/pos');

  // Holding the button down for 800 ms makes this a long press, where the plain click further up
  // offered places to go.
  await inDock(page, 'Rurezo').click({ delay: 800 });
  await page
    .getByRole('group', { name: 'Pedidos' })
    .getByRole('button', { name: 'Ocultar' })
    .click();
  await page.getByRole('button', { name: 'Cerrar' }).last().click();
  await expect(inDock(page, 'Mesas y Salón')).toBeVisible();
  await expect(dockOf(page).getByRole('button')).toHaveCount(3);
});

test('the dock suits a thumb, and its menu opens right above it', async ({ page, demo }) => {
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto('/');
  await expect(inDock(page, 'Inicio')).toBeVisible();
  for (const button of await dockOf(page).getByRole('button').all()) {
    const { width, height } = await boxOf(button);
    // The shorter side decides: 60 by 40 pixels would fail with 40.
    expect(Math.min(width, height)).toBeGreaterThanOrEqual(44);
  }
  const anchor = await boxOf(inDock(page, 'Inicio'));
  await inDock(page, 'Inicio').click();
  const row = await boxOf(page.getByRole('button', { name: 'Reponer' }).last());
  // Heights count from the top, so above means that the row's lower edge has the smaller number.
  expect(row.y + row.height).toBeLessThan(anchor.y);
  // Compares right edges: a row ending at 380 and a button ending at 370 differ by 10, which
  // passes.
  expect(Math.abs(row.x + row.width - anchor.x - anchor.width)).toBeLessThan(20);
});

test('no button of the dock moves while the terminal still loads, and the cart opens when it has', async ({
  page,
  demo,
}) => {
  await storeSession(page, demo, 'caja@boldo.test');
  // The route has to be in place before the screen opens, or the request would slip past it.
  const letAnswer = await holdBack(page, '**/pos-sessions/active*');
  await openScreen(page, '/pos');
  const places = () =>
    dockOf(page)
      .getByRole('button')
      .evaluateAll((buttons) => buttons.map((button) => button.getBoundingClientRect().x));
  await expect(inDock(page, 'Carrito')).toBeVisible();
  // The menu has moved out of the way by then.
  await centerOf(inDock(page, 'Carrito'));
  const before = await places();
  // One press, made before the answer is let through and not repeated: the cart must open from it
  // alone.
  await inDock(page, 'Carrito').click();
  letAnswer();
  await expect(openSheet(page)).toContainText('Orden actual');
  expect(await places()).toEqual(before);
});

async function boxOf(element: Locator) {
  const box = await element.boundingBox();
  if (!box) throw new Error('The element is not on the page.');
  return box;
}
