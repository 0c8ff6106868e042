/*
 * Opens three places one on top of the other and goes back through them, waiting for each to show
 * before the next step.
 */
import { expect, signIn, test } from './fixtures';

test('the back button leads out of a sheet, then out of a screen, and never out of the app', async ({
  device,
}) => {
  await signIn(device, 'duena@boldo.test');
  device.openLink('kovapos://catalog');
  await device.press(/Empanada de pino/);
  await device.see('Editar foto de Empanada de pino');
  await device.press('Avisos');
  await device.see('Listo');

  device.goBack();
  await device.see('Editar foto de Empanada de pino');
  device.goBack();
  await device.see(/Sopaipillas con pebre/);
  device.goBack();
  await device.see('Cerrar menú');
  // The last step back ends on the menu.
  expect(device.isClosed()).toBe(false);
});
