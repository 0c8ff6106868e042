/*
 * Drives the checkout hook against the demo service while requests are refused, lose their way in
 * or their answer, or arrive late, and while the app dies, the network goes or a colleague steps
 * in. A test opens the checkout, puts a fault on a request path, presses a button, changes the
 * cart or the order, and presses again. It then compares the service's orders, payments and
 * kitchen papers with what the cart, the queue and the notices tell. The cart, the sent carts and
 * the demo's state are shared by the steps of a test, so that the order of its lines matters.
 */
import { act, cleanup, renderHook, waitFor } from '@testing-library/react-native';
import type { Fault, Received } from '#demo/engine/switches';
import { branchMethodOf } from '#demo/flows/paymentMethods';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { courierId } from '#demo/seed/couriers';
import { customerId } from '#demo/seed/customers';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { SAMPLE_MEMBER } from '#demo/seed/loyalty';
import { orderAt } from '#demo/seed/staff';
import {
  addLine,
  beginRound,
  cart,
  crashOver,
  killOver,
  newOrders,
  type OpenCheckout,
  openCheckout,
  openTill,
  paidOnce,
  queued,
  restartCheckoutShift,
  sendQueued,
  setLine,
  shift,
  sold,
  storedToken,
  switches,
} from '#tests/checkoutShift';
import { payAsColleague } from '#tests/payAsColleague';
import { setClockAhead } from '#tests/setClockAhead';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { getPersistStorage } from '@/core/device/persistStorage';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { changeBranch } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { finishLook } from '@/core/writes/lookLater';
import { EMPTY_LOYALTY_DRAFT } from '@/domain/guests/loyalty/loyaltyDraft';
import { patchOrderDetailFromList } from '@/domain/orders/orderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { keyValueStore } from '@/platform/keyValueStore';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { setTicketHandOn } from '../offline-queue/kitchen/handOnTicket';
import { getSyncStore } from '../offline-queue/storage/syncStore';
import { changeGivenOf } from '../payments/changeGiven';
import { accountSale, readAccount } from './account/accountSale';
import { noteIfPaid, unansweredCharge } from './earlier-attempts/unansweredCharge';
import { useMoneyOnCart } from './earlier-attempts/useMoneyOnCart';
import { tellStillOpen } from './given-up/cancelUnsold';
import { emptyCart, giveUpCart } from './given-up/giveUpCart';
import { giveUpQueued } from './given-up/giveUpSale';
import { checkoutStore } from './on-screen/checkoutStore';
import { useLoweredTotal } from './on-screen/loweredTotal';
import { useSentCarts } from './sale-record/sentCarts';
import { NOTHING_SENT } from './sale-record/types';

/**
 * Resolves to what the sheet answers: true where the sale went through or was queued, false where
 * it stopped. `error` is read after the press, since `act` lets the hook render first.
 */
const charge = (checkout: OpenCheckout) => act(() => checkout.current.checkout());
const choose = (checkout: OpenCheckout, method: string) =>
  act(() => checkout.current.selectMethod(paymentMethodId(method)));
/**
 * A fault here strikes when the order exists already and its payment is being created, so that a
 * failed charge leaves an unpaid order behind.
 */
const PAYMENT = { method: 'POST', path: 'pos-orders/*/payments' };
/** A gate may want to be left alone after the service has done its work: the sale stays in the cart. */
const UNANSWERED_ORDER: Fault = { path: 'pos-orders', lose: 'answer', answer: { status: 429 } };
/**
 * The second step of a payment, which names the one that was created. A lost answer here means
 * that the money was taken and the device doesn't know.
 */
const COMPLETION = { method: 'POST', path: 'pos-orders/*/payments/*/complete' };

// The cart starts with two Barros Luco at 7900, which makes 15800. With an Espresso of 1990 it
// comes to 17790, the total that many of these tests look for.
describe('a cart that changes after a failed payment', () => {
  it('leaves nothing behind on its table', async () => {
    const checkout = await openCheckout();
    cart().setTable(tableId('T3'));
    // The refusal comes after the order was made, so that the next charge finds a cart that no
    // longer matches it.
    switches().add({ ...PAYMENT, answer: { status: 422 } });
    expect(await charge(checkout)).toBe(false);
    addLine('Espresso', '1990.00');
    expect([await charge(checkout), checkout.current.error]).toEqual([true, null]);
    // The first order ends unpaid and cancelled, and the second has everything: 15800 + 1990 =
    // 17790.
    expect(sold()).toMatchObject([{ status: 'CANCELLED', paid: '0.00' }, ...paidOnce('17790.00')]);
  });

  it.each([
    ['gets what was added', false],
    ['is left to a manager where a dish was taken out', true],
  ])('the first order, with which the kitchen has begun, %s', async (_what, isOther) => {
    await restartCheckoutShift('caja@boldo.test');
    const notices: AddToastOptions[] = [];
    setToastAdapter({ add: (notice) => String(notices.push(notice)) });
    addLine('Cortado', '2400.00');
    cart().setDiscount({ mode: 'PERCENT', value: 10, reason: null });
    const checkout = await openCheckout();
    // `when` is asked as a request meets the fault, so it serves as a hook, too: the kitchen
    // begins just as the payment is refused. It returns true so that the fault applies.
    const begin = () => {
      for (const order of newOrders()) order.status = 'PREPARING';
      return true;
    };
    switches().add({ ...PAYMENT, answer: { status: 422 }, when: begin });
    expect(await charge(checkout)).toBe(false);
    addLine('Espresso', '1990.00');
    const [sandwich] = cart().items;
    // Taking out a sandwich means that the order has more than the cart, which adding dishes to it
    // can't mend.
    if (isOther && sandwich) act(() => cart().updateQuantity(sandwich.localId, 1));
    switches().add({ path: 'pos-orders/*/modify', lose: 'answer' });
    expect([await charge(checkout), checkout.current.error]).toEqual([true, null]);
    // One order that has grown: (15800 + 2400 + 1990) less 10 % is 20190 − 2019 = 18171.
    if (!isOther) return expect(sold()).toEqual(paidOnce('18171.00'));
    // The begun order stays as it is, and a second one is paid: (7900 + 2400 + 1990) less 10 % is
    // 12290 − 1229 = 11061.
    expect(sold()).toMatchObject([{ status: 'PREPARING', paid: '0.00' }, ...paidOnce('11061.00')]);
    const action = expect.objectContaining({ label: 'Anular' });
    expect(notices).toContainEqual(expect.objectContaining({ action }));
  });

  it('is added to the order that was to be saved, whose large discount leaves out what is new', async () => {
    await restartCheckoutShift('caja@boldo.test');
    shift.setBranch({ requireManagerForLargeDiscount: false });
    cart().setDiscount({ mode: 'PERCENT', value: 60, reason: 'Atraso' });
    const checkout = await openCheckout();
    // Reads pass until the order has its discount. Failing earlier would leave an order without
    // one, which is another case.
    const begin = () => {
      const [order] = newOrders();
      if (!order?.adjustments.length) return false;
      return Boolean(Object.assign(order, { status: 'PREPARING' }));
    };
    switches().add({ method: 'GET', path: 'pos-orders/*', answer: { status: 422 }, when: begin });
    expect(await act(() => checkout.current.openTab())).toBe(false);
    addLine('Espresso', '1990.00');
    expect(await charge(checkout)).toBe(false);
    // The 60 % were taken from the first 15800, which is 9480. The Espresso comes on top at its
    // full price: 17790 − 9480 = 8310. This is more than 60 % off everything would give, so the
    // first press stops to show it.
    expect(checkout.current.error).toMatch(/^El total quedó en \$8\.310/);
    // The cart hasn't changed since the total was shown, and the second press accepts it.
    expect(await charge(checkout)).toBe(true);
    expect(sold()).toEqual(paidOnce('8310.00'));
  });

  it.each([
    [40, false],
    [60, false],
    [60, true],
  ])(
    'has its discount of %d %% once, though two answers got lost (refused twice: %s)',
    async (value, isStrict) => {
      await restartCheckoutShift('caja@boldo.test');
      // The two switches go together: the strict service refuses a discount that it has already,
      // and the other one doesn't. The order must end with one discount under both.
      const habits = { judgesRepeatedDiscounts: isStrict, refusesRepeatedDiscounts: isStrict };
      Object.assign(shift.demo.settings, habits);
      shift.setBranch({ requireManagerForLargeDiscount: false });
      cart().setDiscount({ mode: 'PERCENT', value, reason: 'Atraso' });
      const checkout = await openCheckout();
      const lost = { method: 'POST', path: 'pos-orders/*/adjustments', lose: 'answer' } as const;
      // The service puts the discount on the order and the device hears a 429, so the tab is not
      // saved as far as the cashier can tell.
      switches().add({ ...lost, answer: { status: 429 } });
      expect(await act(() => checkout.current.openTab())).toBe(false);
      // Without an order, this would change an empty object, and the count of discounts at the end
      // would fail.
      Object.assign(newOrders()[0] ?? {}, { status: 'PREPARING' });
      addLine('Espresso', '1990.00');
      // It goes to the queue.
      switches().add({ ...lost, times: 2 });
      expect(await act(() => checkout.current.openTab())).toBe(true);
      await sendQueued();
      // One order with one discount: neither the second press nor the queue's own sending has
      // added another.
      expect(newOrders().map(({ adjustments }) => adjustments.length)).toEqual([1]);
      expect(await queued()).toEqual([]);
    },
  );

  it('has one order where the first one got what was added, nobody heard of that, and there is more', async () => {
    await restartCheckoutShift('caja@boldo.test');
    const checkout = await openCheckout();
    const begin = () => {
      for (const order of newOrders()) order.status = 'PREPARING';
      return true;
    };
    // The kitchen has begun by the time the cart grows, so that the Espresso has to go into this
    // order.
    switches().add({ ...PAYMENT, answer: { status: 422 }, when: begin });
    expect(await charge(checkout)).toBe(false);
    addLine('Espresso', '1990.00');
    // The order gets the Espresso, but the device is told 429. The next press has to find that out
    // before it adds the Cortado, or the Espresso would be there twice.
    switches().add({ path: 'pos-orders/*/modify', lose: 'answer', answer: { status: 429 } });
    expect(await charge(checkout)).toBe(false);
    addLine('Cortado', '2400.00');
    expect([await charge(checkout), checkout.current.error]).toEqual([true, null]);
    // A single order with all three: 15800 + 1990 + 2400 = 20190. An Espresso added twice would
    // make it 22180.
    expect(sold()).toEqual(paidOnce('20190.00'));
  });

  it('is added to its first order, with which the kitchen has begun before anybody heard of it', async () => {
    await restartCheckoutShift('caja@boldo.test');
    const checkout = await openCheckout();
    // The device doesn't know the order's id here, in contrast to the tests where the payment was
    // refused.
    switches().add(UNANSWERED_ORDER);
    expect(await charge(checkout)).toBe(false);
    // The kitchen's start comes before the next press, which therefore has to find the order and
    // its status at the same time.
    Object.assign(newOrders()[0] ?? {}, { status: 'PREPARING' });
    addLine('Espresso', '1990.00');
    expect(await charge(checkout)).toBe(true);
    expect(sold()).toEqual(paidOnce('17790.00'));
  });

  it.each([
    ['is charged with the next press', () => {}, paidOnce('17790.00')],
    ['grows once more', () => addLine('Cortado', '2400.00'), paidOnce('20190.00')],
    ['is left to a manager once its cart is emptied', () => act(emptyCart), [{ paid: '0.00' }]],
  ])(
    'an order that has grown, and whose payment is refused again, %s',
    async (_what, happen, end) => {
      await restartCheckoutShift('caja@boldo.test');
      const notices: AddToastOptions[] = [];
      setToastAdapter({ add: (notice) => String(notices.push(notice)) });
      const checkout = await openCheckout();
      const begin = () => Boolean(Object.assign(newOrders()[0] ?? {}, { status: 'PREPARING' }));
      // `times: 2` refuses the payment of the first order as it was, and once more after it has
      // grown.
      switches().add({ ...PAYMENT, answer: { status: 422 }, times: 2, when: begin });
      expect(await charge(checkout)).toBe(false);
      addLine('Espresso', '1990.00');
      expect(await charge(checkout)).toBe(false);
      happen();
      // The last row has emptied the cart in `happen`, so there is nothing to charge. Its outcome
      // comes from the giving up, which runs on after `emptyCart` has returned, hence the
      // `waitFor`.
      if (cart().items.length > 0) expect(await charge(checkout)).toBe(true);
      else {
        const action = expect.objectContaining({ label: 'Anular' });
        const stillOpen = expect.objectContaining({ action, color: 'warning' });
        await waitFor(() => expect(notices).toContainEqual(stillOpen));
      }
      // 20190 is 17790 with a Cortado of 2400. The emptied cart leaves its order unpaid.
      expect(sold()).toMatchObject(end);
    },
  );

  it.each([
    [
      'has the rest, and the first order is left to a colleague who has added the same dish',
      1,
      'theirs',
    ],
    ['has the rest where the service does not tell who has added that, too', 1, null],
    [
      'is sold as it is where a colleague has taken a dish off the first order, and people hear of that',
      -1,
      null,
    ],
  ])('%s', async (_what, change, offlineId) => {
    const notices: AddToastOptions[] = [];
    setToastAdapter({ add: (notice) => String(notices.push(notice)) });
    const cooked: unknown[] = [];
    // Keeps quantity and name of what is handed to the kitchen, so that a dish sent twice would
    // show up as a second entry.
    setTicketHandOn(async ({ dishes }) => {
      cooked.push(...dishes.items.map((dish) => [dish.quantity, dish.productNameSnapshot]));
    });
    const checkout = await openCheckout();
    switches().add({ ...PAYMENT, answer: { status: 422 } });
    expect(await charge(checkout)).toBe(false);
    const [first] = newOrders();
    // Builds an order just for its line, which has the same dish that the cashier adds below.
    const [coffee] = orderAt(shift.demo, null, [['Espresso', 1]]).items;
    const [sandwich] = first?.items ?? [];
    // A positive `change` adds the colleague's Espresso, with or without an id that tells whose it
    // is. A negative one takes one of the two sandwiches off.
    if (change > 0 && coffee) first?.items.push({ ...coffee, offlineId });
    else if (sandwich) sandwich.quantity += change;
    addLine('Espresso', '1990.00');
    // With a dish added, the order is the colleague's to charge: the first press takes what it has
    // out of the cart and stops, so that nobody charges the sandwiches twice.
    if (change > 0) {
      expect(await charge(checkout)).toBe(false);
      expect(checkout.current.error).toMatch(
        /^Otra persona siguió con la orden #\d+, .*: se cobra ahí\. En el carrito queda solo lo demás\.$/,
      );
      // The sandwiches leave the cart without being paid here, so this is where the kitchen hears
      // of them. The Espresso isn't among them, though the order has one: that one is the
      // colleague's.
      expect(cooked).toEqual([[2, 'Barros Luco']]);
    }
    expect(await charge(checkout)).toBe(true);
    expect(first?.status).toBe('PENDING');
    // After a dish was added, the cart sells its own Espresso for 1990. After one was taken off,
    // it sells all it has for 17790, and the first order stays open beside it.
    expect(sold().at(-1)).toMatchObject({ paid: change > 0 ? '1990.00' : '17790.00' });
    const isOpen = expect.objectContaining({ title: expect.stringMatching(/sigue abierta$/) });
    // Where a dish was added, the error on the sheet has told of the open order already. Where one
    // was taken off, the charge succeeds, and a notice is all that tells of it.
    expect(notices.some((notice) => isOpen.asymmetricMatch(notice))).toBe(change < 0);
  });

  it('has the rest where a part is paid, and the kitchen gets what the order has of it, once', async () => {
    const handOn = jest.fn(async () => {});
    setTicketHandOn(handOn);
    const checkout = await openCheckout();
    switches().add({ ...PAYMENT, answer: { status: 422 } });
    expect(await charge(checkout)).toBe(false);
    const [first] = newOrders();
    if (!first) throw new Error('no order');
    // 5000 of the 15800 is paid. Money on it means that the order can be neither cancelled nor
    // replaced without a word.
    payAsColleague(first, 'Débito', 5000);
    first.status = 'PREPARING';
    // Whoever has added that has told the kitchen.
    first.items.push(...orderAt(shift.demo, null, [['Cortado', 1]]).items);
    addLine('Espresso', '1990.00');
    expect(await charge(checkout)).toBe(false);
    expect(checkout.current.error).toMatch(/ya se pagaron \$5\.000: cobrá lo que le falta/);
    expect(await charge(checkout)).toBe(true);
    // What the first order lacks, 10800, is to be charged there. Here, the Espresso is left.
    expect(sold().slice(-1)).toEqual(paidOnce('1990.00'));
    const items = [expect.objectContaining({ productNameSnapshot: 'Barros Luco', quantity: 2 })];
    const dishes = expect.objectContaining({ id: first.id, items });
    // The paper goes under the cart's id and the order's id goes beside it. `repeated` says that
    // the kitchen, which has begun, may have these dishes already.
    const ticket = { id: first.offlineId, dishes, repeated: 'perhaps' };
    expect(handOn.mock.calls).toEqual([[expect.objectContaining(ticket), first.id]]);
  });

  it('leaves nothing behind when it is sold without network', async () => {
    cart().setTable(tableId('T3'));
    // The app dies with the payment's request lost, so no money moved, but the device after the
    // restart can't know.
    const checkout = await crashOver({ ...PAYMENT, lose: 'request' }, await openCheckout());
    addLine('Espresso', '1990.00');
    // The service turns people away before it hears of the change, and then there is another one.
    switches().add({ path: 'pos-orders/*', answer: { status: 429 }, times: 9 });
    // The change to the order gets a 429 however often it is tried, and the cart still holds
    // everything.
    expect(await charge(checkout)).toBe(false);
    switches().clear();
    setLine(false);
    addLine('Cortado', '2200.00');
    // Without a network, nobody can ask about the first payment. The first press says so, and the
    // second is the cashier's word that the sale may go on.
    expect(await charge(checkout)).toBe(false);
    expect(checkout.current.error).toMatch(/un cobro sin respuesta/);
    expect(await charge(checkout)).toBe(true);
    await sendQueued();
    // The queue cancels the first order as it sends the sale: 15800 + 1990 + 2200 = 19990 is paid
    // once.
    expect(sold()).toMatchObject([{ status: 'CANCELLED' }, ...paidOnce('19990.00')]);
    // The table has to survive the crash and the queue, since the cancelled order held it before.
    expect(newOrders()[1]?.tableId).toBe(tableId('T3'));
  });

  it.each([
    ['without a network', BRANCHES.center],
    ['in another branch', BRANCHES.beach],
  ])('leaves what a courier has to people where it is sold %s', async (_where, locationId) => {
    const notices: AddToastOptions[] = [];
    setToastAdapter({ add: (notice) => String(notices.push(notice)) });
    const checkout = await openCheckout();
    switches().add({ ...PAYMENT, answer: { status: 422 } });
    expect(await charge(checkout)).toBe(false);
    const [order] = newOrders();
    if (!order) throw new Error('no order');
    // The order becomes a delivery in the branch of the row. For the second row it thereby leaves
    // the branch in which the cart is sold.
    Object.assign(order, { diningMode: 'DELIVERY', status: 'AWAITING_DELIVERY', locationId });
    const trip = { posOrderId: order.id, courierId: courierId('Pedro Catalán') };
    await apiClient.post('delivery-assignments', { json: trip });
    addLine('Espresso', '1990.00');
    // The network is down in the first row alone. In the second, it is the other branch that
    // counts.
    setLine(locationId !== BRANCHES.center);
    expect([await charge(checkout), checkout.current.error]).toEqual([true, null]);
    await sendQueued();
    // A courier has the first order, so it isn't cancelled, though the new sale has all its
    // dishes.
    expect(sold()).toMatchObject([{ status: 'AWAITING_DELIVERY' }, ...paidOnce('17790.00')]);
    const description = expect.stringMatching(/^Ya la tiene un repartidor/);
    expect(notices).toContainEqual(expect.objectContaining({ description }));
  });

  it('leaves no order behind that nobody has heard of', async () => {
    const checkout = await openCheckout();
    switches().add(UNANSWERED_ORDER);
    await charge(checkout);
    addLine('Espresso', '1990.00');
    expect(await charge(checkout)).toBe(true);
    // The second charge has to look for the order that the device was never told of, and cancel
    // it. Otherwise the kitchen would cook both.
    expect(sold()).toMatchObject([{ status: 'CANCELLED' }, ...paidOnce('17790.00')]);
  });

  it.each([
    ['after the next one has failed, too', true],
    ['together with the next one', false],
  ])('leaves no order behind that arrives %s', async (_when, hasFailed) => {
    const checkout = await openCheckout();
    // The queue takes none.
    act(() => checkout.current.setCouponCode('BOLDO10'));
    // `arrive` is a stand for the resolver until the promise below hands it out, so that the test
    // decides when the request reaches the service.
    let arrive = () => {};
    const arrives = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    const order = { method: 'POST', path: 'pos-orders' };
    // The service gets the first request once `arrive` is called, and the next one is lost. The
    // charge below has failed by then, with no order on the service.
    switches().add({ ...order, arrives });
    switches().add({ ...order, lose: 'request' });
    expect(await charge(checkout)).toBe(false);
    addLine('Espresso', '1990.00');
    if (hasFailed) {
      switches().add({ ...order, lose: 'request', times: 2 });
      expect(await charge(checkout)).toBe(false);
      arrive();
      await waitFor(() => expect(newOrders()).toHaveLength(1));
    } else {
      // The late order comes in while the next one is held for 100 ms, so both are there before
      // the charge goes on.
      const when = () => {
        arrive();
        return true;
      };
      switches().add({ ...order, delayMs: 100, when });
    }
    // Nobody has seen yet what the coupon takes off.
    expect(await charge(checkout)).toBe(false);
    // The second press accepts the total with the coupon: 17790 less 10 % is 16011. The late order
    // is cancelled in both rows, before or during this charge.
    expect(await charge(checkout)).toBe(true);
    expect(sold()).toMatchObject([{ status: 'CANCELLED' }, ...paidOnce('16011.00')]);
  });

  it.each([
    ['paid', true, /^El cobro anterior sí entró/],
    ['queued', false, /^El cobro anterior quedó guardado/],
  ])('after a restart, holds what is left of a sale that was %s', async (_how, isUp, problem) => {
    const checkout = await openCheckout();
    // Without a token, the queue sends nothing, so the offline sale is still waiting when the cart
    // comes back.
    storedToken.mockReturnValue(null);
    setLine(isUp);
    const before = cart().snapshotCart();
    // Takes the id under which the cart is about to be sold. It is put back below, so that the
    // device can tell which sale these lines belong to.
    const committedOfflineId = cart().commit();
    expect(await charge(checkout)).toBe(true);
    // Restores the cart as it was before it was sold, as if the app had died before emptying it.
    act(() => useActiveOrderStore.setState({ ...before, committedOfflineId }));
    const sent = { cartId: committedOfflineId, tenantId: null, lines: before.items };
    // The record says that the cart was sent, but not how it ended. The next press has to learn
    // this from the service or from the queue.
    useSentCarts.setState({ carts: [{ ...NOTHING_SENT, ...sent, standing: 'sent' }] });
    addLine('Espresso', '1990.00');
    expect(await charge(checkout)).toBe(false);
    expect(checkout.current.error).toMatch(problem);
    expect(await charge(checkout)).toBe(true);
    storedToken.mockReturnValue('signed in');
    await sendQueued();
    // The two sandwiches are paid once, in the first sale, and the Espresso makes a sale of its
    // own.
    expect(sold()).toEqual([...paidOnce('15800.00'), ...paidOnce('1990.00')]);
  });

  it('holds what is left when the payment had arrived, and the kitchen hears of what was paid', async () => {
    const handOn = jest.fn(async () => {});
    setTicketHandOn(handOn);
    // The payment of 15800 is complete on the service, and the device has heard nothing of it.
    const checkout = await crashOver({ ...COMPLETION, lose: 'answer' }, await openCheckout());
    addLine('Barros Luco', '7900.00');
    addLine('Espresso', '1990.00');
    act(() => checkout.current.setTip(700));
    expect(await charge(checkout)).toBe(false);
    expect(checkout.current.error).toMatch(/^El cobro anterior sí entró: \$15\.800/);
    // Two of the three sandwiches were paid, so one stays, together with the Espresso.
    expect(cart().items).toMatchObject([{ quantity: 1 }, { name: 'Espresso' }]);
    // It was meant for all that they had.
    expect(checkout.current.tip).toBe(0);
    expect(await charge(checkout)).toBe(true);
    // The rest is charged as a new sale: 7900 + 1990 = 9890.
    expect(sold()).toEqual([...paidOnce('15800.00'), ...paidOnce('9890.00')]);
    const [paid] = newOrders();
    expect(handOn).toHaveBeenCalledWith(expect.objectContaining({ id: paid?.offlineId }), paid?.id);
  });
});

it('what is added to the cart during a charge is not lost', async () => {
  const checkout = await openCheckout();
  switches().add({ ...PAYMENT, delayMs: 100 });
  await act(async () => {
    const charging = checkout.current.checkout();
    // Waits until the order is on the service. The Espresso then comes too late for it, while the
    // payment is held for another 100 ms.
    while (newOrders().length === 0) await new Promise((later) => setTimeout(later, 5));
    addLine('Espresso', '1990.00');
    expect(await charging).toBe(true);
  });
  expect(sold()).toEqual(paidOnce('15800.00'));
  // The end of the sale takes the sold lines out of the cart and leaves the others. Clearing the
  // whole cart would lose the Espresso.
  expect(cart().items).toMatchObject([{ name: 'Espresso' }]);
});

it('whoever leaves the terminal during a charge and comes back cannot begin a second one', async () => {
  const first = await openCheckout();
  switches().add({ ...PAYMENT, delayMs: 500 });
  // The charge is not awaited: it has to outlive the screen that began it, which `cleanup` takes
  // down.
  const charging = first.current.checkout();
  await waitFor(() => expect(newOrders()).toHaveLength(1));
  await act(async () => cleanup());
  const checkout = await openCheckout();
  // The new screen finds the first charge still running and refuses. Without that, the same cart
  // would be paid twice.
  expect(await charge(checkout)).toBe(false);
  expect(await act(() => charging)).toBe(true);
  expect(sold()).toEqual(paidOnce('15800.00'));
});

it('what is added while a round is sent is the next round of the same guests', async () => {
  const checkout = await openCheckout();
  const tab = await beginRound(checkout);
  addLine('Cortado', '2200.00');
  switches().add({ path: 'pos-orders/*/modify', delayMs: 100 });
  await act(async () => {
    const sending = checkout.current.confirmRound();
    // The round counts as sent once the service has received the change. Whatever is added from
    // then on is not part of it.
    const isSent = () => switches().received.some(({ path }) => path.endsWith('/modify'));
    while (!isSent()) await new Promise((later) => setTimeout(later, 5));
    addLine('Espresso', '1990.00');
    expect(await sending).toBe(true);
  });
  expect(await act(() => checkout.current.confirmRound())).toBe(true);
  const dishes = tab.items.map(({ productNameSnapshot }) => productNameSnapshot);
  // Each dish is there once, in the order of the rounds: the Espresso went with the second one.
  expect(dishes).toEqual(['Barros Luco', 'Cortado', 'Espresso']);
});

it('a charge ends in its own business, whatever is chosen meanwhile', async () => {
  const checkout = await openCheckout();
  const tenantId = useCurrentUserStore.getState().user?.tenantId ?? '';
  // Puts the cart under the business of the signed-in user, so that switching away from it and
  // back finds the same cart.
  cart().showCartOf(tenantId);
  switches().add({ ...COMPLETION, delayMs: 100 });
  await act(async () => {
    const charging = checkout.current.checkout();
    // Waits until the payment exists, so that the switch falls between its creation and its
    // completion.
    while (!newOrders()[0]?.payments.length) await new Promise((later) => setTimeout(later, 5));
    cart().showCartOf('other');
    addLine('Espresso', '1990.00');
    expect(await charging).toBe(true);
  });
  expect(cart().items).toMatchObject([{ name: 'Espresso' }]);
  cart().showCartOf(tenantId);
  // The sale was taken out of the cart of its own business, though another cart was on screen when
  // it ended.
  expect(cart().items).toEqual([]);
});

it('a sale that another window has left to its branch does not come back once it is paid here', async () => {
  const checkout = await openCheckout();
  switches().add({ ...COMPLETION, delayMs: 100 });
  await act(async () => {
    const charging = checkout.current.checkout();
    while (!newOrders()[0]?.payments.length) await new Promise((later) => setTimeout(later, 5));
    // Does what another window would do while this one charges: it sets the cart aside for its
    // branch under the id of the running sale.
    cart().leaveInBranch([cart().commit()]);
    expect(await charging).toBe(true);
  });
  // The copy that was set aside has to go, too, or people would be offered a sale that is paid.
  expect([cart().unfinished, useSentCarts.getState().carts]).toEqual([[], []]);
  expect(sold()).toEqual(paidOnce('15800.00'));
});

it('a charge ends in its own branch, though another one was chosen meanwhile', async () => {
  const checkout = await openCheckout();
  switches().add({ ...PAYMENT, delayMs: 100 });
  await act(async () => {
    const charging = checkout.current.checkout();
    while (newOrders().length === 0) await new Promise((later) => setTimeout(later, 5));
    // Changing the branch is begun and not awaited before the charge is over, as either may have
    // to wait for the other.
    const changing = changeBranch(BRANCHES.beach);
    expect(await charging).toBe(true);
    await changing;
  });
  const writes = shift.demo.switches.received.filter(({ method }) => method === 'POST');
  // Each write names the branch in which the charge began. A single one with the new branch would
  // add a second value to the set.
  expect(new Set(writes.map(({ headers }) => headers['x-branch-id']))).toEqual(
    new Set([BRANCHES.center]),
  );
  // The choice isn't lost: it holds once the charge is done.
  expect(useCurrentUserStore.getState().activeBranchId).toBe(BRANCHES.beach);
});

it.each<[string, Fault]>([
  ['the payment was refused', { ...PAYMENT, answer: { status: 422 } }],
  ['nobody heard of the order', UNANSWERED_ORDER],
])('another branch sells the cart on its own till after %s', async (_case, fault) => {
  const checkout = await openCheckout();
  switches().add(fault);
  await charge(checkout);
  const till = [...shift.demo.state.tills.values()][0];
  if (!till) throw new Error('no till');
  // Gives the other branch a till of its own, copied from the open one, so that a sale there has a
  // session to be booked on.
  shift.demo.state.tills.set('beach', { ...till, id: 'beach', locationId: BRANCHES.beach });
  act(() => useCurrentUserStore.getState().setActiveBranch(BRANCHES.beach));
  openTill('beach', BRANCHES.beach);
  // The ways to pay belong to a branch. Charging before those of the new one are loaded would fail
  // for a reason that has nothing to do with the test.
  await waitFor(() => expect(checkout.current.methods).not.toEqual([]));
  expect([await charge(checkout), checkout.current.error]).toEqual([true, null]);
  // The first order is cancelled on the till where it was made, and the sale is booked on the
  // other branch's.
  await waitFor(() =>
    expect(newOrders().map(({ status, sessionId }) => [status, sessionId])).toEqual([
      ['CANCELLED', till.id],
      ['COMPLETED', 'beach'],
    ]),
  );
});

it.each([
  ['nothing', '13220.00', []],
  ['the coupon', '14800.00', [{ status: 'CANCELLED' }]],
  ['the points', '14220.00', [{ status: 'CANCELLED' }]],
])(
  'a coupon and a redemption that the order has come back to the next sheet, and %s is taken back',
  async (takenBack, total, before) => {
    // The coupon takes 10 % off 15800, which leaves 14220, and the 100 points are worth another
    // 1000: 13220.
    let checkout = await openCheckout('Efectivo');
    const draft = { intent: { kind: 'POINTS', points: 100 }, credit: 1000 } as const;
    act(() => {
      checkout.current.setCouponCode('BOLDO10');
      checkout.current.setLoyaltyIdentifier(SAMPLE_MEMBER);
      checkout.current.setLoyaltyDraft(draft);
    });
    // Nobody has seen yet what the coupon takes off.
    expect(await charge(checkout)).toBe(false);
    await act(async () => cleanup());
    checkout = await openCheckout('Efectivo');
    expect(checkout.current).toMatchObject({ couponCode: 'BOLDO10', loyaltyDraft: draft });
    // The new sheet shows the lowered total before anything is charged, as the order has the
    // coupon and the points already.
    expect(checkout.current.totals.total).toBe(13_220);
    const inCart = renderHook(useLoweredTotal).result.current;
    expect(inCart).toEqual({ lowered: 13_220, by: 'Cupón y Puntos' });
    // Taking one of them back leaves the order unfit for the cart. It is cancelled and a new one
    // is made: 15800 − 1000 = 14800 without the coupon, 14220 without the points.
    if (takenBack === 'the coupon') act(() => checkout.current.setCouponCode(''));
    if (takenBack === 'the points') {
      act(() => checkout.current.setLoyaltyDraft(EMPTY_LOYALTY_DRAFT));
    }
    // On another order, nobody has seen yet what the coupon takes off.
    expect((await charge(checkout)) || (await charge(checkout))).toBe(true);
    expect(sold()).toMatchObject([...before, ...paidOnce(total)]);
  },
);

it.each([
  ['its guest', null, '14220.00'],
  ['nobody else', customerId('diego.carrasco@correo.test'), '15800.00'],
])('the coupon of an order goes with %s to the next one', async (_who, customer, total) => {
  const first = await openCheckout();
  act(() => {
    first.current.setCouponCode('BOLDO10');
    first.current.setLoyaltyIdentifier(SAMPLE_MEMBER);
    first.current.setLoyaltyDraft({ intent: { kind: 'POINTS', points: 100 }, credit: 1000 });
  });
  // The device never hears what the order comes to, so that no sheet shows its coupon.
  const checkout = await crashOver({ path: 'loyalty/accounts/redeem', lose: 'request' }, first);
  // The order has the coupon, but the sheet can't show it. It must still not be lost for the guest
  // whose order it was.
  expect(checkout.current.couponCode).toBe('');
  // In the first row the customer is null, and the coupon goes along: 14220. In the second it is
  // another guest, who pays the full 15800.
  act(() => cart().setCustomer(customer, 'Diego'));
  expect((await charge(checkout)) || (await charge(checkout))).toBe(true);
  expect(sold()).toMatchObject([{ status: 'CANCELLED' }, ...paidOnce(total)]);
});

it('a coupon and points that no order has yet end with the screen, and the cart says so', async () => {
  let checkout = await openCheckout();
  // What the cart tells the cashier about entries that went with the closed sheet.
  const dropped = () => checkoutStore.getState().dropped;
  const reopen = async () => {
    await act(async () => cleanup());
    checkout = await openCheckout();
  };
  act(() => checkout.current.setCouponCode('BOLDO10'));
  await reopen();
  expect([checkout.current.couponCode, dropped()]).toEqual(['', ['coupon']]);
  await reopen();
  // Opening the sheet again without entering anything doesn't settle the matter, so the cart keeps
  // saying so.
  expect(dropped()).toEqual(['coupon']);
  act(() => checkout.current.setCouponCode('BOLDO10'));
  // A new coupon takes the place of the dropped one, and there is nothing left to tell.
  expect(dropped()).toEqual([]);
  await reopen();
  // The sheet has just dropped the coupon again. With the cart cleared, there is no sale it could
  // be missing from.
  act(() => cart().clearOrder());
  expect(dropped()).toEqual([]);
});

it.each([
  ['points once, when the service gives back those of the first order', 'POINTS', 0],
  ['points never twice, when it does not', 'POINTS', 100],
  ['cashback never twice, when it does not', 'CASHBACK', 1000],
] as const)('a cart that grows after a redemption takes %s', async (_case, type, kept) => {
  const member = [...shift.demo.state.loyaltyAccounts.values()].find(
    ({ identifier }) => identifier === SAMPLE_MEMBER,
  );
  if (!member) throw new Error('no member');
  const isPoints = type === 'POINTS';
  // Turns the demo's programs into the kind that the row is about. The balance set below is enough
  // for a redemption of 1000 in cashback.
  for (const program of shift.demo.state.loyaltyPrograms.values()) program.type = type;
  member.cashbackBalance = '5000.00';
  const checkout = await openCheckout();
  act(() => {
    checkout.current.setLoyaltyIdentifier(SAMPLE_MEMBER);
    const intent = isPoints ? { kind: type, points: 100 } : { kind: type, amount: 1000 };
    checkout.current.setLoyaltyDraft({ intent, credit: 1000 });
  });
  switches().add({ ...PAYMENT, answer: { status: 422 } });
  expect(await charge(checkout)).toBe(false);
  addLine('Espresso', '1990.00');
  // What comes back is gone before anybody looks.
  switches().add({
    path: 'loyalty/accounts/balance',
    // The fault neither answers nor loses anything. It lowers the balance by `kept` before it is
    // read, so that the return of the first redemption seems not to have happened.
    when() {
      if (isPoints) member.points -= kept;
      else member.cashbackBalance = String(Number(member.cashbackBalance) - kept);
      return true;
    },
  });
  // The device compares balances and stops when they don't show the return. The cashier then goes
  // on without a redemption, as a second one would cost the guest twice.
  if (kept) {
    expect(await charge(checkout)).toBe(false);
    expect(checkout.current.error).toMatch(/todavía no volvieron a su cuenta/);
    act(() => checkout.current.setLoyaltyDraft(EMPTY_LOYALTY_DRAFT));
  }
  expect(await charge(checkout)).toBe(true);
  // With the redemption taken anew, 17790 − 1000 = 16790 is paid, and without it the full 17790.
  const total = kept ? '17790.00' : '16790.00';
  expect(sold()).toMatchObject([{ status: 'CANCELLED' }, ...paidOnce(total)]);
  const redeemed = [...shift.demo.state.loyaltyTransactions.values()]
    .filter((movement) => movement.type.endsWith('REDEEM'))
    .map(({ points }) => points);
  const taken = isPoints ? 100 : 1000;
  // Taken, given back as the first order was cancelled, and taken a second time only where the
  // return was seen.
  expect(redeemed).toEqual(kept ? [-taken, taken] : [-taken, taken, -taken]);
});

/**
 * Opens a sheet that is ready to charge the full sample card, which the tests below share.
 */
async function payByGiftCard() {
  const checkout = await openCheckout('Gift card');
  act(() => checkout.current.setGiftCardCode(SAMPLE_CARDS.full));
  return checkout;
}

it('a gift card that has paid is not followed by another payment', async () => {
  const cards = [...shift.demo.state.giftCards.values()];
  const card = cards.find(({ code }) => code === SAMPLE_CARDS.full);
  if (!card) throw new Error('no gift card');
  const checkout = await crashOver({ ...PAYMENT, lose: 'answer' }, await payByGiftCard());
  // The storage of sent carts has to know that a gift card was used, but not its code, which is
  // worth money to whoever reads it.
  const onDevice = await keyValueStore.getItem('kova-sent-carts');
  expect(onDevice).toMatch(/"giftCard":{/);
  expect(onDevice).not.toContain(card.code);
  setLine(false);
  // Nobody can ask whether the card has paid. Other tenders get past this with a second press, but
  // here it would risk taking the money twice.
  expect(await charge(checkout)).toBe(false);
  expect(checkout.current.error).toMatch(/gift card sin respuesta/);
  setLine(true);
  // With network the payment is found, and the press stops once to tell the cashier before the
  // next one ends the sale.
  expect(await charge(checkout)).toBe(false);
  expect(checkout.current.error).toMatch(/no recibas otro pago/);
  expect(await charge(checkout)).toBe(true);
  expect(sold()).toEqual(paidOnce('15800.00'));
  // The card was charged once. A second charge of 15800 would have left 18400.
  expect(card.balance).toBe('34200.00');
});

it.each([
  ['created', true, PAYMENT],
  ['completed', false, COMPLETION],
])(
  'a gift card that has too little left because it paid when the payment was %s, is not followed by another one',
  async (_when, giftCardsPayAtOnce, call) => {
    // Decides which of the two steps takes the money from the card, and the row loses the answer
    // of that very step.
    shift.demo.settings.giftCardsPayAtOnce = giftCardsPayAtOnce;
    const cards = [...shift.demo.state.giftCards.values()];
    const card = cards.find(({ code }) => code === SAMPLE_CARDS.full);
    // 20000 is enough for one payment of 15800 and not for two, so that a repeated try is refused
    // for want of money.
    Object.assign(card ?? {}, { balance: '20000.00' });
    // The line has sent it twice, and the second answer counts.
    const answer = { status: 409, body: { errorCode: 'GIFT_CARD_INSUFFICIENT_BALANCE' } };
    switches().add({ ...call, lose: 'answer', answer });
    const checkout = await payByGiftCard();
    // The refusal alone would look like a failed payment. The charge has to look at the order, and
    // finds it paid.
    expect([await charge(checkout), checkout.current.error]).toEqual([true, null]);
    expect(sold()).toEqual(paidOnce('15800.00'));
    expect(card?.balance).toBe('4200.00');
  },
);

it('a gift card that is nearly empty since its first try had no answer pays once at the next one', async () => {
  // The service's payments then lack the id that the device gave them, which would be the easy way
  // to recognize its own.
  shift.demo.settings.paymentsNameTheirOfflineId = false;
  const cards = [...shift.demo.state.giftCards.values()];
  const card = cards.find(({ code }) => code === SAMPLE_CARDS.full);
  Object.assign(card ?? {}, { balance: '20000.00' });
  const checkout = await payByGiftCard();
  const stumbles = { answer: { status: 500 } };
  switches().add({ ...PAYMENT, lose: 'answer', ...stumbles });
  // Payments can't be read either, so the device is left without any way to find out how the first
  // try ended.
  switches().add({ ...PAYMENT, method: 'GET', times: 99, ...stumbles });
  expect(await charge(checkout)).toBe(false);
  switches().clear();
  // The card has 4200 left, less than the sale. The next try still ends it without asking for
  // another payment.
  expect([await charge(checkout), checkout.current.error]).toEqual([true, null]);
  expect(sold()).toEqual(paidOnce('15800.00'));
  expect(card?.balance).toBe('4200.00');
});

it('the device forgets the code of a gift card whose sale was given up', async () => {
  const checkout = await payByGiftCard();
  // Nine lost requests outlast the tries of one charge, so that it ends without an answer.
  switches().add({ ...PAYMENT, lose: 'request', times: 9 });
  expect(await charge(checkout)).toBe(false);
  setLine(false);
  act(emptyCart);
  // Writes what is pending to the device at once. Without it, the check below could read an older
  // state.
  await getPersistStorage('local').writeNow();
  const onDevice = await keyValueStore.getItem('kova-sent-carts');
  // The sale is still noted as given up, since its order waits to be cancelled. This shows that
  // the code is missing from a record that does exist.
  expect(onDevice).toMatch(/"givenUp":\[{/);
  expect(onDevice).not.toContain(SAMPLE_CARDS.full);
});

it('dishes that a gift card may have paid are not saved as another order without network', async () => {
  const checkout = await crashOver({ ...PAYMENT, lose: 'answer' }, await payByGiftCard());
  addLine('Espresso', '1990.00');
  setLine(false);
  // Saving would make a second order with the sandwiches, which may be paid on the first one.
  // Without network, nobody can tell.
  expect(await act(() => checkout.current.openTab())).toBe(false);
  expect(checkout.current.error).toMatch(/gift card sin respuesta/);
});

it('a gift card whose payment arrives after another tender was taken gets its money back', async () => {
  const titles: string[] = [];
  setToastAdapter({ add: ({ title }) => String(titles.push(title)) });
  let arrive = () => {};
  const arrives = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  const checkout = await payByGiftCard();
  // The card's payment is held back and the retry is lost, so the charge fails while the first
  // request is still on its way.
  switches().add({ ...PAYMENT, arrives });
  switches().add({ ...PAYMENT, lose: 'request' });
  expect(await charge(checkout)).toBe(false);
  choose(checkout, 'Débito');
  // Lets the card's payment in at the moment when the debit payment is completed, the last one at
  // which it can collide.
  const when = () => {
    arrive();
    return true;
  };
  switches().add({ ...COMPLETION, delayMs: 100, when });
  expect(await charge(checkout)).toBe(true);
  // The sale is paid by debit. What the card gave is returned, and the notice asks the cashier to
  // check that its balance shows it.
  expect(titles).toContain('Mirá el saldo de la gift card: pueden faltarle $15.800');
});

/** What its sheet would ask for, and what it tells of an earlier payment. */
const openAccount = ({ id }: { id: string }) =>
  readAccount(accountSale({ orderId: id, due: 0, splitId: null, waiterId: null }));

it.each([
  ['has paid', 'answer', /ya figura pagada/, '16300.00'],
  ['was never asked', 'request', 15_800, '15800.00'],
] as const)(
  'nobody waits in an outage for a gift card: its sale is saved, and the account tells that it %s',
  async (_case, lose, told, total) => {
    // Gives gift cards in this branch a fixed surcharge of 500, so that the total tells by which
    // payment the order was settled.
    const card = branchMethodOf(shift.demo.state, BRANCHES.center, paymentMethodId('Gift card'));
    Object.assign(card ?? {}, {
      surchargeEnabled: true,
      surchargeMode: 'FIXED',
      surchargeValue: 500,
    });
    const checkout = await crashOver({ ...PAYMENT, lose }, await payByGiftCard());
    setLine(false);
    expect(await charge(checkout)).toBe(false);
    expect(checkout.current.error).toMatch(/guardá esta venta para seguir con otra/);
    // Charging is refused without network, but saving the sale frees the cart for the next guest.
    expect(await act(() => checkout.current.openTab())).toBe(true);
    addLine('Espresso', '1990.00');
    expect(await charge(checkout)).toBe(true);
    await sendQueued();
    const [account] = newOrders();
    if (!account) throw new Error('no account');
    // An account that is paid already rejects instead of answering. Its message takes the place of
    // the amount due, so that one comparison serves both rows.
    const read = await openAccount(account).catch(({ message }) => ({ due: message }));
    // With the answer lost, the card has paid, and the account says so. With the request lost,
    // 15800 is due, without the surcharge of 500.
    expect(read.due).toEqual(typeof told === 'number' ? told : expect.stringMatching(told));
    expect(sold()).toMatchObject([{ total }, ...paidOnce('1990.00')]);
  },
);

it('whoever charges a cart that was saved hears of the payment that it had no answer for', async () => {
  // The payment was begun, but its request never got to the service. The order is therefore unpaid
  // when it is saved as a tab.
  const checkout = await crashOver({ ...PAYMENT, lose: 'request' }, await openCheckout('Efectivo'));
  expect(await act(() => checkout.current.openTab())).toBe(true);
  const [account] = newOrders();
  if (!account) throw new Error('no account');
  expect(await openAccount(account)).toMatchObject({
    begun: { isWhole: true, payment: { paymentMethodId: paymentMethodId('Efectivo') } },
  });
});

it('a gift card that is known to have paid ends the sale without network, too', async () => {
  const checkout = await crashOver({ ...COMPLETION, lose: 'answer' }, await payByGiftCard());
  // This press is what makes the payment known to the device. The one without network relies on
  // it.
  expect(await charge(checkout)).toBe(false);
  expect(checkout.current.error).toMatch(/no recibas otro pago/);
  setLine(false);
  expect(await charge(checkout)).toBe(true);
  // The sale is over on the service already. A queued copy would be sent as a new one later.
  expect(await queued()).toEqual([]);
});

it('a paid sale whose gift card was not heard of waits for the network, and says so', async () => {
  const checkout = await crashOver({ ...PAYMENT, lose: 'request' }, await payByGiftCard());
  const [order] = newOrders();
  if (!order) throw new Error('no order');
  // Somebody else settles the order in cash, while the card's payment never arrived.
  payAsColleague(order, 'Efectivo', 15_800);
  order.status = 'COMPLETED';
  expect(await charge(checkout)).toBe(false);
  expect(checkout.current.error).toMatch(/no recibas otro pago/);
  setLine(false);
  // That the order is paid doesn't settle the card: it may have been charged on top, and only the
  // service can tell.
  expect(await charge(checkout)).toBe(false);
  expect(checkout.current.error).toMatch(/gift card sin respuesta/);
  setLine(true);
  expect(await charge(checkout)).toBe(true);
  expect(sold()).toMatchObject([{ paid: '15800.00', payments: 1 }]);
});

it('a gift card that was charged for a paid order gets its money back', async () => {
  const toasts: AddToastOptions[] = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  const checkout = await crashOver({ ...COMPLETION, lose: 'request' }, await payByGiftCard());
  const [order] = newOrders();
  if (!order) throw new Error('no order');
  payAsColleague(order, 'Efectivo', 15_800);
  order.status = 'COMPLETED';
  // Drops the notices from before the restart, so that the next check sees only what this charge
  // tells.
  toasts.length = 0;
  expect(await charge(checkout)).toBe(false);
  expect(checkout.current.error).toMatch(/no recibas otro pago/);
  expect(toasts).toMatchObject([
    { title: 'Mirá el saldo de la gift card: pueden faltarle $15.800', timeout: 0 },
  ]);
  expect(await charge(checkout)).toBe(true);
  // The second press ends the sale without repeating the notice.
  expect(toasts).toHaveLength(1);
});

it('what a gift card gave for an order that was cancelled goes back, and pays nothing any more', async () => {
  const toasts: AddToastOptions[] = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  await crashOver({ ...COMPLETION, lose: 'request' }, await payByGiftCard());
  const [order] = newOrders();
  if (!order) throw new Error('no order');
  order.status = 'CANCELLED';
  // Follows what the cart shows about earlier money, before and after the service is asked.
  const money = renderHook(useMoneyOnCart).result;
  expect(money.current?.isUnanswered).toBe(true);
  const sale = unansweredCharge();
  if (!sale) throw new Error('no charge');
  // Asks the service how the charge ended, without anybody pressing the button. Afterwards there
  // is no payment left to warn of.
  await act(() => noteIfPaid(sale, () => false));
  expect(toasts.at(-1)?.description).toMatch(/^La orden se anuló\. .* solo lo que falte/);
  expect(money.current).toBeNull();
});

it.each([
  ['its payment', [{ title: 'Cobrado · $15.800', description: 'Vuelto $4.200' }], 4200],
  ['a colleague’s', [], 0],
])('a sale that was paid before a restart ends with what %s came to', async (who, told, change) => {
  const notices: AddToastOptions[] = [];
  setToastAdapter({ add: (notice) => String(notices.push(notice)) });
  const before = await openCheckout('Efectivo');
  // With 20000 in cash for 15800, the change is 4200, if it was this payment that settled the
  // sale.
  act(() => before.current.setAmountReceived('20000'));
  const lose = who === 'its payment' ? 'answer' : 'request';
  const checkout = await crashOver({ ...COMPLETION, lose }, before);
  const [order] = newOrders();
  const sale = unansweredCharge();
  if (!order || !sale) throw new Error('no charge');
  // Where the completion never arrived, a colleague's debit payment settles the order. The cash
  // was not taken, so no change may be told.
  if (lose === 'request') payAsColleague(order, 'Débito', 15_800);
  await act(() => noteIfPaid(sale, () => false));
  // Asking may have told something already. What counts here is what the final press tells.
  notices.length = 0;
  expect(await charge(checkout)).toBe(true);
  expect(notices).toMatchObject(told);
  expect(notices).toHaveLength(told.length);
  // On the receipt.
  expect(changeGivenOf(order.id)).toBe(change);
});

it('its receipt names that payment, also where the network has gone since', async () => {
  const onOfflineSale = jest.fn();
  const before = await openCheckout('Efectivo');
  act(() => before.current.setAmountReceived('20000'));
  const fault = { ...COMPLETION, lose: 'answer' } as const;
  const checkout = await crashOver(fault, before, { callbacks: { onOfflineSale } });
  const sale = unansweredCharge();
  // The device learns that the payment went through while it still has network, and has to
  // remember it for the press after that.
  if (sale) await act(() => noteIfPaid(sale, () => false));
  setLine(false);
  expect(await charge(checkout)).toBe(true);
  const payments = [{ paymentMethodId: paymentMethodId('Efectivo'), amount: 15_800, tip: 0 }];
  // The receipt is made from what the device noted before the crash: the payment of 15800 and the
  // change, 20000 − 15800 = 4200.
  const receipt = expect.objectContaining({ paid: { payments, change: 4200 } });
  expect(onOfflineSale).toHaveBeenCalledWith(receipt, null);
});

it.each([
  ['by a gift card without an answer', 'Gift card', PAYMENT],
  ['by a card without an answer', 'Débito', COMPLETION],
])('a cart that is emptied after it was paid %s is not forgotten', async (_case, method, step) => {
  const handOn = jest.fn(async () => {});
  setTicketHandOn(handOn);
  const toasts: AddToastOptions[] = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  const before = await openCheckout(method);
  // The code is entered in both rows, though just one of them pays by gift card.
  act(() => before.current.setGiftCardCode(SAMPLE_CARDS.full));
  await crashOver({ ...step, lose: 'answer' }, before);
  addLine('Espresso', '1990.00');
  // Giving the cart up asks about money before it cancels anything. It finds 15800 paid, so it
  // hands the order to the kitchen and warns the cashier, instead of cancelling it.
  act(emptyCart);
  const notice = { title: expect.stringMatching(/^La orden #\d+ tiene \$15\.800 pagados$/) };
  await waitFor(() => expect(toasts).toContainEqual(expect.objectContaining(notice)));
  // The Espresso was never sent, so it leaves no order, and the paid one isn't cancelled.
  expect(sold()).toEqual(paidOnce('15800.00'));
  const [order] = newOrders();
  expect(handOn).toHaveBeenCalledWith(expect.objectContaining({ id: order?.offlineId }), order?.id);
});

it('the kitchen hears of a sale that was paid as the app died before anybody comes back to it', async () => {
  const handOn = jest.fn(async () => {});
  setTicketHandOn(handOn);
  const { checkout } = (await openCheckout()).current;
  await killOver({ ...COMPLETION, lose: 'answer' }, checkout);
  // Forgets the calls from before the app died, so that the one counted below comes from the new
  // start.
  handOn.mockClear();
  await openCheckout();
  // Nobody has pressed anything: opening the checkout is enough for the paid order to reach the
  // kitchen, once.
  await waitFor(() => expect(handOn).toHaveBeenCalledTimes(1));
  expect(handOn.mock.calls).toMatchObject([
    [{ id: newOrders()[0]?.offlineId }, newOrders()[0]?.id],
  ]);
});

it.each<[string, Fault]>([
  ['that could not be paid', { ...PAYMENT, answer: { status: 422 } }],
  [
    'that only its seller may charge',
    {
      ...PAYMENT,
      answer: { status: 409, body: { errorCode: 'CROSS_CASHIER_SETTLEMENT_DISABLED' } },
    },
  ],
  ['that nobody has heard of', UNANSWERED_ORDER],
])(
  'cancels an order %s once the outage in which its cart was emptied is over',
  async (_case, fault) => {
    const checkout = await openCheckout();
    switches().add(fault);
    await charge(checkout);
    setLine(false);
    // The order can't be cancelled now, so its sale stays among the given-up ones until there is
    // network.
    act(emptyCart);
    addLine('Espresso', '1990.00');
    expect(await charge(checkout)).toBe(true);
    // The Espresso's sale is in the queue, and the service knows just the old order.
    expect(sold()).toMatchObject([{ status: 'PENDING' }]);
    await act(async () => setLine(true));
    await sendQueued();
    // Sending the queue and cancelling the given-up order run side by side, and either may end
    // first.
    await waitFor(() =>
      expect(sold()).toMatchObject([{ status: 'CANCELLED' }, ...paidOnce('1990.00')]),
    );
  },
);

it.each([
  ['a colleague has gone on with it', /^Otra persona siguió con ella, .* va a la cocina/],
  ['it got what was added, and the kitchen has begun', /^No se pudo anular/],
])(
  'an order stays open, and not in silence, where its cart is emptied after %s',
  async (what, told) => {
    await restartCheckoutShift('caja@boldo.test');
    const notices: AddToastOptions[] = [];
    setToastAdapter({ add: (notice) => String(notices.push(notice)) });
    const cooked: unknown[] = [];
    // Leaves out papers marked as double, so that the count below tells what the kitchen is asked
    // to cook.
    setTicketHandOn(async ({ dishes, isDouble }) => !isDouble && cooked.push(...dishes.items));
    const checkout = await openCheckout();
    switches().add({ ...PAYMENT, answer: { status: 422 } });
    expect(await charge(checkout)).toBe(false);
    const [order] = newOrders();
    if (what.startsWith('a colleague')) {
      // The order now has more than the cart has sent, which is how the giving up sees that
      // somebody else has gone on with it.
      order?.items.push(...orderAt(shift.demo, null, [['Espresso', 1]]).items);
    } else {
      Object.assign(order ?? {}, { status: 'PREPARING' });
      addLine('Espresso', '1990.00');
      // The order gets the Espresso without the device hearing of it, so the extra line is the
      // cart's own and not a colleague's.
      switches().add({ path: 'pos-orders/*/modify', lose: 'answer', answer: { status: 429 } });
      expect(await charge(checkout)).toBe(false);
    }
    // Both rows reach two lines, by different hands. The order looks alike, and whose dishes they
    // are decides.
    expect(order?.items).toHaveLength(2);
    act(emptyCart);
    const title = `La orden #${order?.orderNumber} sigue abierta`;
    const notice = { title, description: expect.stringMatching(told) };
    await waitFor(() => expect(notices).toContainEqual(expect.objectContaining(notice)));
    expect(order?.status).not.toBe('CANCELLED');
    // The colleague's guests pay for the sandwiches, so that one line is handed on. In the other
    // row the kitchen has begun, and nothing is sent again.
    expect(cooked).toHaveLength(what.startsWith('a colleague') ? 1 : 0);
  },
);

it.each([
  [
    'has its order',
    '/payments',
    'request',
    [/^La orden #\d+ sigue abierta\. Descartaste su venta/],
  ],
  [
    'has its money',
    '/complete',
    'answer',
    // Nobody waits for its food.
    [/^La orden #\d+ tiene \$15\.800 pagados\. Si el cliente no se la lleva, devolvelos ahí\.$/],
  ],
  ['has none of it', 'pos-orders', 'request', []],
] as const)(
  'tells who discards a queued sale that the service %s',
  async (_case, end, lose, told) => {
    const notices: string[] = [];
    setToastAdapter({
      add: ({ title, description }) => String(notices.push(`${title}. ${description}`)),
    });
    const checkout = await openCheckout();
    // Nothing leaves the queue by itself.
    storedToken.mockReturnValue(null);
    let isCut = false;
    // From the first matching POST on, `isCut` stays true, so that the later requests are lost,
    // too, and the sale goes to the queue. The step named by the row decides how far the service
    // got: an order, a completed payment, or nothing.
    const cut = ({ method, path }: Received) => {
      isCut ||= method === 'POST' && path.endsWith(end);
      return isCut;
    };
    switches().add({ path: '**', lose, times: Number.POSITIVE_INFINITY, when: cut });
    await charge(checkout);
    switches().clear();
    const [sale] = await queued();
    if (!sale) throw new Error('It is not in the queue.');
    // Answering null takes the sale out of the queue, as discarding it does.
    await getSyncStore().change(sale.id, () => null);
    notices.length = 0;
    // Looks for what the service has of the sale. An unpaid order is left to people, a paid one
    // brings a warning about the money, and a missing one (404) is looked for later without a
    // word.
    await act(() => giveUpQueued(sale));
    expect(notices).toEqual(told.map((title) => expect.stringMatching(title)));
    storedToken.mockReturnValue('signed in');
  },
);

it('says that an order is open until somebody has cancelled it elsewhere', async () => {
  const order = await beginRound(await openCheckout());
  const notices = new Set<string>();
  // The title serves as the notice's id, so that the set holds exactly what is on screen at any
  // time.
  setToastAdapter({
    add({ title }) {
      notices.add(title);
      return title;
    },
    dismiss: (id) => notices.delete(id),
    isShown: (id) => notices.has(id),
  });
  const label = `La orden #${order.orderNumber} sigue abierta`;
  tellStillOpen(await fetchOrderById(order.id), 'Anulala en Pedidos.');
  expect([...notices]).toEqual([label]);
  // The service alone knows of the cancelling here. The notice goes once the cached order has
  // changed, too.
  order.status = 'CANCELLED';
  // As the live link tells it.
  act(() => patchOrderDetailFromList(queryClient, { id: order.id, status: 'CANCELLED' }));
  await waitFor(() => expect(notices.size).toBe(0));
});

it('cancels an order that the service has stumbled over as its cart was emptied, also without another sale', async () => {
  const checkout = await openCheckout();
  switches().add({ ...PAYMENT, answer: { status: 422 } });
  await charge(checkout);
  let stumbles = 0;
  // Counts the reads that fail. The comparison is true each time, so the fault applies to both.
  const stumble = () => ++stumbles > 0;
  const read = { method: 'GET', path: 'pos-orders/*', times: 2 };
  switches().add({ ...read, answer: { status: 500 }, when: stumble });
  act(emptyCart);
  // Cancelling is tried twice in a row, as a single failure is worth another try. After the second
  // one, the sale is put off and still pending.
  await waitFor(() => expect(stumbles).toBe(2));
  expect(sold()).toMatchObject([{ status: 'PENDING' }]);
  await waitFor(async () => {
    // Nobody waits here until its time has come.
    await finishLook('given-up carts');
    expect(sold()).toMatchObject([{ status: 'CANCELLED' }]);
  });
});

it.each([
  ['on its way', {}],
  ['lost', { lose: 'request' } as const],
])('a colleague charges the order while its payment is %s', async (_case, fault) => {
  const checkout = await openCheckout();
  // The colleague pays as our payment reaches the fault, after the device has last seen the order
  // unpaid.
  const pay = () => {
    const [order] = newOrders();
    if (order) payAsColleague(order, 'Débito', 15_800);
    return true;
  };
  switches().add({ ...PAYMENT, ...fault, when: pay });
  expect(await charge(checkout)).toBe(false);
  expect(checkout.current.error).toMatch(/ya figura pagada: no recibas otro pago/);
  // There is nothing left to enter, not even the code of a card.
  choose(checkout, 'Gift card');
  expect(await charge(checkout)).toBe(true);
  // One payment of 15800: the one on its way was not booked beside the colleague's.
  expect(sold()).toMatchObject([{ paid: '15800.00', payments: 1 }]);
});

it('a tab that turns out to be paid is a sale', async () => {
  const onSale = jest.fn();
  const onOpenTab = jest.fn();
  const checkout = await crashOver({ ...COMPLETION, lose: 'answer' }, await openCheckout(), {
    callbacks: { onSale, onOpenTab },
  });
  // The cashier asks to save the cart as a tab, but the service has its money. It ends as a sale,
  // and the caller hears `onSale`.
  expect(await act(() => checkout.current.openTab())).toBe(true);
  expect([onSale.mock.calls.length, onOpenTab.mock.calls.length]).toEqual([1, 0]);
  expect(sold()).toEqual(paidOnce('15800.00'));
});

it('a round that may have arrived is not ordered again with the dishes added since', async () => {
  let checkout = await openCheckout();
  const tab = await beginRound(checkout);
  addLine('Barros Luco', '7900.00');
  switches().add({ path: 'pos-orders/*/modify', lose: 'answer' });
  expect(await act(() => checkout.current.confirmRound())).toBe(false);
  // The first pass loses the request and the second the answer. From the device both look the
  // same, though just the second has reached the account.
  for (const lose of ['request', 'answer'] as const) {
    // The same dish each time, so that the device can't tell the rounds apart by name and has to
    // go by quantities.
    addLine('Barros Luco', '7900.00', 2);
    await killOver({ path: 'pos-orders/*/modify', lose }, checkout.current.confirmRound);
    checkout = await openCheckout();
  }
  addLine('Espresso', '1990.00');
  expect(await act(() => checkout.current.confirmRound())).toBe(true);
  // Two from the start, one whose answer was lost, two whose request was lost and which had to be
  // sent again, two whose answer was lost, and the Espresso. Nothing is missing or doubled.
  expect(tab.items.map(({ quantity }) => quantity)).toEqual([2, 1, 2, 2, 1]);
});

it('a round that grew between two tries may be on a paper as old as the first', async () => {
  const onRoundDelta = jest.fn();
  const checkout = await openCheckout('Débito', { onRoundDelta });
  const tab = await beginRound(checkout);
  const send = () => act(() => checkout.current.confirmRound());
  const sendInVain = async () => {
    addLine('Espresso', '1990.00');
    switches().add({ path: 'pos-orders/*/modify', lose: 'answer' });
    expect(await send()).toBe(false);
  };
  await sendInVain();
  // Taken right after the first try: the paper's time must not lie beyond this.
  const triedBy = Date.now();
  // The second try seems to happen three minutes later, which tells its time clearly from the
  // first.
  const clock = setClockAhead(180_000);
  await sendInVain();
  clock.mockRestore();
  expect(await send()).toBe(true);
  // The Espresso of the first try may have been cooked since then. With a later time, the kitchen
  // couldn't match the two.
  expect(Date.parse(onRoundDelta.mock.calls[0][0].createdAt)).toBeLessThanOrEqual(triedBy);

  act(() => cart().attachToOrder(tab));
  await sendInVain();
  // An earlier version of the app didn't note the time.
  useSentCarts.setState(({ rounds }) => ({
    rounds: rounds.map((round) => ({ ...round, since: undefined })),
  }));
  expect(await send()).toBe(true);
  // Without a noted time, the account's own beginning is the earliest that the round can have been
  // sent.
  expect(onRoundDelta.mock.calls[1][0].createdAt).toBe(tab.createdAt);
});

it.each([
  ['is cooked where its account has it and was paid since', 'answer', 'COMPLETED', true],
  ['is left to people where that was cancelled', 'answer', 'CANCELLED', false],
  ['is left to people where that was paid without it', 'request', 'COMPLETED', false],
] as const)('a round without an answer %s', async (_what, lose, status, isSent) => {
  const onRoundDelta = jest.fn();
  const onAccountClosed = jest.fn();
  const checkout = await openCheckout('Débito', { onRoundDelta, onAccountClosed });
  const tab = await beginRound(checkout);
  addLine('Espresso', '1990.00');
  switches().add({ path: 'pos-orders/*/modify', lose });
  expect(await act(() => checkout.current.confirmRound())).toBe(false);
  // The account closes between the two tries. Whether it has the Espresso depends on what the row
  // has lost.
  Object.assign(tab, { status });
  expect(await act(() => checkout.current.confirmRound())).toBe(isSent);
  // The kitchen's paper and the word that the account is closed exclude each other.
  expect(onRoundDelta).toHaveBeenCalledTimes(isSent ? 1 : 0);
  expect(onAccountClosed).toHaveBeenCalledTimes(isSent ? 0 : 1);
  // Dishes that the account didn't get stay in the cart, where people can decide about them.
  expect(cart().items).toHaveLength(isSent ? 0 : 1);
});

it('a dish taken out of a round that may have arrived is not passed over in silence', async () => {
  const toasts: AddToastOptions[] = [];
  const dismiss = jest.fn();
  setToastAdapter({ add: (toast) => String(toasts.push(toast)), dismiss });
  const checkout = await openCheckout();
  const tab = await beginRound(checkout);
  addLine('Barros Luco', '7900.00');
  addLine('Espresso', '1990.00');
  switches().add({ path: 'pos-orders/*/modify', lose: 'answer' });
  await act(() => checkout.current.confirmRound());
  // Takes the sandwich out after the round was sent. The account has it all the same, since just
  // the answer was lost.
  cart().updateQuantity(cart().items[0]?.localId ?? '', 0);
  toasts.length = 0;
  expect(await act(() => checkout.current.confirmRound())).toBe(true);
  const warning = { title: `Revisá la cuenta #${tab.orderNumber}` };
  // One warning and no more, as the arrays have to be of the same length.
  expect(toasts).toMatchObject([warning]);

  cart().attachToOrder(tab);
  addLine('Espresso', '1990.00');
  toasts.length = 0;
  // This round was never sent, so it can be brought back. Its notice is the first after the list
  // was emptied, which gives it the id '1' used below.
  act(() => giveUpCart(cart().detachOrder));
  const notice = {
    title: 'La ronda no se envió',
    description: `Era para la cuenta #${tab.orderNumber}.`,
  };
  expect(toasts).toMatchObject([{ ...notice, timeout: 10_000 }]);
  addLine('Espresso', '1990.00');
  expect(await act(() => checkout.current.openTab())).toBe(true);
  const other = newOrders().find(({ id }) => id !== tab.id);
  // Another account gets a round next, to show that the notice for the first one survives this.
  cart().attachToOrder(other ?? tab);
  addLine('Espresso', '1990.00');
  expect(await act(() => checkout.current.confirmRound())).toBe(true);
  // It is the way back to the dishes of the first account.
  expect(dismiss).not.toHaveBeenCalledWith('1');
  // A round for the first account is the one that ends its notice, since `endUnsentRound` compares
  // the account's id.
  cart().attachToOrder(tab);
  addLine('Espresso', '1990.00');
  expect(await act(() => checkout.current.confirmRound())).toBe(true);
  // It would seem to tell of this one.
  expect(dismiss).toHaveBeenLastCalledWith('1');

  cart().attachToOrder(tab);
  addLine('Espresso', '1990.00');
  switches().add({ path: 'pos-orders/*/modify', lose: 'answer' });
  await act(() => checkout.current.confirmRound());
  toasts.length = 0;
  act(() => giveUpCart(cart().detachOrder));
  // This round may have arrived, so the notice doesn't claim that it wasn't sent. The warning to
  // look at the account comes first.
  expect(toasts).toMatchObject([warning, { title: 'Carrito vaciado' }]);
});

describe('the line goes away after a surcharge', () => {
  it.each([
    ['Crédito', '16300.00', 0, false],
    ['Crédito', '16300.00', 700, true],
    ['Débito', '15800.00', 0, true],
  ])('and the customer pays with %s: %s, and %i as a tip', async (method, total, tip, isOther) => {
    const onOfflineSale = jest.fn();
    const first = await openCheckout('Crédito');
    const next = { method, callbacks: { onOfflineSale } };
    // The surcharged payment loses its answer, and the checkout opens again with the method of the
    // row.
    const checkout = await crashOver({ ...PAYMENT, lose: 'answer' }, first, next);
    setLine(false);
    act(() => checkout.current.setTip(tip));
    // A different method or tip makes it another payment than the one without an answer, so the
    // first press warns. The same payment can go to the queue at once.
    if (isOther) {
      expect(await charge(checkout)).toBe(false);
      expect(checkout.current.error).toMatch(/^Hubo otro cobro sin respuesta/);
    }
    expect(await charge(checkout)).toBe(true);
    expect(onOfflineSale.mock.calls).toMatchObject([[{ total }, null]]);
    await sendQueued();
    // Credit adds 500 to 15800. Paying by debit takes that off again, though the order had it when
    // the line went away.
    expect(sold()).toMatchObject([{ status: 'COMPLETED', total, paid: total }]);
    const paid = newOrders()[0]?.payments.filter(({ status }) => status === 'COMPLETED');
    // The list has a single entry, so the payment before the crash and the queued one were settled
    // as one, with the tip entered last.
    expect(paid?.map((payment) => Number(payment.tip))).toEqual([tip]);
  });

  it('before the order could be read again', async () => {
    const checkout = await openCheckout('Crédito');
    let reads = 0;
    switches().add({
      method: 'GET',
      path: 'pos-orders/*',
      times: 9,
      lose: 'request',
      // Reads are lost from the moment the order has its surcharge. `++reads` counts them on the
      // way and is greater than 0 each time.
      when: () => newOrders()[0]?.adjustments.length === 1 && ++reads > 0,
    });
    expect(await charge(checkout)).toBe(true);
    // Shows that the fault was met. Otherwise the charge could have succeeded without the case
    // arising.
    expect(reads).toBeGreaterThan(0);
    switches().clear();
    await sendQueued();
    expect(sold()).toEqual(paidOnce('16300.00'));
  });
});

it('a queued sale that a crash brought back is never paid with network, too', async () => {
  const checkout = await openCheckout();
  setLine(false);
  const before = cart().snapshotCart();
  // The id is kept because the sale clears it from the cart, and the returning cart needs the same
  // one to be recognized.
  const committedOfflineId = cart().commit();
  expect(await charge(checkout)).toBe(true);
  // Holds the sale in the queue while the network is back, the state in which it could be paid a
  // second time.
  storedToken.mockReturnValue(null);
  cart().restoreCart(before);
  useActiveOrderStore.setState({ committedOfflineId });
  setLine(true);
  choose(checkout, 'Gift card');
  // A gift card can't be taken for a sale that is queued with another tender, so the press stops.
  expect(await charge(checkout)).toBe(false);
  choose(checkout, 'Débito');
  expect(await charge(checkout)).toBe(true);
  storedToken.mockReturnValue('signed in');
  // The press with debit answered true because the sale was done already: it added nothing to the
  // queue.
  expect(await queued()).toHaveLength(1);
  await sendQueued();
  expect(sold()).toEqual(paidOnce('15800.00'));
});

it('a device without room says so before it takes money, and then sells', async () => {
  const checkout = await openCheckout();
  // Writing to the device fails until the mock is restored at the end, the second charge included.
  const write = jest.spyOn(keyValueStore, 'multiSet').mockRejectedValue(new Error('disk full'));
  // Empties the list of calls, so that the check below sees those of this charge alone.
  shift.takeCalls();
  expect(await charge(checkout)).toBe(false);
  expect(checkout.current.error).toMatch(/no tiene espacio/);
  // Nothing was written to the service: the sale stopped before it had an order or a payment that
  // the device couldn't have noted.
  expect(shift.takeCalls().filter((call) => !call.startsWith('GET'))).toEqual([]);
  // The warning is given once. The cashier's second press sells, though the device still can't
  // write.
  expect(await charge(checkout)).toBe(true);
  expect(sold()).toEqual(paidOnce('15800.00'));
  write.mockRestore();
});
