/*
 * Checks, field by field, what is left of a sale after each way in which it ends or is
 * interrupted. Each test fills cart and charge sheet through sellWithEverything, goes one way, and
 * compares the names of the fields still there with the list in that row. The names come from the
 * keys of IN_CART and ON_SHEET, and toEqual compares their order too, so the expected lists are
 * built from the same keys.
 */
import { act, renderHook } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { customerId } from '#demo/seed/customers';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_MEMBER } from '#demo/seed/loyalty';
import {
  addLine,
  cart,
  killOver,
  newOrders,
  openCheckout,
  setLine,
  shift,
  switches,
} from '#tests/checkoutShift';
import { payAsColleague } from '#tests/payAsColleague';
import { getPersistStorage } from '@/core/device/persistStorage';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { changeBranch } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { EMPTY_LOYALTY_DRAFT } from '@/domain/guests/loyalty/loyaltyDraft';
import { followCart, useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { EMPTY_CART } from '@/domain/sales/cart/storedCart';
import type { ActiveOrder } from '@/domain/sales/cart/types';
import { followWorkplace } from '@/domain/sales/checkout/followWorkplace';
import { changeQuantity, emptyCart } from '@/domain/sales/checkout/given-up/giveUpCart';
import { askWhoTookIt } from '@/domain/sales/checkout/on-screen/askWhoTookIt';
import type { ChargeFields } from '@/domain/sales/checkout/on-screen/checkoutState';
import { stop } from '@/domain/sales/checkout/on-screen/checkoutStore';
import { OtherTotal } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import { currentSale } from '@/domain/sales/checkout/sale-record/currentSale';
import { noteSale } from '@/domain/sales/checkout/sale-record/noteSale';
import { NOTHING_SENT } from '@/domain/sales/checkout/sale-record/types';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { useOpenSession } from '@/domain/till/useOpenSession';
import { keyValueStore } from '@/platform/keyValueStore';
import { useSaveOrderModes } from './save/useSaveOrderModes';

/*
 * Everything that a sale knows, against every way in which it ends or is left alone. What a new field of
 * a sale may do to the next customer has to be decided here: without it the types don't fit.
 */

const APPROVED = {
  mode: 'PERCENT',
  value: 10,
  reason: 'Atraso',
  approvalToken: 'approved',
} as const;

/**
 * Each value has to differ from that of an empty cart, since whatIsInCart mostly tells a leftover
 * by its being equal to the one here. The omitted fields aren't compared by name; the lines and
 * the sale record have checks of their own in the tests.
 */
const IN_CART: Omit<
  ActiveOrder,
  | 'items'
  | 'committedOfflineId'
  | 'attachedOrder'
  | 'tenantId'
  | 'setAside'
  | 'unfinished'
  | 'branchId'
> = {
  notes: 'Alérgica al maní',
  orderName: 'Sofía',
  discount: APPROVED,
  overridePriceApprovalToken: 'approved',
  place: { tableId: tableId('T5'), tableLabel: 'T5', isOpenedAtTable: true, accountId: null },
  customerId: customerId('sofia.henriquez@correo.test'),
  customerLabel: 'Sofía Henríquez',
  // No cart has this and a table, but each of them has to go.
  diningMode: 'TAKEAWAY',
  filledBy: { id: 'marta', name: 'Marta Rojas' },
};

/**
 * Pairs the action that fills a field with the check whether it is still filled. Both receive the
 * sheet as an argument, so that each call can use the latest render.
 */
type OnSheet = { enter: (sheet: PosCheckout) => void; isThere: (sheet: PosCheckout) => boolean };

const ON_SHEET: Record<keyof ChargeFields, OnSheet> = {
  pickedMethodId: {
    enter: ({ selectMethod }) => selectMethod(paymentMethodId('Débito')),
    isThere: ({ methodPicked }) => methodPicked,
  },
  amountReceived: {
    enter: ({ setAmountReceived }) => setAmountReceived('50000'),
    isThere: ({ amountReceived }) => amountReceived === '50000',
  },
  exactFor: {
    // The same 50000 as for amountReceived, whose check would fail if this later call put in
    // another sum.
    enter: ({ setAmountReceived }) => setAmountReceived('50000', 'the service'),
    isThere: ({ exactFor }) => exactFor === 'the service',
  },
  giftCardCode: {
    enter: ({ setGiftCardCode }) => setGiftCardCode('KOVA-1A2B-3C4D-5E6F'),
    isThere: ({ giftCardCode }) => giftCardCode !== '',
  },
  reference: {
    enter: ({ setDetails }) => setDetails({ reference: 'A-17' }),
    isThere: ({ reference }) => reference !== '',
  },
  tip: { enter: ({ setTip }) => setTip(700), isThere: ({ tip }) => tip > 0 },
  isTipTyped: {
    // Repeats the 700 from above and adds only that it was typed.
    enter: ({ setTip }) => setTip(700, true),
    isThere: ({ isTipTyped }) => isTipTyped,
  },
  couponCode: {
    enter: ({ setCouponCode }) => setCouponCode('BOLDO10'),
    isThere: ({ couponCode }) => couponCode !== '',
  },
  loyaltyIdentifier: {
    enter: ({ setLoyaltyIdentifier }) => setLoyaltyIdentifier(SAMPLE_MEMBER),
    isThere: ({ loyaltyIdentifier }) => loyaltyIdentifier !== '',
  },
  loyaltyDraft: {
    enter: ({ setLoyaltyDraft }) =>
      setLoyaltyDraft({ intent: { kind: 'POINTS', points: 100 }, credit: 1000 }),
    // Looks at the credit alone, so a draft worth nothing counts as gone.
    isThere: ({ loyaltyCredit }) => loyaltyCredit > 0,
  },
  asked: {
    // This question and the next are raised from outside the sheet, so neither enter uses its
    // argument; the sheet only shows that they are there.
    enter: () => void stop(new OtherTotal('', { base: 1, surcharge: 0 })),
    isThere: ({ asked }) => asked !== null,
  },
  moneyQuestion: {
    enter: () =>
      askWhoTookIt({
        colleague: { id: 'luis', name: 'Luis', tillId: 'his own' },
        sum: 8900,
        answer: async () => false,
      }),
    isThere: ({ moneyQuestion }) => moneyQuestion !== null,
  },
};

/**
 * 'discountApproval' is no field of the cart. It stands for the token inside the discount, which
 * can go while the discount stays.
 */
type Known = keyof typeof IN_CART | keyof ChargeFields | 'discountApproval';
const SHEET = Object.keys(ON_SHEET) as (keyof ChargeFields)[];
const CART = Object.keys(IN_CART) as (keyof typeof IN_CART)[];
/**
 * Listed apart because another person at the terminal, or another branch, is expected to keep the
 * discount but neither of these.
 */
const APPROVALS: Known[] = ['overridePriceApprovalToken', 'discountApproval'];
const PLACE: Known[] = ['place'];
/**
 * Filtering keeps the order of known, on which the comparison with toEqual depends.
 */
const without = (known: readonly Known[], gone: readonly Known[]) =>
  known.filter((field) => !gone.includes(field));

function whatIsInCart(): Known[] {
  const now = cart();
  const isThere = (field: keyof typeof IN_CART) => {
    // One truthy value is enough: a table's label left behind counts, while a place of nulls and
    // false doesn't.
    if (field === 'place') return Object.values(now.place).some(Boolean);
    // Somebody else may be named here by then, and only Marta belongs to the sale that was filled
    // in.
    if (field === 'filledBy') return now.filledBy?.id === 'marta';
    // The discount may lose its approvalToken and be another object for it, so it is held against
    // null and not against the one in IN_CART.
    return field === 'discount' ? now.discount !== null : now[field] === IN_CART[field];
  };
  // Without a discount the chain gives undefined, so no approval is counted either.
  const isApproved = now.discount?.approvalToken !== undefined;
  return [...CART.filter(isThere), ...(isApproved ? (['discountApproval'] as const) : [])];
}

/**
 * Cart first, then sheet, in the order in which the first test joins its expected list.
 */
const whatIsThere = (sheet: PosCheckout): Known[] => [
  ...whatIsInCart(),
  ...SHEET.filter((field) => ON_SHEET[field].isThere(sheet)),
];

type Checkout = Awaited<ReturnType<typeof openCheckout>>;

/**
 * Repeats the work until it answers true. Four refusals are let pass; after a fifth, presses is 5
 * and the expectation throws, so a sale that never goes through fails instead of looping for ever.
 */
async function press(work: () => Promise<boolean>) {
  // The server's total is shown before it is paid.
  for (let presses = 1; !(await act(work)); presses++) expect(presses).toBeLessThan(5);
}
const charge = (checkout: Checkout) => press(() => checkout.current.checkout());

/**
 * Coupon and redemption are taken off along with the line. The loyalty identifier stays in, so the
 * rows without a network still show whether that is forgotten.
 */
function loseNetwork({ current }: Checkout) {
  setLine(false);
  act(() => {
    current.setCouponCode('');
    current.setLoyaltyDraft(EMPTY_LOYALTY_DRAFT);
  });
}

/**
 * The hook gets the sheet as it is at this moment. Its callbacks do nothing, because only what
 * remains in cart and sheet matters afterwards.
 */
async function saveAs(checkout: Checkout, kind: 'createPickup' | 'createDelivery') {
  const { result } = renderHook(() => useSaveOrderModes(checkout.current, () => undefined), shift);
  const address = { address: 'Av. Italia 1200', fee: 0 };
  await act(() => result.current[kind](address, () => undefined));
}

/**
 * Plays a second window by storing another cart under the same key and letting this window follow
 * it.
 */
async function startInOtherWindow() {
  const { tenantId, items } = cart();
  // The dishes stay the same, but the new localId makes them lines of another cart.
  const next = items.map((line) => ({ ...line, localId: 'of the next one' }));
  const state = { ...EMPTY_CART, items: next, tenantId, setAside: {}, unfinished: [] };
  // Has to come before setItem: a write still due from this window could otherwise land on top of
  // the other cart.
  await getPersistStorage('local').writeNow();
  await keyValueStore.setItem('kova-active-order', JSON.stringify({ state, version: 0 }));
  await act(followCart);
}

/**
 * Keeps whatever isn't named: a new id is a colleague in the same business, a new tenantId the
 * same person in another one. With nobody signed in it does nothing.
 */
const signIn = (change: Partial<User>) =>
  act(() => {
    const { user, ...rest } = useCurrentUserStore.getState();
    if (user) rest.setUser({ ...user, ...change }, {});
  });

/**
 * Changes the order within the demo's own state and attaches that same object to the cart. If
 * there is none it throws, as the row would otherwise pass for an ordinary sale.
 */
function attachToOpenOrder() {
  const [order] = shift.demo.state.orders.values();
  if (!order) throw new Error('no open order');
  order.status = 'PENDING';
  act(() => useActiveOrderStore.setState({ attachedOrder: order }));
}

/** Answers what the notice's button does. */
function emptyByMistake() {
  const notices: AddToastOptions[] = [];
  // Set before the cart is emptied, so that the notice is caught. push gives the new length, which
  // makes the ids '1', '2' and so on.
  setToastAdapter({ add: (notice) => String(notices.push(notice)) });
  act(emptyCart);
  // Handed back instead of run, so that a row can let somebody else sign in before the button is
  // pressed.
  return () =>
    act(() => notices.find(({ title }) => title === 'Carrito vaciado')?.action?.onPress());
}

/**
 * The tests await go in either case, so it may return a promise or nothing. The last entry names
 * the fields that are expected to remain.
 */
type Way = [way: string, go: (checkout: Checkout) => unknown, stays: readonly Known[]];

const ENDS: Way[] = [
  ['is paid', charge, []],
  [
    'is paid without a network',
    (checkout) => {
      loseNetwork(checkout);
      return charge(checkout);
    },
    [],
  ],
  [
    'was paid by a colleague',
    async (checkout) => {
      // Only payments are answered with 422, so the order can still be created and three presses
      // leave it unpaid. After clear, the colleague pays the last new order, and the final charge
      // comes upon one that is already paid.
      switches().add({ path: 'pos-orders/*/payments', answer: { status: 422 }, times: 9 });
      for (let presses = 0; presses < 3; presses++) await act(() => checkout.current.checkout());
      switches().clear();
      const order = newOrders().at(-1);
      if (order) payAsColleague(order, 'Efectivo', 99_000);
      await charge(checkout);
    },
    [],
  ],
  ['is saved', ({ current }) => press(current.openTab), []],
  [
    'is saved without a network',
    (checkout) => {
      loseNetwork(checkout);
      return press(checkout.current.openTab);
    },
    [],
  ],
  ['is saved to be picked up', (checkout) => saveAs(checkout, 'createPickup'), []],
  ['is saved to be delivered', (checkout) => saveAs(checkout, 'createDelivery'), []],
  ['is emptied', () => act(emptyCart), []],
  [
    'is emptied, and another business presses "Deshacer"',
    async () => {
      const undo = emptyByMistake();
      // The business changes between emptying and undoing, and the empty list demands that the
      // undo then brings nothing back.
      await signIn({ tenantId: 'aliwen' });
      undo();
    },
    [],
  ],
  [
    'loses its last dish',
    () => act(() => changeQuantity(cart().items[0]?.localId ?? '', 0)),
    // The terminal goes on naming it over the products.
    PLACE,
  ],
  [
    'was a round that is cancelled',
    () => {
      // Attached only after the sale was filled in, so this row starts from the same cart and
      // sheet as the others.
      attachToOpenOrder();
      act(emptyCart);
    },
    [],
  ],
  [
    'was a round that is sent',
    ({ current }) => {
      attachToOpenOrder();
      return press(current.confirmRound);
    },
    [],
  ],
  ['gives way to one of another window', startInOtherWindow, []],
  ['is left to another business', () => signIn({ tenantId: 'aliwen' }), []],
];

/** The charge sheet forgets its part when the terminal is left. */
const WHOLE_CART: Known[] = [...CART, 'discountApproval'];

/**
 * The lists are the whole cart less what has to go, so a field added to IN_CART is expected to
 * survive each of these unless a row takes it out.
 */
const GOES_ON: Way[] = [
  [
    'it was emptied by mistake',
    () => emptyByMistake()(),
    without(WHOLE_CART, ['overridePriceApprovalToken']),
  ],
  [
    'it was emptied by mistake, and somebody else brings it back',
    async () => {
      // Here the discount's approval has to go as well; in the row above, where the same person
      // undoes it, only the price's approval does.
      const undo = emptyByMistake();
      await signIn({ id: 'luis' });
      undo();
    },
    without(WHOLE_CART, APPROVALS),
  ],
  ['somebody else signs in', () => signIn({ id: 'luis' }), without(WHOLE_CART, APPROVALS)],
  [
    'the branch changes',
    () => act(() => changeBranch(BRANCHES.beach)),
    without(WHOLE_CART, [...APPROVALS, ...PLACE]),
  ],
  [
    'a colleague has closed the till, and the next one is opened',
    async () => {
      // Closed directly in the demo's state, as if from another terminal, while the next till is
      // opened through the hook. Since the person stays the same, both approvals are expected to
      // remain.
      for (const till of shift.demo.state.tills.values()) till.status = 'CLOSED';
      const { result } = renderHook(useOpenSession, shift);
      await act(() => result.current.mutateAsync({ openingFloat: 0 }));
    },
    WHOLE_CART,
  ],
  [
    'the app is closed over a request',
    ({ current }) => killOver({ path: 'pos-orders', lose: 'request' }, current.checkout),
    without(WHOLE_CART, APPROVALS),
  ],
];

/**
 * Opens the checkout first and then fills cart, sale record and sheet, in that order. Each test
 * calls it anew.
 */
async function sellWithEverything() {
  const checkout = await openCheckout();
  // setState merges, so the lines already in the cart stay beside these fields.
  act(() => useActiveOrderStore.setState(IN_CART));
  const part = { id: 'first', methodId: paymentMethodId('Débito'), amount: '5000' };
  // Gives the sale record a shared-out part of 5000, so that the check against NOTHING_SENT has
  // something to find if the record outlives its sale.
  noteSale(currentSale(), 'sharedOut', [part], 0);
  // One act for each field, with checkout.current read anew: the setters then come from the render
  // that already has the fields before it.
  for (const field of SHEET) act(() => ON_SHEET[field].enter(checkout.current));
  return checkout;
}

beforeAll(followWorkplace);

// Without this the other tests would prove little, as a field that was never filled in also looks
// forgotten.
it('a sale knows all of it', async () => {
  const { current } = await sellWithEverything();
  expect(whatIsThere(current)).toEqual([...WHOLE_CART, ...SHEET]);
});

it.each(ENDS)('nothing reaches the next customer when a sale %s', async (_way, end, stays) => {
  const checkout = await sellWithEverything();
  await end(checkout);
  // Compared before the next line is added, so that the new sale can't hide or add anything.
  expect(whatIsThere(checkout.current)).toEqual(stays);
  addLine('Espresso', '1990.00');
  // Asked only once the next customer has a line, because it is this new sale that must start with
  // nothing sent.
  expect(currentSale()).toMatchObject(NOTHING_SENT);
});

it.each(GOES_ON)('a sale goes on when %s', async (_way, go, stays) => {
  // Read before the sale is filled in. toMatchObject later lets a line gain properties, but the
  // number of lines has to be the same.
  const lines = cart().items;
  await go(await sellWithEverything());
  // Lines also come to know that their prices are another branch's.
  expect(cart().items).toMatchObject(lines);
  expect(whatIsInCart()).toEqual(stays);
});
