import { expect, signIn, test } from './fixtures';

test('the back button leads out of a sheet, then out of a screen, and never out of the app', async ({
  phone,
}) => {
  await signIn(phone, 'duena@boldo.test');
  phone.openLink('kovapos://catalog');
  await phone.press(/Ave palta/);
  await phone.see('Editar foto de Ave palta');
  await phone.press('Avisos');
  await phone.see('Listo');

  phone.goBack();
  await phone.see('Editar foto de Ave palta');
  phone.goBack();
  await phone.see(/Barros Luco/);
  phone.goBack();
  await phone.see('Cerrar menú');
  expect(phone.isClosed()).toBe(false);
});
