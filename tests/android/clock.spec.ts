import { expect, signIn, test } from './fixtures';

const { TZ } = process.env;

test.afterEach(() => {
  process.env.TZ = TZ ?? 'UTC';
});

test("times follow the device's zone once people have corrected it", async ({ device }) => {
  const opened = /^Abierta \d/;
  const openTill = async () => {
    device.openLink('kovapos://pos-session');
    await device.see(opened);
    return device.labels().find((label) => opened.test(label));
  };
  process.env.TZ = 'Asia/Tokyo';
  await signIn(device, 'duena@boldo.test');
  const inTokyo = await openTill();
  // By the last of them, the till's screen has made room.
  for (const app of ['catalog', 'reservations', 'loyalty']) {
    device.openLink(`kovapos://${app}`);
    await device.settle();
  }

  process.env.TZ = 'America/Santiago';
  device.leaveAndReturn();
  expect(await openTill()).not.toBe(inTokyo);
});
