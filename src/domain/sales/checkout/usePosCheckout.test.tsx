/*
 * Drives the till's checkout hook against a demo service and then compares what the service holds
 * with what the customer should have paid. The tests count on a starting cart of two Barros Luco
 * at 7900, so 15800 is the sum behind most totals here. Faults are queued with switches(), the
 * network is cut with setLine(), and sendQueued() delivers what was stored meanwhile. A press that
 * returns false has charged nothing new and leaves an error, a prompt or a request for approval;
 * pressing again goes on from there. Cart, service state and settings are shared, so the order of
 * set-up steps inside a test matters.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { rulesBy } from '#demo/engine/habits';
import { branchMethodOf } from '#demo/flows/paymentMethods';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { customerId } from '#demo/seed/customers';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { SAMPLE_MEMBER } from '#demo/seed/loyalty';
import { taxRateId } from '#demo/seed/taxRates';
import {
  addLine,
  beginRound,
  cart,
  crashOver,
  endCheckoutShift,
  newOrders,
  openCheckout,
  paidOnce,
  queued,
  sendQueued,
  setLine,
  setPrice,
  shift,
  sold,
  startCheckoutShift,
  storedToken,
  switches,
} from '#tests/checkoutShift';
import { payAsColleague } from '#tests/payAsColleague';
import { productNamed } from '#tests/productNamed';
import { setClockAhead } from '#tests/setClockAhead';
import { queryClient } from '@/core/cache/queryClient';
import { formatCLP } from '@/core/money/money';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useTaxRates } from '@/domain/branches/tax-rates/taxRateQueries';
import { createRandom } from '../../../../scripts/crash/random';
import { requestApprovalToken } from '../approvals/approvalQueries';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { productLine, weighedLine } from '../cart/productLine';
import { isOnline } from '../offline-queue/sending/offlineQueue';
import { getSyncStore } from '../offline-queue/storage/syncStore';
import { changeQuantity, emptyCart } from './given-up/giveUpCart';
import { runOfflineSplit } from './offline/offlineCheckout';
import { checkoutApproval } from './on-screen/checkoutStore';
import { forgetLastSale } from './on-screen/finishSale';
import { prepareSale } from './prepareSale';

const CUSTOMER = 'sofia.henriquez@correo.test';

// The presses come 60 ms apart. With 200 ms per answer, several of them fall while the first call
// is still out; without a delay, later ones may find the sale already made. That is why just the
// first result is checked, along with the single order and the single onSale.
it.each([0, 200])('charges once for five quick presses, %i ms from the server', async (delayMs) => {
  switches().add({ path: '**', times: 99, delayMs });
  const onSale = jest.fn();
  const checkout = await openCheckout('Débito', { onSale });
  const presses: Promise<boolean>[] = [];
  for (let press = 0; press < 5; press++) {
    // The promise is stored and not awaited here. Awaiting it would make each press wait for the
    // one before, and no two would ever overlap.
    await act(async () => {
      presses.push(checkout.current.checkout());
      await new Promise((later) => setTimeout(later, 60));
    });
  }
  const results = await act(() => Promise.all(presses));
  expect(results[0]).toBe(true);
  expect(sold()).toEqual(paidOnce('15800.00'));
  expect(onSale).toHaveBeenCalledTimes(1);
  expect(cart().items).toEqual([]);
});

it.each([
  ['is found late', { delayMs: 400 }],
  ['is found at the second look', { answer: { status: 500 } }],
])('leaves no customer without points whose account %s', async (_case, fault) => {
  // Ties the sample account to the customer. The test never types a loyalty identifier, so the one
  // on the order can only have been found through the customer.
  for (const account of shift.demo.state.loyaltyAccounts.values()) {
    if (account.identifier === SAMPLE_MEMBER) account.customerId = customerId(CUSTOMER);
  }
  const checkout = await openCheckout();
  // Added after the checkout is open and before the customer is set, so that the fault meets the
  // lookup for this customer. The press follows at once, while the account is still unknown.
  switches().add({ path: 'loyalty/accounts/balance', ...fault });
  act(() => cart().setCustomer(customerId(CUSTOMER), 'Sofía'));
  await act(() => checkout.current.checkout());
  expect(sold()).toEqual(paidOnce('15800.00'));
  expect(newOrders()).toMatchObject([{ loyaltyIdentifier: SAMPLE_MEMBER }]);
});

it('gives the points to the account that a customer has, however its phone was typed', async () => {
  // The account is stored without spaces and typed with them. The order has to carry the stored
  // form, or the points would go to an identifier that no account has.
  for (const account of shift.demo.state.loyaltyAccounts.values()) {
    if (account.identifier === SAMPLE_MEMBER) account.identifier = '987654321';
  }
  const checkout = await openCheckout();
  act(() => checkout.current.setLoyaltyIdentifier('9 8765 4321'));
  act(() => checkout.current.settleLoyaltyIdentifier());
  await act(() => checkout.current.checkout());
  expect(newOrders()).toMatchObject([{ loyaltyIdentifier: '987654321' }]);
});

it.each([
  ['with network', true],
  ['from the queue', false],
])('takes most of a sale off once, though that has no answer: %s', async (_case, isUp) => {
  const { settings } = shift.demo;
  // The service now minds a repeated discount. With 10000 off 15800, a second one would not even
  // fit, so a retry has to notice that the first was booked although its answer never came.
  Object.assign(settings, { refusesRepeatedDiscounts: true, judgesRepeatedDiscounts: true });
  cart().setDiscount({ mode: 'FIXED', value: 10_000, reason: 'Vecina' });
  const checkout = await openCheckout();
  switches().add({ method: 'POST', path: 'pos-orders/*/adjustments', lose: 'answer' });
  // Without network the press just queues the sale, and the answer is lost later, while
  // sendQueued() delivers it. Both ways have to end at 15800 − 10000 = 5800.
  setLine(isUp);
  expect(await act(() => checkout.current.checkout())).toBe(true);
  await sendQueued();
  expect(sold()).toEqual(paidOnce('5800.00'));
});

describe('a sale with everything, whose answer gets lost:', () => {
  // `answered` is how many matching calls get a normal answer before one is lost. `refusal` is a
  // status that the app receives in place of the lost answer, although the service has done the
  // work.
  type Step = [name: string, method: string, path: string, answered?: number, refusal?: number];
  it.each([
    ['order', 'POST', 'pos-orders'],
    ['discount', 'POST', 'pos-orders/*/adjustments'],
    ['promotions', 'POST', 'pos-orders/*/apply-promotions'],
    ['coupon', 'POST', 'pos-orders/*/apply-code'],
    ['total', 'GET', 'pos-orders/*'],
    ['redemption', 'POST', 'loyalty/accounts/redeem'],
    ['total after the redemption', 'GET', 'pos-orders/*', 1],
    ['surcharge', 'POST', 'pos-orders/*/payment-surcharge'],
    ['payment', 'POST', 'pos-orders/*/payments'],
    ['completion', 'POST', 'pos-orders/*/payments/*/complete'],
    ['discount, for a refusal without a reason', 'POST', 'pos-orders/*/adjustments', 0, 409],
    ['coupon, for a refusal without a reason', 'POST', 'pos-orders/*/apply-code', 0, 400],
  ] as Step[])('%s', async (_step, method, path, answered = 0, status = 0) => {
    const { settings } = shift.demo;
    Object.assign(settings, { refusesRepeatedDiscounts: true, refusesRepeatedCoupons: true });
    const notices: AddToastOptions[] = [];
    // The adapter has to return an id for each notice. The new length of the list serves as one,
    // since it differs for each.
    setToastAdapter({ add: (notice) => String(notices.push(notice)) });
    cart().setDiscount({ mode: 'FIXED', value: 1000, reason: 'Vecina' });
    const entered = { notes: 'Alérgica al maní', orderName: 'Sofía' };
    act(() => useActiveOrderStore.setState(entered));
    const checkout = await openCheckout('Crédito');
    act(() => {
      checkout.current.setCouponCode('BOLDO10');
      checkout.current.setLoyaltyIdentifier(SAMPLE_MEMBER);
      checkout.current.setLoyaltyDraft({ intent: { kind: 'POINTS', points: 100 }, credit: 1000 });
      checkout.current.setTip(700);
    });
    // Rules are used up in the order they were added, so this harmless one has to come first. For
    // the total after the redemption it lets the first GET through, and the fault below hits the
    // second.
    if (answered) switches().add({ method, path, times: answered });
    // Spreading a status of 0 adds nothing, so the plain cases lose the answer without a status in
    // its place.
    switches().add({ method, path, lose: 'answer', ...(status && { answer: { status } }) });
    // Once for the answer, and once because nobody has seen yet what the coupon takes off.
    for (let presses = 1; !(await act(() => checkout.current.checkout())); presses++) {
      // Each press that fails has to say why. Three may fail; the fourth has to succeed, or the
      // loop ends here.
      expect(checkout.current.error).toBeTruthy();
      expect(presses).toBeLessThan(4);
    }
    // 15800 − 1000 discount − 1580 coupon − 1000 points + 500 surcharge = 12720. The coupon takes
    // its tenth from the full 15800, not from what the discount leaves. The tip of 700 is kept
    // apart here, and is part of the 13420 in the notice.
    expect(sold()).toEqual(paidOnce('12720.00'));
    expect(newOrders()).toMatchObject([
      {
        ...entered,
        loyaltyIdentifier: SAMPLE_MEMBER,
        adjustments: expect.arrayContaining([expect.objectContaining({ reason: 'Vecina' })]),
        payments: [{ tip: '700.00' }],
      },
    ]);
    // The redemption is counted in the points ledger as well, because a repeated one takes points
    // from the member and not just money off the order.
    const redeemed = [...shift.demo.state.loyaltyTransactions.values()].filter(
      ({ type }) => type === 'REDEEM',
    );
    expect(redeemed).toHaveLength(1);
    expect(notices).toMatchObject([{ title: 'Cobrado · $13.420' }]);
  });
});

it('takes no more points than a later discount has left to pay', async () => {
  const checkout = await openCheckout('Débito');
  // A point is worth 10 pesos here, so 300 points make a credit of 3000 and 150 make 1500.
  const redeem = (points: number) =>
    act(() => {
      checkout.current.setLoyaltyIdentifier(SAMPLE_MEMBER);
      checkout.current.setLoyaltyDraft({ intent: { kind: 'POINTS', points }, credit: points * 10 });
    });
  redeem(300);
  // The discount comes after the points were chosen and leaves 15800 − 13800 = 2000, less than the
  // 3000 already entered. The press has to refuse that instead of cutting the points silently.
  // With 1500 the rest is 500.
  act(() => cart().setDiscount({ mode: 'FIXED', value: 13_800, reason: 'Vecina' }));
  expect(await act(() => checkout.current.checkout())).toBe(false);
  expect(checkout.current.error).toMatch(/^Quedan por pagar \$2\.000, y el canje es de \$3\.000/);
  redeem(150);
  expect(await act(() => checkout.current.checkout())).toBe(true);
  expect(sold()).toEqual(paidOnce('500.00'));
});

it('one press charges a card with its surcharge, also when the completion arrives after the app has given it up', async () => {
  // Holds the completion back until the test calls arrive(), which happens only when the app has
  // given up waiting and begun to ask for the surcharge again.
  let arrive = () => {};
  const arrives = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  switches().add({ method: 'POST', path: 'pos-orders/*/payments/*/complete', arrives });
  const tries: unknown[] = [];
  switches().add({
    ...{ method: 'POST', path: 'pos-orders/*/payment-surcharge', delayMs: 200 },
    // The first surcharge call is just counted and passes untouched. The second releases the held
    // completion and is itself delayed by 200 ms, so the payment completes while the app is busy
    // with its second try. Charging again at that point would show as a second payment.
    when(call) {
      if (tries.push(call) > 1) arrive();
      return tries.length > 1;
    },
  });
  const checkout = await openCheckout('Crédito');
  expect(await act(() => checkout.current.checkout())).toBe(true);
  expect(tries).toHaveLength(2);
  expect(sold()).toEqual(paidOnce('16300.00'));
});

it('what a card costs of the price without tax is on the screen before the press, too', async () => {
  const credit = branchMethodOf(shift.demo.state, BRANCHES.center, paymentMethodId('Crédito'));
  // The surcharge is taken from the price without tax: 15800 / 1.19 is about 13277.31, and 11.90 %
  // of that is 1580, hence 17380. Taken from the price with tax it would be about 1880. The first
  // press succeeds only if the screen had the same sum.
  Object.assign(credit ?? {}, {
    surchargeMode: 'PERCENT',
    surchargeValue: '11.90',
    surchargeApplication: 'PRE_TAX',
  });
  const checkout = await openCheckout('Crédito');
  expect(await act(() => checkout.current.checkout())).toBe(true);
  expect(sold()).toEqual(paidOnce('17380.00'));
});

describe('after a payment that failed', () => {
  // Leaves an order on the service whose payment was refused, which is where the tests of this
  // group begin. Taking the calls empties the record, so that a later look shows just what came
  // after the failure.
  const failOnce = async (checkout: Awaited<ReturnType<typeof openCheckout>>) => {
    switches().add({ method: 'POST', path: 'pos-orders/*/payments', answer: { status: 422 } });
    expect(await act(() => checkout.current.checkout())).toBe(false);
    expect(checkout.current.error).toBeTruthy();
    shift.takeCalls();
  };

  it('another tender does not pay the surcharge of the first', async () => {
    const checkout = await openCheckout('Crédito');
    await failOnce(checkout);
    // The order already carries the 500 of the credit card. Changing the method has to take it off
    // again, down from 16300 to 15800.
    act(() => checkout.current.selectMethod(paymentMethodId('Débito')));
    expect(await act(() => checkout.current.checkout())).toBe(true);
    expect(sold()).toEqual(paidOnce('15800.00'));
  });

  // The order was made for Sofía, with her points account. A new customer doesn't get it
  // rewritten: it is cancelled and another is made. Offline, both have to come out of the queue in
  // the same way.
  it.each([true, false])('its new customer gets the order (online: %s)', async (isOnline) => {
    const checkout = await openCheckout();
    act(() => checkout.current.setLoyaltyIdentifier(SAMPLE_MEMBER));
    cart().setCustomer(customerId('sofia.henriquez@correo.test'), 'Sofía');
    await failOnce(checkout);
    const other = customerId('diego.carrasco@correo.test');
    act(() => {
      cart().setCustomer(other, 'Diego');
      checkout.current.setLoyaltyIdentifier('');
    });
    setLine(isOnline);
    expect(await act(() => checkout.current.checkout())).toBe(true);
    await sendQueued();
    expect(newOrders()).toMatchObject([
      { status: 'CANCELLED' },
      { status: 'COMPLETED', customerId: other, loyaltyIdentifier: null },
    ]);
  });

  it('only what is new is asked for, on the same order', async () => {
    const checkout = await openCheckout();
    await failOnce(checkout);
    act(() => checkout.current.setCouponCode('BOLDO10'));
    expect(await act(() => checkout.current.checkout())).toBe(false);
    expect(await act(() => checkout.current.checkout())).toBe(true);
    const writes = shift.takeCalls().filter((call) => call.startsWith('POST'));
    // There is no second order among the writes, and neither promotions nor the order itself are
    // asked for again. The first press applies the coupon and stops to show 14220; the second one
    // pays.
    expect(writes.map((call) => call.split('/').at(-1))).toEqual([
      'apply-code',
      'payments',
      'complete',
    ]);
    expect(sold()).toEqual(paidOnce('14220.00'));
  });

  it.each([
    ['a coupon', 'points', '13800.00'],
    ['points', 'a coupon', '13220.00'],
  ])(
    'without network, %s for an order with %s has to wait, and the order has not',
    async (next, _, total) => {
      // The discount is common to both cases. Order with points: 15800 − 1000 − 1000 = 13800.
      // Order with a coupon: 15800 − 1000 − 1580 = 13220.
      cart().setDiscount({ mode: 'FIXED', value: 1000, reason: null });
      const checkout = await openCheckout();
      // Enters either the coupon or the points, or takes them out again when `isThere` is false.
      const enter = (isCoupon: boolean, isThere = true) =>
        act(() => {
          const { current } = checkout;
          if (isCoupon) return current.setCouponCode(isThere ? 'BOLDO10' : '');
          const intent = isThere ? ({ kind: 'POINTS', points: 100 } as const) : null;
          current.setLoyaltyDraft({ intent, credit: isThere ? 1000 : 0 });
        });
      const isCoupon = next === 'a coupon';
      act(() => checkout.current.setLoyaltyIdentifier(SAMPLE_MEMBER));
      // What the order already has goes in while the network is up, so the service has accepted it
      // before the payment fails. The other one is entered after the line is cut.
      enter(!isCoupon);
      // The first press shows what a coupon takes off.
      if (!isCoupon) await act(() => checkout.current.checkout());
      await failOnce(checkout);
      setLine(false);
      enter(isCoupon);
      expect(await act(() => checkout.current.checkout())).toBe(false);
      expect(checkout.current.error).toMatch(/^Sin conexión/);
      // Once the addition is taken out, nothing is left that the service would have to check, and
      // the same order can be paid from the queue with what it was granted before.
      enter(isCoupon, false);
      expect(await act(() => checkout.current.checkout())).toBe(true);
      await sendQueued();
      expect(sold()).toEqual(paidOnce(total));
    },
  );

  it('a saved tab does not keep its surcharge, or take a coupon that nobody has paid with', async () => {
    const checkout = await openCheckout('Crédito');
    await failOnce(checkout);
    act(() => checkout.current.setCouponCode('BOLDO10'));
    expect(await act(() => checkout.current.openTab())).toBe(true);
    // The tab is saved at 15800, without the 500 of the card that failed and without the 1580 of
    // the coupon. A tab has no payment yet, so it has no use for a surcharge.
    expect(sold()).toEqual([{ status: 'PENDING', total: '15800.00', paid: '0.00', payments: 0 }]);
  });

  it('a method that is gone is chosen anew, and nobody has to for what a colleague has charged', async () => {
    const checkout = await openCheckout();
    await failOnce(checkout);
    const { paymentMethods } = shift.demo.state;
    const press = () => act(() => checkout.current.checkout());
    // Switches methods off on the service and refetches, so the app knows of it before the next
    // press. Débito below is switched off without a refetch, so there the app learns of it from
    // the refusal.
    const switchOff = (...ids: string[]) => {
      for (const id of ids) Object.assign(paymentMethods.get(id) ?? {}, { isActive: false });
      return act(() => queryClient.refetchQueries());
    };
    Object.assign(paymentMethods.get(paymentMethodId('Débito')) ?? {}, { isActive: false });
    // The service refuses it, and from then on nobody is offered it.
    expect(await press()).toBe(false);
    await waitFor(() => expect(checkout.current.methodName).toBeNull());
    expect(await press()).toBe(false);
    expect(checkout.current.error).toBe('Elegí un método');
    await switchOff(...paymentMethods.keys());
    expect(await press()).toBe(false);
    expect(checkout.current.error).toBe('No hay métodos de pago configurados');

    // With the order paid by somebody else, the missing methods no longer matter. The first press
    // still returns false, to warn the cashier against taking money again; the second closes the
    // sale and empties the cart.
    for (const order of newOrders()) payAsColleague(order, 'Efectivo', 15_800);
    expect(await press()).toBe(false);
    expect(checkout.current.error).toMatch(/ya figura pagada/);
    expect(await press()).toBe(true);
    expect(sold()).toMatchObject([{ paid: '15800.00', payments: 1 }]);
    expect(cart().items).toEqual([]);
  });

  it('a cancelled order gives way to a new one', async () => {
    const checkout = await openCheckout();
    await failOnce(checkout);
    // Voids the order behind the app's back. The next press has to report that, and not until the
    // one after may a new order be made. The cancelled one stays first in the list, hence the
    // slice.
    for (const order of newOrders()) order.status = 'CANCELLED';
    expect(await act(() => checkout.current.checkout())).toBe(false);
    expect(checkout.current.error).toMatch(/se anuló/);
    expect(await act(() => checkout.current.checkout())).toBe(true);
    expect(sold().slice(1)).toEqual(paidOnce('15800.00'));
  });
});

describe('a cart that a crash brought back', () => {
  /** The cart as the device still had it. */
  async function sellAndCrash(isOnline: boolean) {
    const checkout = await openCheckout();
    setLine(isOnline);
    // The snapshot is taken before the sale empties the cart. Put back together with the committed
    // id, it looks like a cart that was never charged; the id is what links it to the sale already
    // made.
    const before = cart().snapshotCart();
    const committedOfflineId = cart().commit();
    expect(await act(() => checkout.current.checkout())).toBe(true);
    // Another sale stands for the restart: the app knows only of the last one.
    addLine('Espresso', '1990.00');
    await act(() => checkout.current.checkout());
    act(() => useActiveOrderStore.setState({ ...before, committedOfflineId }));
    return checkout;
  }

  it('is found paid', async () => {
    const checkout = await sellAndCrash(true);
    // The same cart is pressed again although its sale is paid. It has to stop with a warning
    // first, and the next press clears the cart without another order: two sales remain, 15800 and
    // 1990.
    expect(await act(() => checkout.current.checkout())).toBe(false);
    expect(checkout.current.error).toMatch(/ya figura pagada: no recibas otro pago/);
    expect(await act(() => checkout.current.checkout())).toBe(true);
    expect(sold()).toEqual([...paidOnce('15800.00'), ...paidOnce('1990.00')]);
    expect(cart().items).toEqual([]);
  });

  it('is found queued', async () => {
    const checkout = await sellAndCrash(false);
    // Without a token nothing can be sent, though the network is back. The press therefore has to
    // recognise the sale in the queue: it succeeds while the service still has nothing, and after
    // signing in just the two sales arrive.
    storedToken.mockReturnValue(null);
    setLine(true);
    expect(await act(() => checkout.current.checkout())).toBe(true);
    expect(sold()).toEqual([]);
    storedToken.mockReturnValue('signed in');
    await sendQueued();
    expect(sold()).toEqual([...paidOnce('15800.00'), ...paidOnce('1990.00')]);
  });
});

it('sells everything once while a third of the answers gets lost', async () => {
  // The same generator picks what is sold and decides which answers get lost. One more draw
  // anywhere shifts the rest of the run, so a change here may bring up quite another sequence of
  // faults.
  const random = createRandom(3);
  const checkout = await openCheckout();
  switches().add({ path: '**', times: 9999, lose: 'answer', when: () => random.chance(0.3) });
  for (let sale = 1; sale <= 20; sale++) {
    // The first sale uses the cart that the test starts with. Each sale empties it, so the later
    // ones fill it again with the same two dishes.
    if (sale > 1) addLine('Barros Luco', '7900.00', 2);
    if (random.chance(0.5)) cart().setDiscount({ mode: 'FIXED', value: 800, reason: null });
    act(() => {
      checkout.current.selectMethod(paymentMethodId(random.pick(['Débito', 'Crédito'])));
      checkout.current.setCouponCode(random.pick(['', 'BOLDO10']));
    });
    let presses = 0;
    while (!(await act(() => checkout.current.checkout()))) {
      presses++;
      // Many presses may fail in a row by chance. The limit is there to end a sale that is stuck,
      // which would otherwise loop forever.
      expect(presses).toBeLessThan(50);
    }
  }
  switches().clear();
  await sendQueued();
  expect(sold()).toHaveLength(20);
  // Discounts, coupons and card surcharges differ from sale to sale, so each order is measured
  // against its own total: it has to be paid in full, with a single payment.
  for (const order of sold()) expect([order]).toEqual(paidOnce(order.total));
});

it('where prices are without tax, an exempt dish is charged at the first press', async () => {
  const exempt = taxRateId(RESTAURANT, 'Exento');
  Object.assign(shift.demo.state.products.get(productId('Espresso')) ?? {}, { taxRateId: exempt });
  const branch = shift.demo.state.branches.get(BRANCHES.center);
  Object.assign(branch?.settings ?? {}, { taxMode: 'EXCLUSIVE' });
  const onSale = jest.fn();
  const checkout = await openCheckout('Débito', { onSale });
  const { result: rates } = renderHook(() => useTaxRates(), { wrapper: shift.wrapper });
  // The line carries just the id of its tax rate. The rates have to be loaded before the press, so
  // that the app can tell the exempt dish from the others and show the sum that the service will
  // ask for.
  await waitFor(() => expect(rates.current.data).toBeDefined());
  const espresso = productNamed('Espresso', { id: productId('Espresso'), taxRateId: exempt });
  act(() => {
    // The app gets the same tax mode that the branch was given on the service above. If just one
    // side had it, the two totals would differ and the first press would stop to show the new one.
    useCurrentUserStore.setState({ taxRate: 19, taxMode: 'EXCLUSIVE', branchTaxModes: {} });
    cart().addItem(productLine(espresso, { unitPrice: '1990.00' }));
  });
  expect(await act(() => checkout.current.checkout())).toBe(true);
  // The two sandwiches come to 15800 plus 19 % tax, 3002; the exempt espresso adds its bare 1990.
  // Together that is 20792, and the printed tax stays at 3002.
  expect(sold()).toEqual(paidOnce('20792.00'));
  const onPaper = { taxTotal: '3002.00', taxModeSnapshot: 'EXCLUSIVE' };
  expect(onSale.mock.calls).toMatchObject([[newOrders()[0]?.id, onPaper]]);
});

it('a basket of weighed goods is charged at the first press, once the service has shown how it rounds', async () => {
  const olives = productNamed('Aceitunas de Azapa', {
    id: productId('Aceitunas de Azapa'),
    defaultPrice: '8900.00',
  });
  // Clears the cart for each basket and opens the checkout anew, so what the second sale knows
  // about rounding can't come from the first one's screen.
  async function sell(weights: number[]) {
    act(() => {
      cart().clearOrder();
      for (const weight of weights) cart().addItem(weighedLine(olives, weight));
    });
    const checkout = await openCheckout();
    return act(() => checkout.current.checkout());
  }
  // The result of this sale isn't checked, since its press may stop over the rounding: 0.105 kg at
  // 8900 is 934.5 pesos. What counts is that the app has seen the service's figure. In the second
  // basket the lines come to 934.5, 1023.5, 1112.5 and 1201.5, so four halves add up to a gap of 2
  // pesos.
  await sell([0.105]);
  // Each comes to half a peso less than what is booked.
  expect(await sell([0.105, 0.115, 0.125, 0.135])).toBe(true);
  expect(sold()).toHaveLength(2);
});

it.each([
  ['PERCENT', 100, true],
  // Dishes have left the cart since it was given.
  ['FIXED', 50_000, true],
  ['FIXED', 50_000, false],
] as const)('a free sale is closed in cash, too: %s %d, network: %s', async (mode, value, isUp) => {
  // A full percentage and a fixed sum above the 15800 in the cart both have to stop at zero. The
  // total may not go negative, and a total of zero still has to count as something that can be
  // charged.
  cart().setDiscount({ mode, value, reason: 'Cortesía' });
  const checkout = await openCheckout('Efectivo');
  setLine(isUp);
  expect(checkout.current.totals.canCharge).toBe(true);
  expect(await act(() => checkout.current.checkout())).toBe(true);
  await sendQueued();
  expect(sold()).toEqual(paidOnce('0.00'));
});

it.each(['usual', 'other'] as const)(
  'what is left of a free sale costs nothing, whatever its price is by now: %s habits',
  async (habits) => {
    Object.assign(shift.demo.settings, rulesBy(habits));
    cart().setDiscount({ mode: 'FIXED', value: 15_800, reason: 'Cortesía' });
    // One of the two dishes goes, so 7900 is left under a discount of 15800. The price then rises
    // to 8400 on the service, which the discount still covers: the total stays zero on both sides
    // and the press needn't stop.
    cart().updateQuantity(cart().items[0]?.localId ?? '', 1);
    const checkout = await openCheckout('Efectivo');
    setPrice('Barros Luco', '8400.00');
    expect(await act(() => checkout.current.checkout())).toBe(true);
    expect(sold()).toEqual(paidOnce('0.00'));
  },
);

describe('another total than the one on the screen is shown before anybody pays it:', () => {
  const refuseSurcharges = () =>
    switches().add({ path: 'pos-orders/*/payment-surcharge', times: 9, answer: { status: 400 } });

  // The columns are the total on the screen and the one that the service arrives at. Two dishes at
  // 10000 make 20000; two at 5000 plus the 500 of the card make 10500; a refused surcharge brings
  // 16300 down to 15800. A cheaper total has to be shown as well.
  it.each<[string, string, number, number, () => void]>([
    ['dearer', 'Débito', 15_800, 20_000, () => setPrice('Barros Luco', '10000.00')],
    ['dearer in cash', 'Efectivo', 15_800, 20_000, () => setPrice('Barros Luco', '10000.00')],
    ['cheaper', 'Crédito', 16_300, 10_500, () => setPrice('Barros Luco', '5000.00')],
    ['without the surcharge', 'Crédito', 16_300, 15_800, refuseSurcharges],
  ])('%s', async (_case, method, shown, total, change) => {
    const checkout = await openCheckout(method);
    act(() => checkout.current.setTip(1000));
    // The change comes after the screen has worked out its total. Made any earlier, the app could
    // have loaded the new price, and there would be no difference to show.
    change();
    expect(await act(() => checkout.current.checkout())).toBe(false);
    // Both sums in the message include the tip of 1000, as the screen does: 21000 against 16800 in
    // the first case. The order's own total, checked at the end, does not.
    const [asked, before] = [total, shown].map((sum) => formatCLP(sum + 1000));
    expect(checkout.current.error).toBe(
      `El total quedó en ${asked}. En pantalla eran ${before}: revisalo y volvé a cobrar.`,
    );
    expect(newOrders()[0]?.payments).toEqual([]);
    expect(checkout.current.totals).toMatchObject({
      breakdown: { grandTotal: total + 1000, adjustment: 0 },
    });
    expect(await act(() => checkout.current.checkout())).toBe(true);
    expect(sold()).toEqual(paidOnce(`${total}.00`));
  });
});

it.each([
  ['the cart is emptied', emptyCart],
  ['its last dish is taken out', () => changeQuantity(cart().items[0]?.localId ?? '', 0)],
])(
  'a customer who does not agree leaves neither order nor coupon behind: %s',
  async (_case, empty) => {
    const checkout = await openCheckout();
    act(() => checkout.current.setCouponCode('BOLDO10'));
    // This press has already made the order and applied the coupon before it stops to show the
    // lower total. Emptying the cart therefore has something to undo on the service.
    expect(await act(() => checkout.current.checkout())).toBe(false);
    act(empty);
    // The cancellation goes on after the cart is empty, so it has to be waited for.
    await waitFor(() => expect(newOrders()).toMatchObject([{ status: 'CANCELLED' }]));
    expect(checkout.current).toMatchObject({ couponCode: '', error: null });
  },
);

describe("a manager's PIN for a large discount goes on with what asked for it:", () => {
  const PIN = '8642';
  beforeEach(async () => {
    // Ends the shift that the test began with and starts one for a cashier whose 60 % discount
    // needs approval.
    await endCheckoutShift();
    await startCheckoutShift('caja@boldo.test');
    cart().setDiscount({ mode: 'PERCENT', value: 60, reason: 'Atraso' });
  });

  // 60 % of 15800 is 9480, which leaves 6320 in each case. A saved tab books the discount as that
  // fixed sum, while a charge or a split keeps the percentage. The approval has to name the same
  // form as the order.
  it.each([
    ['charge', 'COMPLETED', 1, { mode: 'PERCENT', value: 60 }],
    ['save', 'PENDING', 0, { mode: 'FIXED', value: 9480 }],
    ['split', 'PENDING', 0, { mode: 'PERCENT', value: 60 }],
  ] as const)('%s', async (asker, status, payments, approved) => {
    const checkout = await openCheckout();
    const { checkout: charge, openTab } = checkout.current;
    // A split has no button on this hook, so the test builds one: it prepares the sale and passes
    // itself as what to resume. An approved PIN then runs it again from the start.
    const split = async () => (await prepareSale({}, { asker: 'split', resume: split })) !== null;
    const press = { charge, save: openTab, split }[asker];
    expect(await act(press)).toBe(false);
    // Somebody cancels while the service still looks at the PIN.
    await act(async () => {
      // Not awaited before the cancel, so that the PIN's answer arrives when nobody wants it any
      // more. The right PIN must not resume anything then, and the next press has to ask again.
      const submitted = checkoutApproval.submitPin(PIN);
      checkoutApproval.cancel();
      expect(await submitted).toBe(false);
    });
    expect(await act(press)).toBe(false);
    expect(checkout.current.approvalAsker).toBe(asker);
    expect(await act(() => checkoutApproval.submitPin('0000'))).toBe(false);
    expect(checkout.current.approvalError).toMatch(/^PIN inválido/);
    // No press follows this. The right PIN itself carries on with what was stopped, and the order
    // checked below comes from that. The wrong PIN before it just leaves an error and keeps the
    // request open.
    expect(await act(() => checkoutApproval.submitPin(PIN))).toBe(true);
    expect(checkout.current.approvalAsker).toBeNull();
    expect(sold()).toMatchObject([{ status, total: '6320.00', payments }]);
    const { mode, value } = approved;
    expect(newOrders()).toMatchObject([{ adjustments: [{ mode, value: String(value) }] }]);
    // A PIN may have been asked about more than once by now, so the last request is the one that
    // counts. Its context has to match the mode and value that were booked.
    const approvals = switches().received.filter(({ path }) => path === 'pos/approve-action');
    expect(approvals.at(-1)?.body).toMatchObject({ context: approved });
  });
});

describe('with a service that stumbles over an order', () => {
  const stumble = (times: number) =>
    switches().add({ method: 'POST', path: 'pos-orders', answer: { status: 500 }, times });

  it.each([1, 9])(
    'the sale is made at the first press, and the till stays online: %i times',
    async (times) => {
      const checkout = await openCheckout();
      // One failure can be got over by trying again, while nine outlast the press and may leave
      // the sale in the queue. An error from the service is no sign of a missing network, so the
      // till has to count as online in both cases.
      stumble(times);
      expect(await act(() => checkout.current.checkout())).toBe(true);
      expect(isOnline()).toBe(true);
      switches().clear();
      for (const { id } of await queued()) {
        // A sale that failed may have to wait for its next try. Clearing that time lets
        // sendQueued() take it at once.
        await getSyncStore().change(id, (sale) => ({ ...sale, nextRetryAt: null }));
      }
      await sendQueued();
      expect(sold()).toEqual(paidOnce('15800.00'));
    },
  );

  it.each(['checkout', 'openTab'] as const)(
    'what it has made all the same speaks against nobody: %s',
    async (way) => {
      const checkout = await openCheckout();
      // Frees the tables first, so that the only account on T1 can be the one this test makes.
      for (const order of shift.demo.state.orders.values()) order.tableId = null;
      cart().setTable(tableId('T1'));
      shift.demo.settings.judgesRepeatedOrders = true;
      const order = { method: 'POST', path: 'pos-orders' };
      // The service makes the order and still answers with 500. A retry then finds T1 taken by the
      // till's own order, and must not treat that as somebody else's open account: one order
      // results and nothing stays queued.
      switches().add({ ...order, lose: 'answer', answer: { status: 500 } });
      expect(await act(() => checkout.current[way]())).toBe(true);
      await sendQueued();
      expect(newOrders()).toMatchObject([{ tableId: tableId('T1') }]);
      expect(await queued()).toEqual([]);
    },
  );

  it('a coupon is not taken for expired', async () => {
    const checkout = await openCheckout();
    act(() => checkout.current.setCouponCode('BOLDO10'));
    // The coupon fails once with an error that says nothing about the coupon itself. It has to be
    // tried again rather than dropped, which shows in the total of 14220, a tenth below 15800.
    switches().add({ path: 'pos-orders/*/apply-code', answer: { status: 500 } });
    expect(await act(() => checkout.current.checkout())).toBe(false);
    // Nobody has seen yet what it takes off.
    expect(checkout.current.error).toMatch(/^El total quedó en \$14.220/);
    expect(await act(() => checkout.current.checkout())).toBe(true);
    expect(sold()).toEqual(paidOnce('14220.00'));
  });

  it('nobody pays what only the service could have taken off', async () => {
    const checkout = await openCheckout();
    stumble(9);
    const { charge, totals } = checkout.current;
    // Stands for a screen that counted on a promotion of 1000 which only the service can grant.
    // While the service fails, the sale would have to go through without it, so 15800 has to be
    // shown before anybody pays that instead of 14800.
    const withPromotion = { ...totals.shown, amount: totals.shown.amount - 1000 };
    expect(await act(() => charge(withPromotion))).toBe(false);
    expect(checkout.current.error).toMatch(
      /^El total quedó en \$15.800. En pantalla eran \$14.800/,
    );
    expect(await act(() => checkout.current.checkout())).toBe(true);
  });
});

describe('without network', () => {
  it('a sale is queued once, and printed', async () => {
    const onOfflineSale = jest.fn();
    const checkout = await openCheckout('Crédito', { onOfflineSale });
    setLine(false);
    const { checkout: charge } = checkout.current;
    // Both calls use the function from the same render and start together, so neither can rely on
    // the screen to learn of the other. Just one sale may reach the queue, and one receipt the
    // printer.
    await act(() => Promise.all([charge(), charge()]));
    expect(await queued()).toHaveLength(1);
    // The receipt is made without the service, so it has a placeholder id, and its total already
    // includes the 500 of the card.
    expect(onOfflineSale.mock.calls).toMatchObject([
      [{ id: 'offline', total: '16300.00', items: [{ notes: 'sin sal', quantity: 2 }] }, null],
    ]);
    await sendQueued();
    expect(sold()).toEqual(paidOnce('16300.00'));
  });

  it.each([['pos-orders/*/payments'], ['pos-orders/*/payments/*/complete']])(
    'a sale that began with it goes on from %s',
    async (path) => {
      // The service has booked the step, but the app never hears of it and restarts without
      // network. What is sent later has to go on with the same order and payment; starting afresh
      // would charge the 16300 twice.
      const lost = { method: 'POST', path, lose: 'answer' } as const;
      const checkout = await crashOver(lost, await openCheckout('Crédito'), { method: 'Crédito' });
      setLine(false);
      expect(await act(() => checkout.current.checkout())).toBe(true);
      await sendQueued();
      expect(sold()).toEqual(paidOnce('16300.00'));
    },
  );

  it('a split sale brings its tips along', async () => {
    // The amounts add up to the cart's 15800 and the tips come on top. The tips have to stay with
    // their own payments and may not count towards what is paid.
    const shares = [
      [3000, 191],
      [12800, 810],
    ] as const;
    const parts = shares.map(([amount, tip], index) => ({
      methodId: paymentMethodId('Débito'),
      amount,
      tip,
      lineId: `line ${index}`,
    }));
    const split = { parts, surcharge: 0, received: 0 };
    // Here null means that nothing stood in the way and the split was queued.
    expect(await runOfflineSplit(split)).toBeNull();
    await sendQueued();
    expect(newOrders()[0]?.payments).toMatchObject([{ tip: '191.00' }, { tip: '810.00' }]);
    expect(sold()).toMatchObject([{ status: 'COMPLETED', paid: '15800.00' }]);
  });

  it('what only the server can check is refused', async () => {
    const checkout = await openCheckout('Gift card');
    // Neither a gift card nor a coupon can be checked without the service, so the sale has to be
    // refused instead of queued, and each refusal has to give its own reason.
    act(() => checkout.current.setGiftCardCode(SAMPLE_CARDS.full));
    setLine(false);
    await act(() => checkout.current.checkout());
    expect(checkout.current.error).toMatch(/gift card: hay que verificar el saldo/);
    act(() => {
      checkout.current.selectMethod(paymentMethodId('Débito'));
      checkout.current.setCouponCode('BOLDO10');
    });
    await act(() => checkout.current.checkout());
    expect(checkout.current.error).toMatch(/^Sin conexión no se pueden aplicar cupones/);
    // With a network, nobody looks for its fault.
    await act(async () => setLine(true));
    // The network is back but orders keep failing. The way out would again be the queue, which is
    // closed to coupons and gift cards, and the message now has to speak of the system and not of
    // the connection.
    shift.demo.switches.add({ path: 'pos-orders', times: 9, answer: { status: 500 } });
    await act(() => checkout.current.checkout());
    expect(checkout.current.error).toMatch(/^El sistema no responde.*cupones/);
    act(() => {
      checkout.current.selectMethod(paymentMethodId('Gift card'));
      checkout.current.setCouponCode('');
    });
    await act(() => checkout.current.checkout());
    shift.demo.switches.clear();
    expect(checkout.current.error).toMatch(/^El sistema no responde.*gift card/);
    expect(await queued()).toEqual([]);
  });
});

it('still offers to take back the last sale once an earlier one is voided', async () => {
  const checkout = await openCheckout('Débito');
  expect(await act(() => checkout.current.checkout())).toBe(true);
  const orderId = newOrders()[0]?.id ?? '';
  // Forgetting goes by order id: another sale's id leaves the offer alone, and just the id of the
  // last sale removes it.
  act(() => forgetLastSale('earlier'));
  expect(checkout.current.lastSale).toEqual({ orderId });
  act(() => forgetLastSale(orderId));
  expect(checkout.current.lastSale).toBeNull();
});

it('tells that the table has an open account, and joins it when asked to', async () => {
  const checkout = await openCheckout();
  cart().setTable(tableId('T1'));
  // Puts every order of the service on T1, so the table is certain to have an open account. The
  // refusal then comes as a question, whether to join, and not as an error.
  for (const order of shift.demo.state.orders.values()) order.tableId = tableId('T1');
  expect(await act(() => checkout.current.openTab())).toBe(false);
  expect(checkout.current).toMatchObject({ joinTablePrompt: true, error: null });
  // Nothing has to be looked up for a table that was refused.
  cart().setTable(tableId('T2'));
  for (const order of shift.demo.state.orders.values()) order.tableId = tableId('T2');
  // Drops the earlier calls, so that the list checked next holds the one refused request and
  // nothing else.
  shift.takeCalls();
  await act(() => checkout.current.openTab());
  expect(shift.takeCalls()).toEqual(['POST pos-orders']);
  // Its account is a colleague's, and stays on their till when the answer gets lost.
  const order = { method: 'POST', path: 'pos-orders' };
  switches().add({ ...order, lose: 'answer' });
  // Used for its side effect: when asked whether the rule applies, it moves the new orders to
  // another till's session. It returns false, so the rule itself changes no answer. The retry
  // after the lost answer thus meets an account that belongs to a colleague.
  const isTheirs = () => {
    for (const account of newOrders()) account.sessionId = 'their till';
    return false;
  };
  switches().add({ ...order, when: isTheirs });
  expect(await act(() => checkout.current.openTab({ joinExisting: true }))).toBe(true);
  expect(newOrders()).toMatchObject([{ sessionId: 'their till' }]);
});

it('adds a round with a typed price once, under its approval, and prints it for the kitchen', async () => {
  await endCheckoutShift();
  await startCheckoutShift('caja@boldo.test');
  const onRoundDelta = jest.fn();
  const checkout = await openCheckout('Débito', { onRoundDelta });
  const tab = await beginRound(checkout);
  // The cart now says T2 while the order on the service is moved to T1. The kitchen's ticket has
  // to follow the service, along with the note that was added there.
  cart().setTable(tableId('T2'), 'T2');
  // A colleague moves the guests while their round is picked.
  tab.tableId = tableId('T1');
  tab.notes = 'Alérgica al maní';
  addLine('Varios', '2500.00', 1, true);
  const approval = { action: 'POS_OVERRIDE_PRICE', pin: '2468', context: {} } as const;
  // The typed price needs an approval, which is fetched beforehand and stored in the cart. Both
  // tries of the round go out under this one token.
  cart().setOverridePriceApprovalToken((await requestApprovalToken(approval)).approvalToken);

  // The office gives the dish another name, by which the service tells the kitchen of it.
  Object.assign(shift.demo.state.products.get(productId('Varios')) ?? {}, { name: 'Del día' });

  // The service adds the round but the app doesn't learn of it, so the first press fails. The
  // second has to find the dish already there: the tab ends with two items, not three.
  switches().add({ path: 'pos-orders/*/modify', lose: 'answer' });
  const notices: AddToastOptions[] = [];
  setToastAdapter({ add: (notice) => String(notices.push(notice)) });
  expect(await act(() => checkout.current.confirmRound())).toBe(false);
  const triedBy = Date.now();
  // Moves the clock three minutes on, so that a ticket dated by the second press would be clearly
  // later than `triedBy`. It is put back right after the press.
  const clock = setClockAhead(180_000);
  expect(await act(() => checkout.current.confirmRound())).toBe(true);
  clock.mockRestore();
  // The second one takes the place of the first, which asks to try again.
  const [lost, , done] = notices;
  expect(notices).toMatchObject([
    { color: 'danger' },
    { title: '«Varios» se guardó como «Del día»', color: 'warning' },
    { color: 'success' },
  ]);
  expect(done?.dedupeKey).toBe(lost?.dedupeKey);
  expect(tab.items.map(({ productNameSnapshot }) => productNameSnapshot)).toEqual([
    'Barros Luco',
    'Del día',
  ]);
  // Just the new dish is printed, under the name that the service gave it. The Barros Luco was on
  // the tab before this round and has no place on the ticket.
  const items = [{ notes: 'sin sal', productNameSnapshot: 'Del día' }];
  expect(onRoundDelta.mock.calls).toMatchObject([
    [{ id: tab.id, tableId: tableId('T1'), notes: tab.notes, items }, null, 'RONDA ADICIONAL'],
  ]);
  // Its paper may be as old as the first try.
  expect(Date.parse(onRoundDelta.mock.calls[0][0].createdAt)).toBeLessThanOrEqual(triedBy);
  // The next customer may stand at the counter.
  expect(cart()).toMatchObject({ items: [], attachedOrder: null, place: { tableId: null } });

  // The order of a check-in has none yet, and cooks would look for them.
  tab.items = [];
  act(() => cart().attachToOrder(tab));
  addLine('Barros Luco', '7900.00');
  expect(await act(() => checkout.current.confirmRound())).toBe(true);
  // The heading for an additional round is missing here, since the tab had no items before this
  // one.
  expect(onRoundDelta).toHaveBeenLastCalledWith(expect.anything(), null, null);
});
