/*
 * Takes whole sales through the checkout against a demo server, where settings and switches make
 * cards, payments or cancellations fail at a chosen step. A typical test begins a payment that
 * cannot be completed, chooses another tender and charges again. It then compares the orders on
 * the server with the one that should be paid and, if the first had to give way, the cancelled one
 * before it. Settings have to be in place before the charge they are meant for, since the demo
 * server, the cart and the queue are shared through the shift.
 */
import { act } from '@testing-library/react-native';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import {
  addLine,
  cart,
  newOrders,
  type OpenCheckout,
  openCheckout,
  paidOnce,
  queued,
  sendQueued,
  setLine,
  shift,
  sold,
  switches,
} from '#tests/checkoutShift';
import { apiClient } from '@/core/api/apiClient';
import { setToastAdapter } from '@/core/notices/addToast';
import { randomId } from '@/core/offline-ids/offlineIds';
import { listOfflineSales } from '../../offline-queue/decisions/offlineSales';
import {
  changeOfflineSales,
  retryAllOfflineSales,
} from '../../offline-queue/decisions/offlineSalesList';
import { soldAgain } from '../../offline-queue/fitting/soldAgain';
import { flushOffline } from '../../offline-queue/sending/offlineQueue';
import { MAX_RETRIES } from '../../offline-queue/storage/queuedSale';
import { useOwnPayments } from '../../payments/ownPayments';

/**
 * Answers true also for a sale without network that only went into the queue, so those tests send
 * the queue before they look at the orders.
 */
const charge = (checkout: OpenCheckout) => act(() => checkout.current.checkout());
const choose = (checkout: OpenCheckout, method: string) =>
  act(() => checkout.current.selectMethod(paymentMethodId(method)));
/**
 * The second of a payment's two requests. Refusing this one alone leaves a payment that is created
 * and still pending.
 */
const COMPLETION = { method: 'POST', path: 'pos-orders/*/payments/*/complete' };
/**
 * The first order once another has replaced it: cancelled with nothing paid, though the payment
 * that was begun is still listed on it.
 */
const GIVEN_WAY = { status: 'CANCELLED', total: '15800.00', paid: '0.00', payments: 1 };

/** What the notices told, in order. */
function followToasts() {
  const titles: string[] = [];
  // push answers the new length, so each notice gets a different string back.
  setToastAdapter({ add: ({ title }) => String(titles.push(title)) });
  return titles;
}

const balances = () => [...shift.demo.state.giftCards.values()].map(({ balance }) => balance);

// The last column is begunPaymentsCount. With false, the pending card payment takes up no room;
// with true, it counts as the whole 15800 and cash is refused as too much at first.
it.each([
  ['has expired', SAMPLE_CARDS.expired, /Gift card vencida/, false],
  ['has too little', SAMPLE_CARDS.small, /Le quedan \$2\.300/, false],
  ['has too little, and is still in the way', SAMPLE_CARDS.small, /Le quedan \$2\.300/, true],
])(
  'a gift card whose payment is refused at the end, because it %s, gives way to cash',
  async (_why, code, refusal, begunPaymentsCount) => {
    Object.assign(shift.demo.settings, { giftCardsPayAtOnce: false, begunPaymentsCount });
    const before = balances();
    // Otherwise nothing is begun with such a card.
    switches().add({ path: 'gift-cards/*', answer: { status: 403 } });
    const checkout = await openCheckout('Gift card');
    act(() => checkout.current.setGiftCardCode(code));
    expect(await charge(checkout)).toBe(false);
    expect(checkout.current.error).toMatch(refusal);
    // Followed only from here on, so that the card's refusal is not among the titles.
    const titles = followToasts();
    choose(checkout, 'Efectivo');
    expect([await charge(checkout), checkout.current.error]).toEqual([true, null]);
    expect(sold().at(-1)).toMatchObject({ status: 'COMPLETED', paid: '15800.00' });
    expect(balances()).toEqual(before);
    // Nobody is sent to give money back.
    expect(titles).toEqual(['Cobrado · $15.800']);
  },
);

it('whoever pays with a gift card does not wait for its balance, too', async () => {
  const checkout = await openCheckout('Gift card');
  act(() => checkout.current.setGiftCardCode(SAMPLE_CARDS.full));
  let isOrderMade: boolean | undefined;
  // Answers false so that the switch never changes the reading; it only notes whether an order
  // existed by then. A later reading would overwrite the note with true.
  const when = () => {
    isOrderMade = newOrders().length > 0;
    return false;
  };
  // Holds the order back long enough for a reading that starts at once to come first.
  switches().add({ method: 'POST', path: 'pos-orders', delayMs: 300 });
  switches().add({ method: 'GET', path: 'gift-cards/*', when });
  expect(await charge(checkout)).toBe(true);
  // Undefined would mean that the card was never read.
  expect(isOrderMade).toBe(false);
});

it('a gift card that was reloaded since pays at the next press', async () => {
  shift.demo.settings.giftCardsPayAtOnce = false;
  switches().add({ path: 'gift-cards/*', answer: { status: 403 } });
  const checkout = await openCheckout('Gift card');
  act(() => checkout.current.setGiftCardCode(SAMPLE_CARDS.small));
  expect(await charge(checkout)).toBe(false);
  const card = [...shift.demo.state.giftCards.values()].find(
    ({ code }) => code === SAMPLE_CARDS.small,
  );
  // Changes the server's own record in place, so the second press completes the pending payment:
  // 20000 - 15800 leaves 4200.
  Object.assign(card ?? {}, { balance: '20000.00' });
  expect(await charge(checkout)).toBe(true);
  expect(sold()).toEqual(paidOnce('15800.00'));
  expect(card?.balance).toBe('4200.00');
});

describe('where a payment that was begun leaves no room for another', () => {
  beforeEach(() => {
    shift.demo.settings.begunPaymentsCount = true;
  });

  /** The terminal has declined the card, or so. */
  async function beginInVain() {
    const checkout = await openCheckout('Débito');
    switches().add({ ...COMPLETION, answer: { status: 422 } });
    expect(await charge(checkout)).toBe(false);
    choose(checkout, 'Efectivo');
    return checkout;
  }

  it('the cart gets another order for the cash', async () => {
    const checkout = await beginInVain();
    expect([await charge(checkout), checkout.current.error]).toEqual([true, null]);
    expect(sold()).toEqual([GIVEN_WAY, ...paidOnce('15800.00')]);
  });

  it('that is so where the answer was lost, and the list does not say whose payment it is', async () => {
    const checkout = await beginInVain();
    // With the ids gone from the list and from the device, the payment can only be recognised by
    // comparing it with what the sale had sent. Otherwise it would pass for a colleague's and stop
    // the cash.
    shift.demo.settings.paymentsNameTheirOfflineId = false;
    useOwnPayments.setState({ offlineIds: {} });
    expect([await charge(checkout), checkout.current.error]).toEqual([true, null]);
    expect(sold()).toEqual([GIVEN_WAY, ...paidOnce('15800.00')]);
  });

  it('that is so without network, too, with what was taken off the first', async () => {
    cart().setDiscount({ mode: 'PERCENT', value: 10, reason: 'Vecina' });
    const checkout = await beginInVain();
    setLine(false);
    expect(await charge(checkout)).toBe(true);
    await sendQueued();
    // 10 % off 15800 leaves 14220, and the second order has to carry the same discount.
    expect(sold()).toEqual([{ ...GIVEN_WAY, total: '14220.00' }, ...paidOnce('14220.00')]);
  });

  it('an order that a colleague has added to stays, with all its dishes, and people decide', async () => {
    const checkout = await beginInVain();
    const [order] = newOrders();
    const offlineId = randomId();
    const items = [
      { productId: productId('Espresso'), quantity: 1, unitPrice: '1990.00', offlineId },
    ];
    // Posted past the cart, as from another device: 15800 + 1990 makes 17790.
    await apiClient.post(`pos-orders/${order?.id}/modify`, { json: { addItems: items } });
    setLine(false);
    expect(await charge(checkout)).toBe(true);
    setLine(true);
    await flushOffline();
    // Counts from 1 because the flush above was the first try.
    for (let tries = 1; tries < MAX_RETRIES; tries++) await retryAllOfflineSales();
    expect(listOfflineSales(await queued())).toMatchObject([{ obstacle: 'closed order' }]);
    const shared = { status: 'PENDING', total: '17790.00', paid: '0.00', payments: 1 };
    expect(sold()).toEqual([shared]);

    await changeOfflineSales(listOfflineSales(await queued()), soldAgain);
    // Only the cart's own dishes are sold again; the espresso stays on the shared order.
    expect(sold()).toEqual([shared, ...paidOnce('15800.00')]);
  });

  it('an order that nobody here may cancel is paid as it was begun, and people read how', async () => {
    const checkout = await beginInVain();
    // Without the right to cancel, the first order cannot give way.
    switches().add({ method: 'POST', path: 'pos-orders/*/cancel', answer: { status: 403 } });
    expect(await charge(checkout)).toBe(false);
    expect(checkout.current.error).toMatch(
      /^Hay un cobro de \$15\.800 en Débito que quedó a medias\. .* anotá ese efectivo como "Ingreso"/,
    );
    // Back to the tender that was begun, so its pending payment is completed and no second order
    // appears.
    choose(checkout, 'Débito');
    expect(await charge(checkout)).toBe(true);
    expect(sold()).toEqual(paidOnce('15800.00'));
  });
});

describe('where an order is paid to the last centavo', () => {
  beforeEach(() => {
    shift.demo.settings.ordersHaveCentavos = true;
    act(() => cart().clearOrder());
    addLine('Mote con huesillos', '3500.00');
    // 15.01 % of 3500 is 525.35, which leaves 2974.65. A payment rounded to 2975 would be 0.35 too
    // much, one of 2974 would leave 0.65 open.
    cart().setDiscount({ mode: 'PERCENT', value: 15.01, reason: 'Vecina' });
  });

  it.each(['Efectivo', 'Débito'])('a sale without network is closed by %s', async (method) => {
    const checkout = await openCheckout(method);
    setLine(false);
    expect(await charge(checkout)).toBe(true);
    await sendQueued();
    expect(sold()).toEqual(paidOnce('2974.65'));
  });

  it('and so is one with network', async () => {
    const checkout = await openCheckout('Efectivo');
    expect([await charge(checkout), checkout.current.error]).toEqual([true, null]);
    expect(sold()).toEqual(paidOnce('2974.65'));
  });
});
