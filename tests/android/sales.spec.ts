/*
 * Two cash sales on a device that is killed and started again, checked against the orders and
 * payments in the demo's state. In the first, the app dies with a full cart and is paid
 * afterwards; in the second, it dies after a payment made offline. Either way exactly one order
 * with one payment may come out.
 */
import type { Demo } from '#demo/startDemo';
import { type Device, expect, signIn, test } from './fixtures';

async function fillCart(device: Device) {
  await signIn(device);
  device.openLink('kovapos://pos');
  await device.press(/^Ave palta/);
  await device.press(/^Agregar/);
  await device.see('Carrito (1)');
}

async function payInCash(device: Device) {
  await device.press('Carrito (1)');
  await device.press('Continuar');
  await device.press('Para llevar');
  await device.press(/^Cobrar/);
  await device.press('Exacto');
  await device.press(/^Cobrar/);
  await device.see('Carrito');
}

/**
 * Grouped by order, so a sale sent twice shows either way: as [['5900.00'], ['5900.00']] or as
 * [['5900.00', '5900.00']].
 */
const paymentsAt = ({ state }: Demo) =>
  [...state.orders.values()].map(({ payments }) => payments.map(({ amount }) => amount));

test('a sale goes on after the system has ended the app', async ({ device, demo }) => {
  await fillCart(device);
  // The label can show before the cart is stored, and a kill in between would lose the line.
  await expect.poll(() => device.stored('kova-active-order').join()).toContain('Ave palta');
  device.kill();
  device.start();
  await payInCash(device);
  expect(paymentsAt(demo)).toEqual([['5900.00']]);
});

test('a sale without a network goes out once, after the next start', async ({ device, demo }) => {
  await fillCart(device);
  device.setOnline(false);
  await payInCash(device);
  await expect.poll(() => device.stored('@kova/sync-queue/sale')).toHaveLength(1);
  device.kill();
  device.setOnline(true);
  device.start();
  await expect.poll(() => device.stored('@kova/sync-queue/sale')).toEqual([]);
  expect(paymentsAt(demo)).toEqual([['5900.00']]);
});
