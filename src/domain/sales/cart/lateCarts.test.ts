/*
 * Starts the cart on a device that refuses reads and writes, then lets the device answer again.
 * One sale is stored beforehand and another begins during the failure, and both are followed until
 * the stored one is taken up. The stores are imported inside the test because they have to load
 * while the device already fails.
 */
import { keyValueStore } from '@/platform/keyValueStore';

const full = () => Promise.reject(new Error('database or disk is full'));

const line = (localId: string) => ({
  localId,
  productId: localId,
  variantId: null,
  name: localId,
  quantity: 1,
  unitPrice: '8900',
  options: [],
  notes: null,
  modifierFreeQuota: {},
});

const record = (state: object) => JSON.stringify({ state, version: 0 });

/**
 * Reads fail as well as writes, until the returned function puts the real methods back.
 */
const shutDevice = () => {
  const names = ['getItem', 'setItem', 'multiSet', 'getAllKeys'] as const;
  const spies = names.map((name) => jest.spyOn(keyValueStore, name).mockImplementation(full));
  return () => {
    for (const spy of spies) spy.mockRestore();
  };
};

it('a full device that has room again gives back the sale it was at, after the one that began meanwhile', async () => {
  const atBranch = { tenantId: 'café', branchId: 'centre' };
  const sent = { cartId: 'earlier', tenantId: 'café', lines: [{ localId: 'stew', quantity: 1 }] };
  await keyValueStore.multiSet([
    [
      'kova-active-order',
      record({ ...atBranch, items: [line('stew')], committedOfflineId: 'earlier' }),
    ],
    ['kova-sent-carts', record({ carts: [sent] })],
  ]);

  const makeRoom = shutDevice();
  await import('@/core/device/writeBehindStorage');
  const { saveCartNow, useActiveOrderStore } = await import('./activeOrderStore');
  const { useSentCarts } = await import('../checkout/sale-record/sentCarts');
  const { keepSale } = await import('../checkout/sale-record/noteSale');
  const { NOTHING_SENT } = await import('../checkout/sale-record/types');
  const cart = () => useActiveOrderStore.getState();
  useActiveOrderStore.setState(atBranch);
  // One turn of the event loop lets the rejected reads settle before a line is added.
  await new Promise((later) => setTimeout(later));
  cart().addItem(line('soup'));
  // `cartId` has to follow the spread of `sent`, or both sales would be recorded as 'earlier'.
  keepSale({ ...NOTHING_SENT, ...sent, cartId: 'now' });
  await expect(saveCartNow()).rejects.toThrow('full');

  makeRoom();
  await saveCartNow();
  expect(cart().items).toMatchObject([{ name: 'soup' }]);
  expect(useSentCarts.getState().carts.map(({ cartId }) => cartId)).toEqual(['earlier', 'now']);
  // Soup is in the cart, yet saving it must not have cost the device its stew.
  expect(await keyValueStore.getItem('kova-active-order')).toContain('stew');

  // With soup cleared first, stew has to come back as the only line, under its old commit id.
  cart().clearOrder();
  expect(cart().takeUpUnfinished()).toBe(true);
  expect(cart()).toMatchObject({ items: [{ name: 'stew' }], committedOfflineId: 'earlier' });
});
