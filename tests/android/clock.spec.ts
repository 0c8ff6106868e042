import { sell } from '../../e2e/sell';
import { expect, signIn, test } from './fixtures';

const { TZ } = process.env;

test.afterEach(() => {
  process.env.TZ = TZ ?? 'UTC';
});

test("times follow the device's zone once people have corrected it", async ({ device, demo }) => {
  await sell(demo, 1);
  const sold = /^Para llevar · .*\d\d:\d\d$/;
  const ticket = async () => {
    device.openLink('kovapos://orders/historial');
    await device.see(sold);
    return device.labels().find((label) => sold.test(label));
  };
  process.env.TZ = 'Asia/Tokyo';
  await signIn(device, 'duena@boldo.test');
  const inTokyo = await ticket();
  // By the last of them, the list has made room.
  for (const app of ['catalog', 'reservations', 'loyalty']) {
    device.openLink(`kovapos://${app}`);
    await device.settle();
  }

  process.env.TZ = 'America/Santiago';
  device.leaveAndReturn();
  expect(await ticket()).not.toBe(inTokyo);
});
