/*
 * Opens links that lead nowhere for a signed-in person, first in a running app and then as the
 * reason for a fresh start. Both stories note the number of screens and the labels beforehand and
 * expect the same after each link.
 */
import { placeOnlineOrder } from '#demo/flows/guests';
import { expect, signIn, test } from './fixtures';

/** The first names no screen, and the others one that nobody who is signed in can see. */
const LINKS = ['', 'nowhere', 'gallery', 'login', 'invite?token=invitacion-garzona'];

test('links from outside leave people where they are, in the one app that rings', async ({
  device,
  demo,
}) => {
  await signIn(device);
  await device.settle();
  const before = [device.screens(), device.labels()];
  for (const link of LINKS) {
    device.openLink(`kovapos://${link}`);
    await device.settle();
    expect([device.screens(), device.labels()], link).toEqual(before);
  }

  placeOnlineOrder(demo, { items: [{ product: 'Barros Luco' }] });
  // Waits for the first sound, then for a quiet screen, so that a second one has time to show up
  // before the count.
  await expect.poll(device.sounds).toBeGreaterThan(0);
  await device.settle();
  expect(device.sounds()).toBe(1);
});

test('an app that was opened by such a link starts as from its icon', async ({ device }) => {
  await signIn(device);
  // Ending the process loses what is still being written, so the chosen branch must be on the
  // device before the first kill.
  await expect.poll(() => device.stored('kova-current-user').join()).toMatch(/"activeBranchId":"/);
  await device.settle();
  const before = [device.screens(), device.labels()];
  for (const link of LINKS) {
    device.kill();
    device.start(`kovapos://${link}`);
    await device.settle();
    expect([device.screens(), device.labels()], link).toEqual(before);
  }
});
