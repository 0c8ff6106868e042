import { waitFor } from '@testing-library/react-native';
import type { User } from '@/core/session/types';
import { keyValueStore } from '@/platform/keyValueStore';
import type { StoredCart } from './types';

const RECORD_KEY = 'kova-active-order';

type SignIn = (tenantId: string, id?: string) => void;
type ActiveOrderStore = ReturnType<
  typeof import('./activeOrderStore')['useActiveOrderStore']['getState']
>;

/** The app's modules as a fresh start loads them. The first thing is done before the device answers. */
async function startApp(doFirst = (_cart: ActiveOrderStore, _signIn: SignIn) => {}) {
  jest.resetModules();
  jest.doMock('@/platform/keyValueStore', () => ({ keyValueStore }));
  jest.requireActual('@/core/device/writeBehindStorage');
  const { useActiveOrderStore, saveCartNow, followCart } =
    jest.requireActual<typeof import('./activeOrderStore')>('./activeOrderStore');
  const { followWorkplace } = jest.requireActual<typeof import('../checkout/followWorkplace')>(
    '../checkout/followWorkplace',
  );
  const { useCurrentUserStore } = jest.requireActual<
    typeof import('@/core/session/currentUserStore')
  >('@/core/session/currentUserStore');
  followWorkplace();
  const signIn: SignIn = (tenantId, id = 'ana') =>
    useCurrentUserStore.getState().setUser({ id, tenantId } as User, {});
  const { persist, getState } = useActiveOrderStore;
  doFirst(getState(), signIn);
  if (!persist.hasHydrated()) await new Promise((resolve) => persist.onFinishHydration(resolve));
  const { getPersistStorage } = jest.requireActual<typeof import('@/core/device/persistStorage')>(
    '@/core/device/persistStorage',
  );
  const leaveApp = () => getPersistStorage('local').writeNow();
  return { cart: getState, saveCartNow, followCart, signIn, leaveApp };
}

const line = {
  productId: 'coffee',
  variantId: null,
  name: 'Café',
  quantity: 2,
  unitPrice: '1800.00',
  options: [{ groupId: 'g', optionId: 'milk', name: 'Leche', priceDelta: '300.00', quantity: 1 }],
  notes: null,
  modifierFreeQuota: { g: 0 },
};

const storedText = async () => (await keyValueStore.getItem(RECORD_KEY)) ?? '';

beforeEach(async () => {
  await keyValueStore.removeItem(RECORD_KEY);
  // Nobody is signed in from the test before.
  await keyValueStore.removeItem('kova-current-user');
});

it('comes back after a restart with its commit id, but without approvals', async () => {
  const { cart, saveCartNow } = await startApp();
  cart().addItem(line);
  cart().setDiscount({ mode: 'PERCENT', value: 40, reason: 'Amigo', approvalToken: 'secret-1' });
  cart().setOverridePriceApprovalToken('secret-2');
  cart().setTable('t1', 'Mesa 1');
  cart().updateNotes('Sin sal');
  cart().addGuestNote('Alérgica al maní');
  const id = cart().commit();
  await saveCartNow();
  expect(await storedText()).toContain(id);
  expect(await storedText()).not.toContain('secret');

  const { cart: restored } = await startApp();
  expect(restored()).toMatchObject({
    items: [line],
    committedOfflineId: id,
    place: { tableId: 't1' },
    overridePriceApprovalToken: null,
  });
  expect(restored().discount).toEqual({ mode: 'PERCENT', value: 40, reason: 'Amigo' });
  expect(restored().grandTotal().toFixed()).toBe('2520');
  expect(restored().notes).toBe('Alérgica al maní · Sin sal');
  restored().setTable('t5', 'Mesa 5');
  expect(restored().notes).toBe('Sin sal');
});

it('stays for the next person who signs in, without what the last one was allowed', async () => {
  const { cart, signIn } = await startApp();
  signIn('boldo');
  cart().addItem(line);
  cart().setDiscount({ mode: 'PERCENT', value: 40, reason: 'Amigo', approvalToken: 'secret-1' });
  cart().setOverridePriceApprovalToken('secret-2');
  signIn('boldo');
  expect(cart().overridePriceApprovalToken).toBe('secret-2');

  signIn('boldo', 'luis');
  expect(cart()).toMatchObject({ items: [line], overridePriceApprovalToken: null });
  cart().addItem({ ...line, productId: 'tea' });
  expect(cart().filledBy?.id).toBe('ana');
  expect(cart().discount).toEqual({ mode: 'PERCENT', value: 40, reason: 'Amigo' });
});

it('keeps a line that was added before the device had answered, beside the stored ones', async () => {
  const first = await startApp();
  first.cart().addItem(line);
  first.cart().commit();
  await first.saveCartNow();

  const { cart, leaveApp } = await startApp(({ addItem }) =>
    addItem({ ...line, productId: 'tea' }),
  );
  const both = [{ productId: 'coffee' }, { productId: 'tea' }];
  expect(cart()).toMatchObject({ items: both, committedOfflineId: null });
  await leaveApp();

  const scone = { ...line, productId: 'scone' };
  const other = await startApp(({ addItem }, signIn) => {
    signIn('aliwen');
    addItem(scone);
  });
  expect(other.cart().items).toMatchObject([...both, scone]);
});

it('says when the device did not take it, and stores it at the next attempt', async () => {
  const { cart, saveCartNow } = await startApp();
  cart().addItem(line);
  const id = cart().commit();
  const write = jest.spyOn(keyValueStore, 'multiSet').mockRejectedValueOnce(new Error('disk full'));
  await expect(saveCartNow()).rejects.toThrow('disk full');
  await saveCartNow();
  expect(await storedText()).toContain(id);
  write.mockRestore();
});

it('is the same in every window, each of which writes only what was done there', async () => {
  const [one, other] = [await startApp(), await startApp()];
  for (const { signIn } of [one, other]) signIn('boldo');
  await Promise.all([one.leaveApp(), other.leaveApp()]);

  one.cart().addItem(line);
  await one.leaveApp();
  await other.followCart();
  expect(other.cart().items).toMatchObject([line]);
  const text = await storedText();
  await other.leaveApp();
  expect(await storedText()).toBe(text);

  // What the device had no room for is not undone by what it still holds.
  const write = jest.spyOn(keyValueStore, 'multiSet').mockRejectedValueOnce(new Error('disk full'));
  one.cart().addItem({ ...line, productId: 'tea' });
  await one.leaveApp().catch(() => undefined);
  await one.followCart();
  expect(one.cart().items).toHaveLength(2);
  write.mockRestore();
});

it('keeps the table that it was opened for without a line, also after a restart and in another window', async () => {
  const first = await startApp();
  first.cart().setTable('t1', 'Mesa 1');
  first.cart().addItem(line);
  await first.saveCartNow();

  const [one, other] = [await startApp(), await startApp()];
  const emptied = { items: [], place: { tableId: 't1', tableLabel: 'Mesa 1' } };
  one.cart().updateQuantity(one.cart().items[0]?.localId ?? '', 3);
  await one.leaveApp();
  await other.followCart();
  for (const { cart } of [one, other]) {
    expect(cart().items).toMatchObject([{ quantity: 3 }]);
    cart().removeItem(cart().items[0]?.localId ?? '');
    expect(cart()).toMatchObject(emptied);
  }
});

it('keeps its table in one window while another takes its lines to another branch', async () => {
  const [one, other] = [await startApp(), await startApp()];
  for (const { signIn, cart } of [one, other]) {
    signIn('boldo');
    cart().takeToBranch('center');
  }
  await Promise.all([one.leaveApp(), other.leaveApp()]);
  one.cart().addItem(line);
  one.cart().setTable('t1', 'Mesa 1');
  one.cart().addGuestNote('Alérgica al maní');
  await one.leaveApp();
  await other.followCart();
  expect(other.cart().place.tableId).toBe('t1');

  other.cart().takeToBranch('beach');
  other.cart().setDiningMode('TAKEAWAY');
  other.cart().updateNotes('Sin sal');
  const prices = () => one.cart().items.map(({ unitPrice, pricedIn }) => [unitPrice, pricedIn]);
  const before = prices();
  await other.leaveApp();
  await one.followCart();
  expect(prices()).toEqual(before);
  other.cart().correctPrice(other.cart().items[0]?.localId ?? '', { unitPrice: '2100.00' });
  await other.leaveApp();
  await one.followCart();
  expect(one.cart()).toMatchObject({
    branchId: 'center',
    place: { tableId: 't1' },
    diningMode: 'DINE_IN',
    items: [line],
    notes: 'Alérgica al maní · Sin sal',
  });
  expect(prices()).toEqual(before);
  one.cart().addItem({ ...line, productId: 'tea' });
  await one.leaveApp();
  await other.followCart();
  expect(other.cart()).toMatchObject({
    branchId: 'beach',
    place: { tableId: null },
    diningMode: 'TAKEAWAY',
    notes: 'Sin sal',
  });
  expect(other.cart().items).toHaveLength(2);

  other.cart().clearOrder();
  await other.leaveApp();
  await one.followCart();
  expect(one.cart()).toMatchObject({ items: [], place: { tableId: 't1' }, notes: null });
});

it('costs what a window in another branch has made of it', async () => {
  const [one, other] = [await startApp(), await startApp()];
  for (const { signIn, cart } of [one, other]) {
    signIn('boldo');
    cart().takeToBranch('center');
  }
  await Promise.all([one.leaveApp(), other.leaveApp()]);
  const weighed = { ...line, measureQuantity: 0.5 };
  const typed = { ...line, isOpenPrice: true };
  for (const added of [line, weighed, typed]) one.cart().addItem(added);
  await one.leaveApp();
  await other.followCart();
  other.cart().takeToBranch('beach');
  const unitPrice = '3600.00';
  const changed = [{ variantId: 'large' }, { measureQuantity: 1 }, { isOpenPrice: true }];
  for (const [place, change] of changed.entries()) {
    const { localId = '' } = other.cart().items[place] ?? {};
    other.cart().replaceItem(localId, { ...line, ...change, unitPrice });
  }
  await other.leaveApp();
  await one.followCart();
  expect(one.cart().items).toMatchObject(changed.map((change) => ({ ...change, unitPrice })));
});

it('waits for its own business while another one sells, also over a restart', async () => {
  const first = await startApp();
  first.cart().addItem(line);
  const id = first.cart().commit();
  first.signIn('boldo');
  expect(first.cart().items).toHaveLength(1);
  first.signIn('aliwen');
  expect(first.cart()).toMatchObject({ items: [], committedOfflineId: null });
  first.cart().addItem({ ...line, productId: 'tea' });
  first.cart().clearOrder();
  first.cart().addItem({ ...line, productId: 'scone' });
  await first.saveCartNow();

  const second = await startApp();
  second.signIn('boldo');
  expect(second.cart()).toMatchObject({ items: [line], committedOfflineId: id });
  second.signIn('aliwen');
  expect(second.cart().items).toMatchObject([{ productId: 'scone' }]);
});

it('comes back from a record in its agreed form, which has less of it and other kinds of prices', async () => {
  const option = { groupId: 'g', optionId: 'milk', name: 'Leche', priceDelta: 300, quantity: 1 };
  const item = {
    ...{ localId: '1-a', productId: 'coffee', name: 'Café', quantity: 2, unitPrice: 1800 },
    ...{ options: [option], modifierFreeQuota: { g: null }, depositAmount: null },
  };
  const place = { tableId: 't1', tableLabel: 'Mesa 1' };
  const state = { items: [item], ...place, notes: 'Sin sal', isGift: false };
  await keyValueStore.setItem(RECORD_KEY, JSON.stringify({ state, version: 0 }));
  const { cart, saveCartNow, signIn } = await startApp();
  expect(cart()).toMatchObject({ place, diningMode: 'DINE_IN' });
  expect(cart().items).toMatchObject([{ unitPrice: '1800', options: [{ priceDelta: '300' }] }]);
  expect(cart().grandTotal().toFixed()).toBe('4200');
  // It can still be read as such.
  await saveCartNow();
  expect(JSON.parse(await storedText()).state).toMatchObject(place);
  cart().setTable('t5', 'Mesa 5');
  expect(cart().notes).toBe('Sin sal');
  // It didn't say whose it was: nobody is asked about their own.
  signIn('boldo', 'luis');
  await waitFor(() => expect(cart().filledBy?.id).toBe('luis'));
});

it.each<[string, Partial<Record<keyof StoredCart, unknown>>]>([
  ['a line without a price', { items: [{ ...line, localId: '1-a', unitPrice: 'free' }] }],
  ['lines that are no list', { items: {} }],
  ['an unknown dining mode', { diningMode: 'FLYING' }],
])('is empty rather than unusable after a record with %s', async (_case, state) => {
  await keyValueStore.setItem(RECORD_KEY, JSON.stringify({ state, version: 0 }));
  const { cart } = await startApp();
  expect(cart()).toMatchObject({ items: [], diningMode: 'DINE_IN' });
});
