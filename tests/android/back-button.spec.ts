import { expect, signIn, test } from './fixtures';

test('the back button leads out of a sheet, then out of a screen, and never out of the app', async ({
  device,
}) => {
  await signIn(device, 'duena@boldo.test');
  device.openLink('kovapos://catalog');
  await device.press(/Ave palta/);
  await device.see('Editar foto de Ave palta');
  await device.press('Avisos');
  await device.see('Listo');

  device.goBack();
  await device.see('Editar foto de Ave palta');
  device.goBack();
  await device.see(/Barros Luco/);
  device.goBack();
  await device.see('Cerrar menú');
  expect(device.isClosed()).toBe(false);
});
