import type { Demo } from '#demo/startDemo';
import { expect, type Phone, signIn, test } from './fixtures';

async function fillCart(phone: Phone) {
  await signIn(phone);
  phone.openLink('kovapos://pos');
  await phone.press(/^Ave palta/);
  await phone.press(/^Agregar/);
  await phone.see('Carrito (1)');
}

async function payInCash(phone: Phone) {
  await phone.press('Carrito (1)');
  await phone.press('Continuar');
  await phone.press('Para llevar');
  await phone.press(/^Cobrar/);
  await phone.press('Exacto');
  await phone.press(/^Cobrar/);
  await phone.see('Carrito');
}

const paymentsAt = ({ state }: Demo) =>
  [...state.orders.values()].map(({ payments }) => payments.map(({ amount }) => amount));

test('a sale goes on after the system has ended the app', async ({ phone, demo }) => {
  await fillCart(phone);
  await expect.poll(() => phone.stored('kova-active-order').join()).toContain('Ave palta');
  phone.kill();
  phone.start();
  await payInCash(phone);
  expect(paymentsAt(demo)).toEqual([['5900.00']]);
});

test('a sale without a network goes out once, after the next start', async ({ phone, demo }) => {
  await fillCart(phone);
  phone.setOnline(false);
  await payInCash(phone);
  await expect.poll(() => phone.stored('@kova/sync-queue/sale')).toHaveLength(1);
  phone.kill();
  phone.setOnline(true);
  phone.start();
  await expect.poll(() => phone.stored('@kova/sync-queue/sale')).toEqual([]);
  expect(paymentsAt(demo)).toEqual([['5900.00']]);
});
