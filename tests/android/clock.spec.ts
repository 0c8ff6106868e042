/*
 * Reads the time on the same item's movement in two zones, set through TZ, and expects another
 * text once the app was left and opened again.
 */
import { itemId } from '#demo/seed/inventory';
import { expect, signIn, test } from './fixtures';

const { TZ } = process.env;

test.afterEach(() => {
  // Assigning undefined to an environment variable would store the text "undefined", so an unset
  // zone becomes UTC.
  process.env.TZ = TZ ?? 'UTC';
});

test("times follow the device's zone once people have corrected it", async ({ device }) => {
  const moved = / · .*\d\d:\d\d$/;
  const movement = async () => {
    device.openLink(`kovapos://inventory/movements?item=${itemId('Tomate')}`);
    await device.see(moved);
    return device.labels().find((label) => moved.test(label));
  };
  process.env.TZ = 'Asia/Tokyo';
  await signIn(device, 'duena@boldo.test');
  const inTokyo = await movement();
  // By the last of them, the list has made room.
  for (const app of ['catalog', 'reservations', 'loyalty']) {
    device.openLink(`kovapos://${app}`);
    await device.settle();
  }

  process.env.TZ = 'America/Santiago';
  device.leaveAndReturn();
  expect(await movement()).not.toBe(inTokyo);
});
