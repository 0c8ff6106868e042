/*
 * Pins down the rules of the cart store by calling its actions and reading its state back, without
 * any screen. The cases build on one coffee line and cover how lines merge, when a commit id or an
 * approval stops being valid, and how table, notes and attached order follow the guests. The later
 * ones add `followWorkplace`, which ties the cart to the signed-in person and the branch, and
 * `printedCart`, which turns the cart into a ticket. The store is shared by the whole file, so it
 * is cleared before each test.
 */
import '@/core/device/writeBehindStorage';
import { setToastAdapter } from '@/core/notices/addToast';
import { changeBranch } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { wishesOf } from '@/domain/orders/dishWishes';
import { printedCart } from '../checkout/end/printedCart';
import { followWorkplace } from '../checkout/followWorkplace';
import { useActiveOrderStore } from './activeOrderStore';
import type { NewLine } from './cartLines';

const coffee: NewLine = {
  productId: 'coffee',
  variantId: null,
  name: 'Café',
  quantity: 1,
  unitPrice: '1800.00',
  options: [],
  notes: null,
  modifierFreeQuota: {},
};
const milk = { groupId: 'g', optionId: 'milk', name: 'Leche', priceDelta: '300', quantity: 1 };
const syrup = { ...milk, optionId: 'syrup', name: 'Jarabe' };

/**
 * The place of a cart that belongs to no table.
 */
const NOWHERE = { tableId: null, tableLabel: null, isOpenedAtTable: false };

/**
 * Reads the state afresh on each call; a state kept in a variable would not show later changes.
 */
const cart = () => useActiveOrderStore.getState();
/**
 * Empty when the cart holds no line. Ids are given by the store, so tests look them up at the
 * moment of use.
 */
const firstLine = () => cart().items[0]?.localId ?? '';

beforeEach(() => cart().clearOrder());

describe('adding a line', () => {
  // Each row gives the first line, the second line, and the quantities expected afterwards: `[3]`
  // means that 1 and 2 were merged, `[1, 1]` that two lines remain.
  it.each<[string, Partial<NewLine>, Partial<NewLine>, number[]]>([
    ['the same thing', {}, { quantity: 2 }, [3]],
    ['another price', {}, { unitPrice: '2000.00', name: 'Café nuevo' }, [2]],
    ['another note', {}, { notes: 'Tibio' }, [1, 1]],
    ['another variant', {}, { variantId: 'large' }, [1, 1]],
    ['the same options', { options: [milk, syrup] }, { options: [milk, syrup] }, [2]],
    ['options in another order', { options: [milk, syrup] }, { options: [syrup, milk] }, [1, 1]],
    ['another typed price', { isOpenPrice: true }, { isOpenPrice: true, unitPrice: '1' }, [1, 1]],
    ['the same weight', { measureQuantity: 0.5 }, { measureQuantity: 0.5 }, [2]],
    ['another weight', { measureQuantity: 0.5 }, { measureQuantity: 0.25 }, [1, 1]],
    [
      'another combo',
      { bundleComponentSelections: [{ bundleItemId: 'a' }] },
      { bundleComponentSelections: [{ bundleItemId: 'b' }] },
      [1, 1],
    ],
  ])('of %s', (_case, first, second, quantities) => {
    cart().addItem({ ...coffee, ...first });
    cart().addItem({ ...coffee, ...second });
    expect(cart().items.map(({ quantity }) => quantity)).toEqual(quantities);
    // A merged line takes the newer price but keeps its first name: 1800.00 followed by 2000.00
    // becomes one line of 2 at 2000.00, still called 'Café'. Lines that stay apart keep their own
    // price.
    const { unitPrice } = { ...coffee, ...(quantities.length === 1 && second) };
    const expected = { ...coffee, ...first, unitPrice, quantity: quantities[0] };
    expect(cart().items[0]).toMatchObject(expected);
    // Two lines must not share an id, or a change to one would reach the other.
    expect(new Set(cart().items.map(({ localId }) => localId)).size).toBe(quantities.length);
  });
});

describe('the commit id', () => {
  // The changes are functions because `firstLine()` has an id to return only once the test has
  // added its line.
  it.each<[string, () => void]>([
    ['another line', () => cart().addItem({ ...coffee, productId: 'tea' })],
    ['one more', () => cart().addItem(coffee)],
    ['an edited line', () => cart().replaceItem(firstLine(), { ...coffee, options: [milk] })],
    ['a quantity', () => cart().updateQuantity(firstLine(), 2)],
    ['a quantity of 0', () => cart().updateQuantity(firstLine(), 0)],
    ['a removed line', () => cart().removeItem(firstLine())],
    [
      'the note of a line',
      () => cart().updateItemWishes(firstLine(), wishesOf({ notes: 'Tibio' })),
    ],
    ['a discount', () => cart().setDiscount({ mode: 'FIXED', value: 500, reason: null })],
    ['emptying the cart and taking it back', () => emptyAndRestore()],
  ])('changes with %s', (_case, change) => {
    cart().addItem(coffee);
    const id = cart().commit();
    change();
    // The id is dropped by the change itself, and only the next `commit` makes another. A sale
    // with other contents therefore cannot go out under the id of the earlier one.
    expect(cart().committedOfflineId).toBeNull();
    expect(cart().commit()).not.toBe(id);
  });

  it('outlives everything that does not change what is charged', () => {
    cart().addItem(coffee);
    cart().setDiscount({ mode: 'PERCENT', value: 50, reason: null });
    const id = cart().commit();
    cart().setDiscountApprovalToken('approved');
    cart().setOverridePriceApprovalToken('approved');
    cart().updateNotes('Sin apuro');
    cart().setOrderName('Ana');
    cart().setCustomer('c1', 'Ana');
    cart().setTable('t1', 'Mesa 1');
    cart().setDiningMode('TAKEAWAY');
    // Committing the same sale again has to give the same id, so approvals, notes, names and the
    // table must leave it alone.
    expect(cart().commit()).toBe(id);
    // The token is added to the discount that is there, without touching its mode, value or
    // reason.
    expect(cart().discount).toEqual({
      mode: 'PERCENT',
      value: 50,
      reason: null,
      approvalToken: 'approved',
    });
  });
});

/**
 * A full round trip: what the snapshot leaves out is lost here.
 */
function emptyAndRestore() {
  const snapshot = cart().snapshotCart();
  cart().clearOrder();
  cart().restoreCart(snapshot);
}

it('takes an emptied cart back whole', () => {
  cart().addItem(coffee);
  cart().setTable('t1', 'Mesa 1');
  cart().setCustomer('c1', 'Ana');
  cart().setDiscount({ mode: 'FIXED', value: 500, reason: 'Amigo', approvalToken: 'approved' });
  const before = cart().snapshotCart();
  emptyAndRestore();
  expect(cart().snapshotCart()).toEqual(before);
  // The commit id stays out of the snapshot, so a cart taken back is committed under a new one.
  expect(before).not.toHaveProperty('committedOfflineId');
});

it('needs a new approval for its discount once it holds more', () => {
  cart().addItem(coffee);
  cart().setDiscount({ mode: 'PERCENT', value: 60, reason: null });
  cart().setDiscountApprovalToken('approved');
  // 60% of a fuller cart is a larger sum than the one approved, though the discount itself has not
  // changed.
  cart().addItem({ ...coffee, productId: 'champagne' });
  expect(cart().discount).toEqual({ mode: 'PERCENT', value: 60, reason: null });
});

// The last column tells whether the approval survives. Notes change neither the dishes nor their
// cost; a swap for another dish drops the approval even at an equal price.
it.each<[string, () => void, boolean]>([
  ['a note', () => cart().updateItemWishes(firstLine(), wishesOf({ notes: 'Tibio' })), true],
  ['a note in its dialog', () => cart().replaceItem(firstLine(), { ...coffee, notes: 'X' }), true],
  ['another price', () => cart().replaceItem(firstLine(), { ...coffee, unitPrice: '9' }), false],
  ['an option', () => cart().replaceItem(firstLine(), { ...coffee, options: [milk] }), false],
  ['a quantity', () => cart().updateQuantity(firstLine(), 2), false],
  [
    'another dish for as much',
    () => cart().replaceItem(firstLine(), { ...coffee, productId: 'tea' }),
    false,
  ],
])(
  '%s leaves a discount approved only if the same dishes cost as much as before',
  (_case, change, isKept) => {
    cart().addItem(coffee);
    cart().setDiscount({ mode: 'PERCENT', value: 60, reason: null, approvalToken: 'approved' });
    change();
    expect(cart().discount?.approvalToken).toBe(isKept ? 'approved' : undefined);
  },
);

it('needs a new approval once the dearest typed price is gone, and not for what cost less', () => {
  const typed = (unitPrice: string) => ({ ...coffee, unitPrice, isOpenPrice: true });
  // Removes a line by setting its quantity to 0, and returns what is left of the price approval.
  const remove = (unitPrice: string) => {
    const line = cart().items.find((item) => item.unitPrice === unitPrice);
    cart().updateQuantity(line?.localId ?? '', 0);
    return cart().overridePriceApprovalToken;
  };
  cart().setOverridePriceApprovalToken('approved');
  for (const price of ['30000.00', '4000.00', '500.00']) cart().addItem(typed(price));
  // The dearest line of all, but its price was not typed, so removing it leaves the approval
  // alone.
  cart().addItem({ ...coffee, unitPrice: '90000.00' });
  expect(remove('90000.00')).toBe('approved');
  // 30000.00 is still in the cart, so the highest typed price is unchanged. Once that one goes
  // too, the approval ends.
  expect(remove('4000.00')).toBe('approved');
  expect(remove('30000.00')).toBeNull();

  // Changed into a size with a price of its own, it could come back at any price.
  cart().setOverridePriceApprovalToken('approved');
  // Only the line typed at 500.00 is left by now. Retyping it at 400.00 stays below what was
  // approved.
  cart().replaceItem(firstLine(), typed('400.00'));
  expect(cart().overridePriceApprovalToken).toBe('approved');
  // The plain coffee has no typed price, so nothing remains that the approval could stand for.
  cart().replaceItem(firstLine(), coffee);
  expect(cart().overridePriceApprovalToken).toBeNull();
});

it('has a table only for who eats here', () => {
  cart().setDiningMode('TAKEAWAY');
  // Choosing a table turns a takeaway order into one eaten here; choosing delivery next takes the
  // table away again.
  cart().setTable('t1');
  expect(cart().diningMode).toBe('DINE_IN');
  cart().setDiningMode('DELIVERY');
  expect(cart()).toMatchObject({ diningMode: 'DELIVERY', place: NOWHERE });

  const heard = jest.fn();
  const stop = useActiveOrderStore.subscribe(heard);
  // Setting the mode it already has must not notify subscribers.
  cart().setDiningMode('DELIVERY');
  stop();
  expect(heard).not.toHaveBeenCalled();
});

// The last column tells whether the guests' own words are still in the notes after the move; typed
// notes stay in each case. The moves to `t2` and `t5` differ in the third argument: an explicit
// null goes with the joined table, leaving it out means a table of other guests.
it.each<[string, () => void, boolean]>([
  ['stays at it', () => cart().setTable('t1', '1'), true],
  [
    'goes with them to the one that theirs was joined to',
    () => cart().setTable('t2', '2', null),
    true,
  ],
  ['reaches no other', () => cart().setTable('t5', '5'), false],
  [
    'comes back with it after another one was chosen by mistake',
    () => {
      // Passes through another table and no table before returning, so the words have to be
      // remembered with their table and not simply deleted.
      for (const id of ['t5', null, 't1']) cart().setTable(id);
    },
    true,
  ],
  ['reaches no other that takes orders', () => cart().openAtTable('t5', '5'), false],
  ['reaches nobody at the counter', () => cart().setTable(null), false],
  ['reaches nobody who takes the food away', () => cart().setDiningMode('TAKEAWAY'), false],
])('what the guests of a table have said %s, and what was typed does', (_where, go, stays) => {
  cart().addItem(coffee);
  cart().setTable('t1', '1');
  cart().updateNotes('Sin sal');
  // A second try.
  for (const said of ['Alérgica al maní', undefined, 'Alérgica al maní']) cart().addGuestNote(said);
  // Guest words come before typed ones. The repeated note appears once, and undefined adds
  // nothing.
  expect(cart().notes).toBe('Alérgica al maní · Sin sal');
  // Replaces the typed part only; what the guests said stays in front of it.
  cart().updateNotes('Con sal');
  go();
  expect(cart().notes).toBe(stays ? 'Alérgica al maní · Con sal' : 'Con sal');
});

it('keeps its table without a line only if it was opened for that table', () => {
  // The table comes before any line here, so the cart was opened for it, and this survives being
  // emptied and taken back.
  cart().setTable('t1', 'Mesa 1');
  cart().addItem(coffee);
  emptyAndRestore();
  cart().removeItem(firstLine());
  expect(cart()).toMatchObject({ place: { tableId: 't1', tableLabel: 'Mesa 1' } });

  cart().clearOrder();
  // The other order: the line was there first, so the table goes when the last line does.
  cart().addItem(coffee);
  cart().setTable('t1', 'Mesa 1');
  cart().removeItem(firstLine());
  expect(cart()).toMatchObject({ place: NOWHERE });
});

it('starts a round from nothing, and leaves only its table behind', () => {
  cart().addItem(coffee);
  cart().setOverridePriceApprovalToken('approved');
  // Attaching to an order empties the cart, so lines picked earlier do not slip into the round.
  cart().attachToOrder({ id: 'o1', orderNumber: 7 });
  expect(cart()).toMatchObject({ items: [], overridePriceApprovalToken: null });
  cart().openAtTable('t1', 'Mesa 1');
  cart().addItem(coffee);
  cart().setCustomer('c1', 'Ana');
  cart().commit();
  // Lines, customer, approval and commit id go with the round; the table stays for the next order
  // there.
  cart().detachOrder();
  expect(cart()).toMatchObject({
    items: [],
    attachedOrder: null,
    committedOfflineId: null,
    place: { tableId: 't1' },
    customerId: null,
    overridePriceApprovalToken: null,
  });
});

// 10% of 4995 is 499.5, which is rounded to 500 and leaves 4495. A discount is capped at the
// price: 150% takes off 4995, and a fixed 8000 takes 5000 off 5000. A fixed amount is not rounded,
// so 99.5 leaves 4900.5.
it.each([
  ['PERCENT', 10, '4995', '500', '4495'],
  ['PERCENT', 150, '4995', '4995', '0'],
  ['FIXED', 8000, '5000', '5000', '0'],
  ['FIXED', 99.5, '5000', '99.5', '4900.5'],
] as const)('a %s discount of %s on %s is %s', (mode, value, unitPrice, discount, total) => {
  cart().addItem({ ...coffee, unitPrice });
  cart().setDiscount({ mode, value, reason: null });
  expect(cart().discountAmount().toFixed()).toBe(discount);
  expect(cart().grandTotal().toFixed()).toBe(total);
});

it('keeps its table through a sign-out, and only its lines in another branch', async () => {
  const notices: string[] = [];
  // `push` returns the new length, which serves as the id of the toast.
  setToastAdapter({ add: ({ title }) => String(notices.push(title)) });
  followWorkplace();
  const { setUser, clearUser } = useCurrentUserStore.getState();
  // Clears the user before setting the next one, so that each change of person passes through a
  // signed-out state.
  const signIn = (id: string, branchId: string) => {
    clearUser();
    setUser({ id, tenantId: 'boldo' } as User, {});
    return changeBranch(branchId);
  };
  await signIn('ana', 'center');
  cart().addItem(coffee);
  cart().setTable('t1', 'Mesa 1');
  await signIn('luis', 'center');
  expect(cart()).toMatchObject({ place: { tableId: 't1', tableLabel: 'Mesa 1' } });
  expect(notices).toEqual([]);
  // Taken in the first branch with the table set, to be restored in the other branch further down.
  const before = cart().snapshotCart();
  await signIn('luis', 'beach');
  expect(notices).toEqual(['El carrito ya no va a la mesa Mesa 1']);
  const elsewhere = { place: NOWHERE, diningMode: 'DINE_IN' };
  expect(cart()).toMatchObject({ ...elsewhere, items: [coffee] });

  cart().clearOrder();
  // Restoring must not bring the table of one branch into another: the line returns, the place
  // does not.
  cart().restoreCart(before);
  expect(cart()).toMatchObject({ ...elsewhere, items: [coffee] });

  // What it costs there holds here no more, until somebody adds it anew.
  const prices = () => cart().items.map(({ pricedIn, quantity }) => [pricedIn, quantity]);
  // `pricedIn` names the branch a price comes from while the cart is elsewhere.
  expect(prices()).toEqual([['center', 1]]);
  cart().addItem({ ...coffee, productId: 'tea' });
  await changeBranch('center');
  // Back in the first branch the coffee loses its mark, and the tea added at the other one gets
  // it.
  expect(prices()).toEqual([
    [undefined, 1],
    ['beach', 1],
  ]);
  // Adding the tea anew merges it into the marked line and brings a local price, so the mark goes
  // and the quantity becomes 2.
  cart().addItem({ ...coffee, productId: 'tea' });
  expect(prices()).toEqual([
    [undefined, 1],
    [undefined, 2],
  ]);
  await changeBranch('beach');

  const account = { id: 'o1', orderNumber: 7 };
  cart().attachToOrder(account);
  await signIn('ana', 'beach');
  // Nothing was picked for it yet, and the next person serves somebody else.
  expect(cart().attachedOrder).toBeNull();
  cart().attachToOrder(account);
  // With a line in the cart the round has begun, so it survives the next sign-in. A change of
  // branch still ends it.
  cart().addItem(coffee);
  await signIn('luis', 'beach');
  expect(cart().attachedOrder).toEqual(account);
  await changeBranch('center');
  expect(cart().attachedOrder).toBeNull();
});

it('gives back what was left in its branch once nobody is at another sale, or about to begin one', async () => {
  jest.useFakeTimers();
  cart().clearOrder();
  cart().addItem(coffee);
  cart().leaveInBranch(['sent']);
  // A chosen table counts as a sale about to begin, so the cart left behind has to wait, although
  // there are no lines yet.
  cart().setTable('t1', 'Mesa 1');
  await jest.advanceTimersByTimeAsync(1000);
  expect(cart().items).toEqual([]);
  // Without the table nothing is in the way, and the line comes back within the next second.
  cart().setTable(null);
  await jest.advanceTimersByTimeAsync(1000);
  expect(cart().items).toMatchObject([coffee]);
  jest.useRealTimers();
});

test('a ticket made of the cart names its table, and the deposit of its containers', () => {
  // Two coffees at 1800 make 3600.00, two deposits of 300 make 600.00, and the total of 4200.00
  // includes both.
  cart().addItem({ ...coffee, quantity: 2, depositAmount: '300' });
  cart().setTable('t4', '4');
  expect(printedCart(cart())).toMatchObject({
    tableId: 't4',
    subtotal: '3600.00',
    depositTotal: '600.00',
    total: '4200.00',
  });
});
