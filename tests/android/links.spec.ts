import { placeOnlineOrder } from '#demo/flows/guests';
import { expect, signIn, test } from './fixtures';

/** The first names no screen, and the others one that nobody who is signed in can see. */
const LINKS = ['', 'nowhere', 'gallery', 'login', 'invite?token=invitacion-garzona'];

test('links from outside leave people where they are, in the one app that rings', async ({
  phone,
  demo,
}) => {
  await signIn(phone);
  await phone.settle();
  const before = phone.labels();
  for (const link of LINKS) {
    phone.openLink(`kovapos://${link}`);
    await phone.settle();
    expect(phone.labels(), link).toEqual(before);
    expect(phone.shells(), link).toBe(1);
  }

  placeOnlineOrder(demo, { items: [{ product: 'Barros Luco' }] });
  await expect.poll(phone.sounds).toBeGreaterThan(0);
  await phone.settle();
  expect(phone.sounds()).toBe(1);
});
