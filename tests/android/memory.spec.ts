/*
 * Opens several apps by link and checks which earlier screens are still in the tree, seen or not.
 */
import { expect, signIn, test } from './fixtures';

test('screens of apps left long ago make room, unless somebody typed there', async ({ device }) => {
  await signIn(device, 'duena@boldo.test');
  device.openLink('kovapos://catalog/menus');
  await device.see('Rige ahora');
  device.openLink('kovapos://inventory/new');
  await device.type(/^Nombre/, 'Harina tostada');

  for (const app of ['reservations', 'loyalty']) {
    device.openLink(`kovapos://${app}`);
    await device.settle();
  }
  // The menu screen has gone, while the form with typed text is still held; one more app mustn't
  // change that.
  expect([device.holds('Rige ahora'), device.holds('Harina tostada')]).toEqual([false, true]);
  device.openLink('kovapos://team');
  await device.settle();
  expect([device.holds('Rige ahora'), device.holds('Harina tostada')]).toEqual([false, true]);
});
