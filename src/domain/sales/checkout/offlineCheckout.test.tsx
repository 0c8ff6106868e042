/*
 * Makes sales through the checkout while the line is cut or the demo service misbehaves, then
 * sends the queue and compares the orders that the service ends up with. The cart, the queue, the
 * switches and the demo's state are shared through the helpers of the checkout shift, so the order
 * of steps matters: a fault has to be in place before the press it should strike, and lifted
 * before the queue is expected to get through. The cart begins with two dishes at 7900, which is
 * why 15800 keeps coming back.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { rulesBy } from '#demo/engine/habits';
import type { Fault, Switches } from '#demo/engine/switches';
import { BRANCHES } from '#demo/seed/businesses';
import { groupId, optionId, paymentMethodId, productId, variantId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { SAMPLE_MEMBER } from '#demo/seed/loyalty';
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
  shift,
  sold,
  startCheckoutShift,
  storedToken,
  switches,
} from '#tests/checkoutShift';
import { deviceMemory } from '#tests/device/keyValueStore';
import { payAsColleague } from '#tests/payAsColleague';
import { repeatPosts } from '#tests/repeatPosts';
import '@/core/cache/catalogCache';
import { queryClient } from '@/core/cache/queryClient';
import { availabilityKeys, branchKeys } from '@/core/cache/queryKeys';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useAvailabilityIndex } from '@/domain/catalog/availability/availabilityQueries';
import { keyValueStore } from '@/platform/keyValueStore';
import { listOfflineSales } from '../offline-queue/decisions/offlineSales';
import { changeOfflineSales, retryOfflineSales } from '../offline-queue/decisions/offlineSalesList';
import { soldAgain } from '../offline-queue/fitting/soldAgain';
import { flushOffline, isOnline } from '../offline-queue/sending/offlineQueue';
import { changeGivenOf } from '../payments/changeGiven';
import { orderOfSale } from './end/lastSale';

/**
 * A fault on this path leaves the creation of the order alone. That is how tests get an order that
 * the service has, with a payment that it lacks or never confirmed.
 */
const PAYMENT = { method: 'POST', path: 'pos-orders/*/payments' };
const COMPLETION = { method: 'POST', path: 'pos-orders/*/payments/*/complete' };

const toasts: AddToastOptions[] = [];
// Notices are collected instead of shown. The list's new length, which push returns, serves as the
// id of the toast.
setToastAdapter({ add: (toast) => String(toasts.push(toast)) });

// Both are shared by the whole module: notices left over would be counted by the next test, and
// enforced permissions would restrict tests that expect none.
afterEach(() => {
  toasts.length = 0;
  setPermissionEnforcement(false);
});

it('brings along what was typed', async () => {
  const checkout = await openCheckout('Débito');
  setLine(false);
  act(() => {
    checkout.current.setDetails({ reference: ' V-778 ' });
    checkout.current.setLoyaltyIdentifier(SAMPLE_MEMBER);
    cart().updateNotes('Alérgica al maní');
  });
  expect(await act(() => checkout.current.checkout())).toBe(true);
  // Nothing is typed for this second sale except the cash. The nulls expected below show that
  // reference, notes and member of the first customer are not handed on to the next.
  addLine('Espresso', '1990.00');
  act(() => checkout.current.selectMethod(paymentMethodId('Efectivo')));
  act(() => checkout.current.setAmountReceived('2000'));
  expect(await act(() => checkout.current.checkout())).toBe(true);
  await sendQueued();
  // The reference arrives without the spaces around it. The 2000 received for 1990 also leave the
  // change of 10 that is checked last.
  expect(newOrders().flatMap(({ payments }) => payments)).toMatchObject([
    { reference: 'V-778', amountTendered: null },
    { reference: null, amountTendered: '2000.00' },
  ]);
  expect(newOrders()).toMatchObject([
    { notes: 'Alérgica al maní', loyaltyIdentifier: SAMPLE_MEMBER },
    { notes: null, loyaltyIdentifier: null },
  ]);
  // For a receipt that is printed later.
  expect(changeGivenOf(newOrders()[1]?.id ?? '')).toBe(10);
});

it('the last sale is the one that was made last, and not an earlier customer’s', async () => {
  const checkout = await openCheckout();
  // The order is looked up anew at each call, so one and the same sale gives null while it waits
  // in the queue and an id once it has been sent.
  const lastOrderId = () => orderOfSale(checkout.current.lastSale ?? { orderId: '' });
  expect(await act(() => checkout.current.checkout())).toBe(true);
  expect(await lastOrderId()).toBe(newOrders()[0]?.id);
  setLine(false);
  addLine('Espresso', '1990.00');
  expect(await act(() => checkout.current.checkout())).toBe(true);
  expect(await lastOrderId()).toBeNull();
  await sendQueued();
  expect(await lastOrderId()).toBe(newOrders()[1]?.id);

  setLine(false);
  addLine('Espresso', '1990.00');
  expect(await act(() => checkout.current.checkout())).toBe(true);
  // Used for its side effect: when the payment of the third sale is asked for, its order is
  // cancelled first. Returning false keeps the fault itself from striking, so the request goes on
  // to an order that is no longer open.
  const when = () => {
    Object.assign(newOrders()[2] ?? {}, { status: 'CANCELLED' });
    return false;
  };
  switches().add({ ...PAYMENT, when });
  setLine(true);
  await flushOffline();
  // The cancelled order can't be paid, so the sale is made again under a new one. That makes four
  // orders, and the last sale has to point to the fourth, not to the cancelled third.
  await changeOfflineSales(listOfflineSales(await queued()), soldAgain);
  expect(newOrders()).toHaveLength(4);
  expect(await lastOrderId()).toBe(newOrders()[3]?.id);
});

it('takes what it sells off what is left, which nobody else can tell meanwhile', async () => {
  const branch = shift.demo.state.branches.get(BRANCHES.center);
  Object.assign(branch?.settings ?? {}, { inventoryBlockOnInsufficient: true });
  const { result: stock } = renderHook(useAvailabilityIndex, { wrapper: shift.wrapper });
  const left = () => stock.current.get(productId('Barros Luco'))?.remaining ?? 0;
  await waitFor(() => expect(left()).toBeGreaterThan(2));
  const before = left();
  const checkout = await openCheckout();
  setLine(false);
  expect(await act(() => checkout.current.checkout())).toBe(true);
  // The cart has two of the dish. They are taken off the count on the device as soon as the sale
  // is in the queue, without an answer from the service.
  expect(left()).toBe(before - 2);

  // The line is back, and the sale still on its way.
  switches().setOffline(false);
  // A fresh count comes from the service, which has not heard of the queued sale, so the two
  // dishes are back until it is sent.
  await act(() => queryClient.refetchQueries({ queryKey: availabilityKeys.all }));
  expect(left()).toBe(before);
  await act(sendQueued);
  await waitFor(() => expect(left()).toBe(before - 2));
});

it('a full device goes on selling at the cost of what can be read again, and then says what to do', async () => {
  const OPTIONS = 'kova:rq-options';
  await keyValueStore.setItem(OPTIONS, 'x'.repeat(50_000));
  const checkout = await openCheckout();
  setLine(false);
  // With the size set to what is in use, there is no room left. The sale fits only if the large
  // entry stored above is given up, as the next lines check.
  deviceMemory.size = deviceMemory.used();
  expect(await act(() => checkout.current.checkout())).toBe(true);
  expect(await keyValueStore.getItem(OPTIONS)).toBeNull();

  // Now there is no such entry left to give up, so the sale is refused with advice to write it
  // down. The cart is kept, and the same press succeeds once there is room.
  deviceMemory.size = deviceMemory.used();
  addLine('Barros Luco', '7900.00');
  expect(await act(() => checkout.current.checkout())).toBe(false);
  expect(checkout.current.error).toMatch(/^Este equipo no tiene espacio.*anotala en papel/);
  deviceMemory.size = Number.POSITIVE_INFINITY;
  expect(await act(() => checkout.current.checkout())).toBe(true);
  expect(await queued()).toHaveLength(2);

  // Room comes only with what is sent.
  deviceMemory.size = deviceMemory.used();
  setLine(true);
  await act(flushOffline);
  // The limit is lifted only after the flush, so sending has had to manage on a full device. Both
  // sales must have left the queue and be completed.
  deviceMemory.size = Number.POSITIVE_INFINITY;
  expect(await queued()).toEqual([]);
  expect(newOrders()).toMatchObject([{ status: 'COMPLETED' }, { status: 'COMPLETED' }]);
});

describe('while the service is down and the network up', () => {
  // Strikes every path, without end, unless the fault says otherwise: it is spread last, so its
  // own path or count replaces these.
  const silence = (fault: Partial<Parameters<Switches['add']>[0]>) =>
    switches().add({ path: '**', times: Number.POSITIVE_INFINITY, ...fault });
  const toldToService = () => switches().received.length;

  it.each<[string, Partial<Fault>]>([
    ['a gate answers', { answer: { status: 503 } }],
    ['nothing arrives', { lose: 'request' }],
    ['all arrives, and no answer comes back', { lose: 'answer' }],
  ])('sells and saves from the queue, and waits for it once: %s', async (_case, fault) => {
    const checkout = await openCheckout();
    silence(fault);
    // The queue holds still, so that only the checkout asks for anything.
    storedToken.mockReturnValue(null);
    expect(await act(() => checkout.current.checkout())).toBe(true);
    const asked = toldToService();
    addLine('Espresso', '1990.00');
    expect(await act(() => checkout.current.checkout())).toBe(true);
    addLine('Espresso', '1990.00', 2);
    expect(await act(() => checkout.current.openTab())).toBe(true);
    // The first sale has met the silence and noted it. The second sale and the account then go
    // straight to the queue, so the count of requests must not have grown by a single one.
    expect(toldToService()).toBe(asked);

    switches().clear();
    storedToken.mockReturnValue('signed in');
    await sendQueued();
    // Two espressos at 1990 come to 3980. They were saved as an account, so the order arrives
    // without a payment and stays pending.
    const saved = { status: 'PENDING', total: '3980.00', paid: '0.00', payments: 0 };
    expect(sold()).toEqual([...paidOnce('15800.00'), ...paidOnce('1990.00'), saved]);
    addLine('Espresso', '1990.00');
    expect(await act(() => checkout.current.checkout())).toBe(true);
    expect(newOrders()).toHaveLength(4);
  });

  it.each<[string, Partial<Fault>]>([
    ['nor anything after it', { path: '**', lose: 'answer' }],
    ['while the service answers all else', { ...PAYMENT, answer: { status: 504 } }],
  ])('queues a payment without an answer at the same press, %s', async (_case, fault) => {
    const onOfflineSale = jest.fn();
    const checkout = await openCheckout('Débito', { onOfflineSale });
    let isDown = false;
    silence({
      ...fault,
      // Once a payment has been asked for, the fault stays on. The order before it is still
      // answered, and in the first case everything from the payment onwards is silent; in the
      // second the path confines it to payments.
      when({ path }) {
        isDown ||= path.endsWith('/payments');
        return isDown;
      },
    });
    expect(await act(() => checkout.current.checkout())).toBe(true);
    // The kitchen needn't wait for the money of an order that the service has.
    expect(onOfflineSale.mock.calls).toMatchObject([[{ id: newOrders()[0]?.id }, null]]);
    switches().clear();
    await sendQueued();
    // In the first case the service had booked the payment and only the answer was lost. The queue
    // repeats it under the id it was sent with, so it still counts once.
    expect(sold()).toEqual(paidOnce('15800.00'));
  });

  // The coupon takes 1580 off 15800, which leaves 14220, and the credit card adds 500. The same
  // tender keeps the 14720 that was sent. Another one drops the 500, but the cashier is first
  // asked once whether the earlier charge went through.
  it.each([
    ['by the same tender, of the sum that was sent', 'Crédito', '14720.00', 0],
    ['by another one, without the surcharge of the first', 'Débito', '14220.00', 1],
  ])('goes on with a payment without an answer: %s', async (_case, method, total, questions) => {
    const first = await openCheckout('Crédito');
    act(() => first.current.setCouponCode('BOLDO10'));
    expect(await act(() => first.current.checkout())).toBe(false);
    const checkout = await crashOver({ ...PAYMENT, lose: 'request' }, first, { method });
    // The next attempt asks for the surcharge again, and never hears what the order comes to with it.
    let isDown = false;
    silence({
      lose: 'request',
      // The old value is read before the switch is thrown, so the surcharge request itself still
      // passes and only what comes after it is lost.
      when({ path }) {
        const wasDown = isDown;
        isDown ||= path.endsWith('/payment-surcharge');
        return wasDown;
      },
    });
    const shown = checkout.current.totals.shown.amount;
    expect(shown).toBe(Number(total));
    // The question is noted on the sale when it is asked, so it stops one press and no more. The
    // press after this loop counts as the cashier's answer.
    for (let question = 0; question < questions; question++) {
      expect(await act(() => checkout.current.checkout())).toBe(false);
      expect(checkout.current.error).toMatch(/^Hubo otro cobro sin respuesta/);
    }
    expect(await act(() => checkout.current.checkout())).toBe(true);
    expect(await queued()).toMatchObject([{ payments: [{ amount: shown }] }]);
    switches().clear();
    await sendQueued();
    expect(sold()).toMatchObject([{ status: 'COMPLETED', total, paid: total }]);
  });

  it('finds out without a sale that it is there again', async () => {
    const checkout = await openCheckout('Gift card');
    act(() => checkout.current.setGiftCardCode(SAMPLE_CARDS.full));
    silence({ answer: { status: 502 } });
    expect(await act(() => checkout.current.checkout())).toBe(false);
    expect(checkout.current.error).toMatch(/gift card: hay que verificar el saldo/);
    expect(isOnline()).toBe(false);
    switches().clear();
    // No sale was made, so there is nothing to send that could show the service is back. The flush
    // has to find that out by itself.
    await flushOffline();
    expect(isOnline()).toBe(true);
  });

  it('takes a coupon off at the first press once it is there again', async () => {
    const checkout = await openCheckout();
    silence({ answer: { status: 503 } });
    expect(await act(() => checkout.current.checkout())).toBe(true);
    addLine('Barros Luco', '7900.00', 2);
    act(() => checkout.current.setCouponCode('BOLDO10'));
    expect(await act(() => checkout.current.checkout())).toBe(false);
    expect(checkout.current.error).toMatch(/^Sin conexión no se pueden aplicar cupones/);
    switches().clear();
    // The queue has not noticed it yet.
    expect(isOnline()).toBe(false);
    // A coupon can't be queued, so the service is asked before the press is refused. It answers,
    // and the sale goes on with the network. What stops it now is the new total, 15800 less 10
    // percent, which the cashier has to see first.
    expect(await act(() => checkout.current.checkout())).toBe(false);
    expect(checkout.current.error).toMatch(/^El total quedó en \$14\.220/);
  });

  it('finds the payment of a gift card at the first press once it is there again, whatever is chosen by then', async () => {
    const checkout = await openCheckout('Gift card');
    act(() => checkout.current.setGiftCardCode(SAMPLE_CARDS.full));
    let isDown = false;
    silence({
      lose: 'answer',
      when({ path }) {
        isDown ||= path.endsWith('/payments');
        return isDown;
      },
    });
    expect(await act(() => checkout.current.checkout())).toBe(false);
    // With a debit card chosen, nothing in the current tender blocks the queue any more. Only the
    // unanswered gift card in the record of the cart makes the next press ask the service first,
    // which then knows that the order is paid.
    act(() => checkout.current.selectMethod(paymentMethodId('Débito')));
    switches().clear();
    expect(isOnline()).toBe(false);
    expect(await act(() => checkout.current.checkout())).toBe(false);
    expect(checkout.current.error).toMatch(/ya figura pagada: no recibas otro pago/);
  });

  it('lets a round wait for it only once, and takes it when it is there again', async () => {
    const checkout = await openCheckout();
    const tab = await beginRound(checkout);
    addLine('Espresso', '1990.00');
    silence({ answer: { status: 503 } });
    // The first press meets the silence and the other two must not wait for it again, so a single
    // request to change the account is expected below. The round stays in the cart meanwhile.
    for (const _press of [1, 2, 3]) {
      expect(await act(() => checkout.current.confirmRound())).toBe(false);
    }
    const rounds = switches().received.filter(({ path }) => path.endsWith('/modify'));
    expect(rounds).toHaveLength(1);
    expect(toasts.at(-1)?.title).toMatch(/^Sin conexión: la ronda sigue/);
    switches().clear();
    expect(await act(() => checkout.current.confirmRound())).toBe(true);
    expect(tab.items).toHaveLength(2);
  });

  it('asks for no other sum than the one in sight, which promotions had lowered', async () => {
    const checkout = await openCheckout();
    silence({ answer: { status: 503 } });
    // Half of the cart's 15800, as if a promotion had applied. The queue applies none, so it
    // refuses to take a sum that nobody has seen, and the next press charges the full amount.
    const shown = { amount: 7900, surcharge: 0, cash: 0 };
    expect(await act(() => checkout.current.charge(shown))).toBe(false);
    expect(checkout.current.error).toMatch(/no se aplican promociones\. Revisá el total/);
    expect(await act(() => checkout.current.checkout())).toBe(true);
    switches().clear();
    await sendQueued();
    expect(sold()).toEqual(paidOnce('15800.00'));
  });
});

it('arrives without its table when that was deleted while the sale waited', async () => {
  const checkout = await openCheckout('Débito');
  setLine(false);
  act(() => cart().setTable(tableId('T3'), 'T3'));
  expect(await act(() => checkout.current.checkout())).toBe(true);
  const table = shift.demo.state.tables.get(tableId('T3'));
  // Deleted after the sale was queued, so the queue still names a table that is gone. The order
  // must be booked all the same, with the table's label kept as its name.
  if (table) table.deletedAt = shift.demo.clock.iso();
  await sendQueued();
  expect(sold()).toEqual(paidOnce('15800.00'));
  expect(newOrders()).toMatchObject([{ tableId: null, orderName: 'Mesa T3' }]);
});

describe('when the prices change while a sale waits', () => {
  async function sellAndChange(price: string) {
    const checkout = await openCheckout();
    setLine(false);
    await act(() => checkout.current.checkout());
    // Drops what the sale itself may have announced, so that the tests see only the notices that
    // come from sending it.
    toasts.length = 0;
    const dish = shift.demo.state.variants.get(variantId('Barros Luco'));
    if (!dish) throw new Error('no dish');
    // Changed at the service while the sale waits. For two dishes, 9000 makes the order 18000 and
    // 7000 makes it 14000, against the 15800 that the customer has paid.
    dish.price = price;
  }

  it.each(['9000.00', '7000.00'])('to %s, it is booked as it was paid', async (price) => {
    await sellAndChange(price);
    await sendQueued();
    expect(sold()).toEqual(paidOnce('15800.00'));
    expect(newOrders()[0]?.adjustments).toMatchObject([
      { reason: expect.stringMatching(/^Cobrada sin conexión en \$15\.800/) },
    ]);
  });

  it.each(['9000.00', '7000.00'])(
    'to %s, and the correction goes out twice, it is booked as it was paid',
    async (price) => {
      // Makes the service turn down a correction that it already has. The second copy must then
      // not pass for a failure: the total stays right and nobody is told anything.
      shift.demo.settings.refusesRepeatedDiscounts = true;
      await sellAndChange(price);
      const twice = repeatPosts();
      await sendQueued();
      twice.mockRestore();
      expect(sold()).toEqual(paidOnce('15800.00'));
      expect(toasts).toEqual([]);
    },
  );

  // At 9000 the order comes to 18000, so 2200 are missing. At 7000 it comes to 14000: no more than
  // that is booked as paid, and the other 1800 are reported as too much.
  it.each([
    ['9000.00', { total: '18000.00', paid: '15800.00' }, /: faltan \$2\.200$/],
    ['7000.00', { total: '14000.00', paid: '14000.00' }, /: sobran \$1\.800$/],
  ])('to %s, and nobody may correct that, people hear of it', async (price, booked, title) => {
    await sellAndChange(price);
    switches().add({ path: 'pos-orders/*/adjustments', answer: { status: 403 } });
    await sendQueued();
    expect(sold()).toMatchObject([booked]);
    expect(toasts).toMatchObject([{ title: expect.stringMatching(title), timeout: 0 }]);
  });

  it.each([
    ['a manager', { status: 403, body: { errorCode: 'APPROVAL_REQUIRED' } }, 'discount'],
    ['a service that stumbles', { status: 500 }, undefined],
  ])('its money waits for %s, who can still correct that', async (_case, answer, obstacle) => {
    await sellAndChange('9000.00');
    switches().add({ path: 'pos-orders/*/adjustments', answer });
    setLine(true);
    await flushOffline();
    // The refusal may still be overcome, unlike the plain 403 of the test before. The order exists
    // but its payment is held back, because the total has to be corrected first, and no notice
    // goes out yet.
    expect([sold()[0]?.paid, toasts]).toEqual(['0.00', []]);
    const waiting = listOfflineSales(await queued());
    expect(waiting.map((sale) => sale.obstacle)).toEqual([obstacle]);
    await retryOfflineSales(waiting);
    expect(sold()).toEqual(paidOnce('15800.00'));
  });
});

describe('when the order has other money by the time its sale is sent', () => {
  const PAID_TWICE = expect.stringMatching(/^La orden #\d+ ya tiene otro cobro\. Revisá/);

  /** Its order is there, and its payment waits in the queue. */
  async function sellUnanswered(checkout: Awaited<ReturnType<typeof openCheckout>>) {
    // Without a token the queue sends nothing by itself. It gets one back only after the line is
    // cut, so the payment stays put until the test has changed the order and flushes.
    storedToken.mockReturnValue(null);
    switches().add({ ...PAYMENT, times: 9, lose: 'request' });
    expect(await act(() => checkout.current.checkout())).toBe(true);
    switches().clear();
    setLine(false);
    storedToken.mockReturnValue('signed in');
    const [order] = newOrders();
    if (!order) throw new Error('no order');
    return order;
  }

  // Where payments name their offline id, an equal payment under another id is surely somebody
  // else's, and the cashier has to hear of it. Where they don't, it may be the sale's own, so the
  // queue lets the sale go without a complaint.
  it.each([
    ['another tender', true, 'Efectivo', PAID_TWICE],
    ['an equal payment that is not its own', true, 'Débito', PAID_TWICE],
    ['an equal payment that may be its own', false, 'Débito', undefined],
  ])('%s', async (_case, hasNames, method, problem) => {
    shift.demo.settings.paymentsNameTheirOfflineId = hasNames;
    const checkout = await openCheckout();
    const order = await sellUnanswered(checkout);
    payAsColleague(order, method, 15_800);
    order.status = 'COMPLETED';
    setLine(true);
    await flushOffline();
    expect((await queued()).map(({ error }) => error)).toEqual(problem ? [problem] : []);
    expect(sold()).toEqual(paidOnce('15800.00'));
  });

  it('a part of it: the order gets the rest, and people hear what is too much', async () => {
    const checkout = await openCheckout('Efectivo');
    act(() => checkout.current.setAmountReceived('20000'));
    const order = await sellUnanswered(checkout);
    // The order is 15800, so after this it takes only 10800 of the sale. The other 5000 lie in the
    // drawer without an order to go to, and stay in the queue with an error until somebody deals
    // with them.
    payAsColleague(order, 'Débito', 5000);
    setLine(true);
    await flushOffline();
    expect(sold()).toMatchObject([{ status: 'COMPLETED', paid: '15800.00', payments: 2 }]);
    const excess = {
      error: `Otra persona ya cobró $5.000 de la orden #${order.orderNumber}: de lo que se cobró acá sobran $5.000.`,
      obstacle: 'paid order',
      payments: [{ amount: 5000 }],
      drawer: { cash: 5000 },
    };
    expect(await queued()).toMatchObject([excess]);
    // It is not taken for what the order may ask for later.
    order.status = 'PENDING';
    // Pending and short of a payment, the order would accept money again. The retry must still not
    // put the 5000 into it, since they are already known to be too much.
    order.payments.pop();
    await retryOfflineSales(listOfflineSales(await queued()));
    expect(await queued()).toMatchObject([excess]);
  });

  it('a part of it that the till had heard of: the rest is paid, and nothing is given away', async () => {
    const checkout = await openCheckout();
    switches().add({ ...PAYMENT, answer: { status: 422 } });
    expect(await act(() => checkout.current.checkout())).toBe(false);
    const [order] = newOrders();
    if (order) payAsColleague(order, 'Efectivo', 5000);
    expect(await act(() => checkout.current.checkout())).toBe(false);
    expect(checkout.current.error).toMatch(/10\.800/);
    // The refused press has told the till that 10800 are left, 15800 less the 5000. Without a line
    // it keeps to that sum instead of the cart's total, so the two payments add up exactly.
    setLine(false);
    expect(await act(() => checkout.current.checkout())).toBe(true);
    await sendQueued();
    expect(sold()).toMatchObject([{ total: '15800.00', paid: '15800.00', payments: 2 }]);
  });

  it('none, and a dish that a colleague has added: that is still to be paid', async () => {
    const order = await sellUnanswered(await openCheckout());
    // The copy has the same price under another id, so the total doubles to 31600. The sale pays
    // its own 15800, and the order stays open for the rest.
    order.items.push({ ...order.items[0], id: 'dessert' } as (typeof order.items)[number]);
    setLine(true);
    await flushOffline();
    expect(sold()).toMatchObject([{ status: 'PENDING', total: '31600.00', paid: '15800.00' }]);
  });

  it('the card that was thought to have failed', async () => {
    // The service completes the card payment and only the answer is lost. The order is therefore
    // paid while the till still takes it for open.
    const lost = { ...COMPLETION, lose: 'answer' } as const;
    const checkout = await crashOver(lost, await openCheckout(), { method: 'Efectivo' });
    setLine(false);
    act(() => checkout.current.setAmountReceived('15800'));
    // The first press is stopped by the question about the unanswered charge, and the second takes
    // the cash. When that is sent, the order already has the money of the card, so the whole 15800
    // is reported and not booked.
    expect(await act(() => checkout.current.checkout())).toBe(false);
    expect(await act(() => checkout.current.checkout())).toBe(true);
    setLine(true);
    await flushOffline();
    expect(await queued()).toMatchObject([{ error: PAID_TWICE, payments: [{ amount: 15_800 }] }]);
  });
});

describe('what needs an approval is refused before any money is taken:', () => {
  // Replaces the shift already begun with a cashier's. Permissions count only while they are
  // enforced, and the hook after each test lifts that again.
  beforeEach(async () => {
    await endCheckoutShift();
    await startCheckoutShift('caja@boldo.test');
    setPermissionEnforcement(true);
  });

  // The prepare functions are called inside the test, so they can use the helper that is declared
  // only at the end of this block.
  it.each([
    ['a typed price', () => addLine('Varios', '2500.00', 1, true), true, /precio ingresado a mano/],
    ['a large discount', () => discount(30), true, /descuento grande/],
    ['not a small discount', () => discount(5), true, null],
    ['any discount without known limits', () => discount(5), false, /todavía no leyó los límites/],
  ])('%s', async (_case, prepare, areSettingsKnown, problem) => {
    const fault = { path: 'branches/*/settings', times: 99, answer: { status: 503 } };
    if (!areSettingsKnown) switches().add(fault);
    act(prepare);
    const checkout = await openCheckout();
    const settings = () => queryClient.getQueryData(branchKeys.settings(BRANCHES.center));
    // The line may be cut only when this has settled: any earlier, the limits would be unknown in
    // the cases that depend on them too.
    await waitFor(() => expect(settings() !== undefined).toBe(areSettingsKnown));
    setLine(false);
    expect(await act(() => checkout.current.checkout())).toBe(problem === null);
    expect(await queued()).toHaveLength(problem === null ? 1 : 0);
    if (!problem) return;
    expect(checkout.current.error).toMatch(problem);
    // What is wrong with the order itself also keeps it from being saved as an account, while a
    // coupon would not.
    expect(await act(() => checkout.current.openTab())).toBe(false);
    if (!areSettingsKnown) return;
    // With a network, nobody looks for its fault.
    await act(async () => setLine(true));
    // The network is up and orders fail, so the sale falls back on the queue and meets the same
    // obstacle. The reason stays, but the text has to speak of the system instead of the
    // connection.
    switches().add({ path: 'pos-orders', times: 9, answer: { status: 500 } });
    await act(() => checkout.current.checkout());
    expect(checkout.current.error).toMatch(/^El sistema no responde/);
    expect(checkout.current.error).toMatch(problem);
  });

  // Dishes for $27.400, and a bottle's deposit, which no discount lowers.
  describe.each(['usual', 'other'] as const)(
    'not what a cashier may give (%s habits):',
    (habits) => {
      // Inclusive: 27400 less 2740 plus the deposit of 500 is 25160, whether the discount is a
      // percentage or a sum. Exclusive: 27400 plus 19 percent tax, 5206, less 5480 plus 500 is
      // 27626, so the discount does not lower the tax.
      it.each([
        ['PERCENT', 10, 10, 'INCLUSIVE', '25160.00'],
        ['FIXED', 2740, 10, 'INCLUSIVE', '25160.00'],
        ['PERCENT', 20, 20, 'EXCLUSIVE', '27626.00'],
      ] as const)(
        '%s %d where the limit is %d %%, tax %s',
        async (mode, value, limit, taxMode, total) => {
          Object.assign(shift.demo.settings, rulesBy(habits));
          // The limit equals the discount of each case, which shows that a discount right at the
          // limit still needs no approval.
          shift.setBranch({ taxMode, largeDiscountPercentThreshold: String(limit) });
          // The till reckons with its own copy of the tax rules, so they are set here just as at
          // the service. If the two differed, the amount paid would not match the order.
          useCurrentUserStore.setState({ taxRate: 19, taxMode, branchTaxModes: {} });
          const cheese = {
            optionId: optionId('Agregados', 'Queso'),
            groupId: groupId('Agregados'),
          };
          const options = [{ ...cheese, name: 'Queso', priceDelta: '1200.00', quantity: 1 }];
          // This line is 7900 plus 1200 of cheese, 9100. With the 15800 already in the cart and
          // the bottle's 2500 the dishes come to 27400, the deposit apart.
          addLine('Barros Luco', '7900.00', 1, false, { options });
          addLine('Bebida retornable 1,25 L', '2500.00', 1, false, { depositAmount: '500.00' });
          act(() => cart().setDiscount({ mode, value, reason: 'Atraso' }));
          const checkout = await openCheckout();
          setLine(false);
          expect(await act(() => checkout.current.checkout())).toBe(true);
          await sendQueued();
          expect(sold()).toEqual(paidOnce(total));
        },
      );
    },
  );

  it.each([
    ['a waiter’s charge where waiters take no money', 'garzon@boldo.test', /quien maneja la caja/],
    ['a cashier’s that a manager takes', 'caja@boldo.test', /^Desde \$15\.800 cobra un encargado/],
  ])('%s, though not the account', async (_case, email, problem) => {
    // The block has already begun a shift for the cashier, so it is ended before that of the
    // case's own user begins.
    await endCheckoutShift();
    await startCheckoutShift(email);
    Object.assign(shift.demo.state.branches.get(BRANCHES.center)?.settings ?? {}, {
      posCompleteApprovalThreshold: '15800',
    });
    const checkout = await openCheckout('Efectivo');
    const settings = () => queryClient.getQueryData(branchKeys.settings(BRANCHES.center));
    await waitFor(() => expect(settings()).toBeDefined());
    setLine(false);
    expect(await act(() => checkout.current.checkout())).toBe(false);
    expect(checkout.current.error).toMatch(problem);
    // Saving the account takes no money, so the rule that stopped the charge does not apply. The
    // order goes into the queue without a payment, for somebody else to charge.
    expect(await act(() => checkout.current.openTab())).toBe(true);
    expect(await queued()).toMatchObject([{ payments: [] }]);
  });

  const discount = (value: number) =>
    cart().setDiscount({ mode: 'PERCENT', value, reason: 'Atraso' });
});
