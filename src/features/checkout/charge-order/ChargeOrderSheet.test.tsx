/*
 * Presses through the sheet that charges an open account, against a demo service held in memory,
 * and checks above all that money is taken once. A hook starts a shift and picks an open order;
 * openSheet and charge then act as the cashier, and received reads what the service has booked.
 * That order is the service's own object, so tests change it directly to play a colleague, while
 * the sheet gets a copy. Switches lose, delay or refuse chosen requests and have to be added
 * before the press they are meant for.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Dimensions } from 'react-native';
import { found } from '#demo/engine/refusal';
import { branchMethodOf } from '#demo/flows/paymentMethods';
import { amountPaid, totalsOf } from '#demo/flows/pricing';
import type { Order } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { PhoneFrame } from '#tests/PhoneFrame';
import { payAsColleague } from '#tests/payAsColleague';
import { startTestShift } from '#tests/startTestShift';
import { takeOnePayment } from '#tests/takeOnePayment';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { formatCLP } from '@/core/money/money';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { patchOrderDetailFromList } from '@/domain/orders/orderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { tellCharged } from '@/domain/sales/checkout/end/tellCharged';
import { fetchOrderSplits } from '@/domain/sales/order-splits/fetchOrderSplits';
import { orderSplitKeys } from '@/domain/sales/order-splits/splitQueries';
import { noteAgreedTip } from '@/domain/sales/payments/agreedTips';
import { notePrintedBill } from '@/domain/sales/payments/printedBills';
import { keyValueStore } from '@/platform/keyValueStore';
import { ChargeOrderSheet } from './ChargeOrderSheet';
// Waits for nothing when the sheet opens.
import './ChargeOrderSteps';

// The mock hands out null in place of a player, so no sound is loaded or played here.
jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));
// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

/**
 * Set anew before each test. The waiter's test replaces it halfway, and the hook after a test ends
 * whichever shift it holds by then.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
/** An open account, and what it comes to before anybody charges it. */
let order: Order;
let due: number;
const onDone = jest.fn();
const onClose = jest.fn();
const onDivided = jest.fn();

/**
 * Anchored at the first words, because these tell a whole account from a part of one: the text for
 * a part goes on in the same way but begins with "Esta parte".
 */
const ALREADY_PAID =
  /^Esta cuenta ya figura pagada: no recibas otro pago.*devolvé el que recibiste/;

const PART_PAID = /^Esta parte ya figura pagada: no recibas otro pago.*devolvé el que recibiste/;

const UNDER_WAY = /^Otra persona está cobrando esta cuenta ahora.*volvé a cobrar en 20 segundos/;

// Runs before the hooks of the nested blocks, which build on it: the receipts block, for one,
// turns printing on again after it was turned off here.
beforeEach(async () => {
  // Forgets the calls that were counted but keeps the implementations, so console.error stays
  // silent while onDone, onClose and onDivided start from zero.
  jest.clearAllMocks();
  shift = await startTestShift();
  const open = [...shift.demo.state.orders.values()].find(({ status }) => status === 'PREPARING');
  if (!open) throw new Error('Nobody has an open account.');
  // Not a copy: it is the object in the demo's state. What the service books appears in
  // order.payments at once, and a test that changes order.status changes it for the service, too.
  order = open;
  due = Number(totalsOf(order).total);
  // They come out by themselves, also after the test has ended.
  printReceipts(false);
});
afterEach(() => shift.end());

function printReceipts(autoprintReceiptOnPayment: boolean) {
  shift.setBranch({ autoprintReceiptOnPayment });
}

/**
 * Opens the sheet on a copy of the order whose total is the sum that was on the screen before.
 * Tests pass another total where part of the account is paid already: with 5000 paid, that is due
 * - 5000. Without a method, nothing is chosen by the test, so it can see what the sheet proposes
 * by itself.
 */
async function openSheet(method?: string, splitId?: string, total = due) {
  render(
    <PhoneFrame>
      <ChargeOrderSheet
        order={{ ...order, total }}
        splitId={splitId}
        onDivided={onDivided}
        onClose={onClose}
        onDone={onDone}
      />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  // Choosing waits for the radio by itself. Without a method, the sheet counts as ready once at
  // least one of the usual tenders is listed.
  if (method) await choose(method);
  else await screen.findAllByRole('radio', { name: /^(Efectivo|Débito|Crédito)/ });
  // Promotions and earlier payments are looked up after the tenders have appeared. Sums that are
  // read before that may still change, so tests that want this moment don't await openSheet.
  await waitFor(() => expect(isPricing()).toBe(false));
}

/** Compares no element: what is printed of one at each look takes longer than the promotions. */
const isPricing = () => screen.queryByText(/^Buscando (promociones|pagos)…/) !== null;

/**
 * Matches the beginning of the name, since a radio may say more than the method, such as its
 * surcharge.
 */
const choose = async (method: string) =>
  fireEvent.press(await screen.findByRole('radio', { name: new RegExp(`^${method}`) }));
/**
 * Throws when no button or more than one fits, so a press is also a check that the button is
 * there. A string has to match the whole name, a pattern a part of it.
 */
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

/**
 * Also false when there is no such button any more, which is how a charge that has closed its form
 * counts as ended.
 */
const isBusy = () => screen.queryByRole('button', { name: /^Cobrar · /, busy: true }) !== null;

/** Reads a sum that has just changed, presses, and waits for what comes of it. */
async function charge() {
  // The press has to wait for the sheet to settle, since one that comes while it is busy counts
  // for nothing.
  await waitFor(() => expect(isBusy()).toBe(false));
  press(/^Cobrar · /);
  // Returns after success, refusal and lost requests alike. Whether anything was paid is for the
  // caller to check, and several tests call this twice because the first press merely tells
  // something.
  await waitFor(() => expect(isBusy()).toBe(false));
}

const RECEIVED = 'Monto recibido en efectivo';
/**
 * Climbs from the label to the box that also holds the amount, so its text reads like
 * "Vuelto$3.000". It depends on the label sitting three levels below that box.
 */
const changeTold = () => screen.getByText('Vuelto').parent?.parent?.parent;

/** What was pressed for the sum of a moment ago counts for nothing. */
const isHeldBack = () =>
  screen.queryByRole('button', { name: /^Cobrar · /, disabled: true }) !== null;

/** What reached the till. */
const received = () => ({
  total: Number(totalsOf(order).total),
  paid: amountPaid(order).toNumber(),
  payments: order.payments.map(({ tip, status }) => `${tip} ${status}`),
});
/**
 * What received has to equal after one clean charge. The tip stands beside the payment and not in
 * paid: paidOnce(9000, 900) expects a total and a paid sum of 9000 and the payments ["900.00
 * COMPLETED"]. A second payment fails the comparison even if it is still pending.
 */
const paidOnce = (total: number, tip = 0) => ({
  total,
  paid: total,
  payments: [`${tip.toFixed(2)} COMPLETED`],
});

/**
 * Asks the service for a method's surcharge without the sheet, as another device would. The
 * order's total grows by it before anybody has paid: by 500 for "Crédito".
 */
const addSurcharge = (name: string) => {
  const json = { paymentMethodId: paymentMethodId(name) };
  return apiClient.post(`pos-orders/${order.id}/payment-surcharge`, { json });
};

// The three delays put the later presses at different points of the first charge: at 0 ms it may
// have ended between two rounds, while at 500 ms all five rounds fall within its first request.
it.each([0, 100, 500])('impatient presses pay once, %i ms from the server', async (delayMs) => {
  await openSheet('Débito');
  // Added after the sheet has opened, so that opening isn't slowed down, and for 99 requests, so
  // that it lasts through the whole charge.
  shift.demo.switches.add({ path: 'pos-orders/**', times: 99, delayMs });
  // Five rounds, 50 ms apart, with two presses in a row on every charging button that is found.
  // The query for all of them gives an empty list once the button is gone, where a query for one
  // would throw.
  for (let time = 0; time < 5; time++) {
    for (const button of screen.queryAllByRole('button', { name: /^Cobrar · / })) {
      fireEvent.press(button);
      fireEvent.press(button);
    }
    await act(() => new Promise((later) => setTimeout(later, 50)));
  }
  await screen.findByText(`Orden cobrada por ${formatCLP(due)}.`);
  expect(received()).toEqual(paidOnce(due));
});

// Both discounts are meant to leave a total with a fraction of a peso, one below a half and one
// above it, so that rounding in either direction would show.
it.each([
  ['less than half a peso', 7.3],
  ['more than that', 7.2],
])('an order that is open for %s is paid to its last centavo', async (_case, value) => {
  order.hasCentavos = true;
  const json = { type: 'DISCOUNT', mode: 'PERCENT', value, reason: 'Vecina' };
  await apiClient.post(`pos-orders/${order.id}/adjustments`, { json });
  due = Number(totalsOf(order).total);
  // The colleague pays the whole pesos and leaves the fraction alone: of 8250.30, the sheet is
  // opened for 0.30. Rounded to whole pesos, that would be nothing to charge.
  payAsColleague(order, 'Efectivo', Math.floor(due));
  await openSheet('Débito', undefined, due - Math.floor(due));
  await charge();
  await screen.findByText(/^Orden cobrada por/);
  // Compares the sum and not the list of payments, because the colleague's is in it as well. The
  // two have to add up to the total exactly, fraction included.
  expect(amountPaid(order).toNumber()).toBe(due);
});

it('Enter behind the cash received charges once, and not behind a code that was scanned there', async () => {
  await openSheet('Efectivo');
  const field = screen.getByLabelText('Monto recibido en efectivo');
  // Sends the submit event twice with different time stamps, like an Enter key that was hit twice.
  // The second one must not start another payment.
  const enter = (text: string) => {
    fireEvent.changeText(field, text);
    fireEvent(field, 'submitEditing', { nativeEvent: { text }, timeStamp: 0 });
    fireEvent(field, 'submitEditing', { nativeEvent: { text }, timeStamp: 1 });
  };
  // Neither entry may charge: 1 doesn't cover the sum, and the thirteen digits are more than
  // enough but look like a scanned code, not like cash.
  enter('1');
  enter('7801234567890');
  expect(screen.queryByRole('button', { name: /^Cobrar · /, busy: true })).toBeNull();
  // An amount that covers the account by 1000 is accepted. What gets booked is still the sum due,
  // not the cash that was handed over.
  enter(String(due + 1000));
  await screen.findByText(`Orden cobrada por ${formatCLP(due)}.`);
  expect(received()).toEqual(paidOnce(due));
});

// Each row names a request whose answer gets lost. The optional number says how many matching
// requests are answered first, which is how the row for the total after the surcharge reaches a
// later read of the same path.
it.each([
  ['order', 'GET', 'pos-orders/*'],
  ['surcharge', 'POST', 'pos-orders/*/payment-surcharge'],
  ['total after it', 'GET', 'pos-orders/*', 2],
  ['payment', 'POST', 'pos-orders/*/payments'],
  ['completion', 'POST', 'pos-orders/*/payments/*/complete'],
] as [string, string, string, number?][])(
  'with surcharge and tip, it is paid once when the answer to the %s is lost',
  async (_step, method, path, answered = 0) => {
    let calls = 0;
    // Counts the matching requests as they come. With answered = 2, the first two give false and
    // pass, and the third gives true and loses its answer; with 0, it is the first.
    const when = () => ++calls > answered;
    shift.demo.switches.add({ method, path, lose: 'answer', when });
    await openSheet('Crédito');
    press('10%');
    // The tip is a tenth of the account without the surcharge. For 9000 that is 900, and the
    // button has to name 9000 + 500 + 900 = 10400.
    const tip = Math.round(due / 10);
    const total = formatCLP(due + 500 + tip);
    // At most three presses, and none after success. A cashier who gets no answer presses again,
    // and that must lead to the end of the same payment.
    for (let time = 0; time < 3 && !screen.queryByText(/^Orden cobrada/); time++) {
      // The sum has to stay the same before every press. The surcharge that the service has booked
      // by then is the sheet's own, so it must neither be added twice nor be reported as a change
      // of the account.
      expect(screen.getByRole('button', { name: `Cobrar · ${total}` })).toBeEnabled();
      await charge();
      expect(screen.queryByText(/La cuenta cambió/)).toBeNull();
    }
    expect(screen.getByText(`Orden cobrada por ${total}.`)).toBeVisible();
    expect(received()).toEqual(paidOnce(due + 500, tip));
  },
);

// The part comes to the whole account here, so both cases can expect the same sums.
it.each([
  ['an account', undefined],
  ['their part of it', 'a'],
])('guests pay %s with their gift card, which is charged once', async (_what, splitId) => {
  const part = { id: 'a', posOrderId: order.id, label: 'Ana', itemIds: [], total: due.toFixed(2) };
  if (splitId) shift.demo.state.orderSplits.set(splitId, { ...part, status: 'PENDING' });
  await openSheet('Gift card', splitId);
  const cards = [...shift.demo.state.giftCards.values()];
  const card = found(
    cards.find(({ code }) => code === SAMPLE_CARDS.full),
    'the card',
  );
  // Number makes a copy of the balance. The card itself is the service's object and changes as it
  // is charged.
  const before = Number(card.balance);
  const type = (code: string) =>
    fireEvent.changeText(screen.getByLabelText('Código de la gift card'), code);
  // Three codes in a row: one that is refused, one with too little on it, where the guest reads
  // that 2300 are left, and one that covers the account. After the first two, the form has to
  // remain usable.
  type('KOVA-0000-0000-0000');
  await charge();
  expect(screen.getByRole('alert')).toHaveTextContent(/gift card/i);
  type(SAMPLE_CARDS.small);
  await charge();
  expect(screen.getByRole('alert')).toHaveTextContent(/Le quedan \$2\.300: usalos/);
  // Lower case and blanks instead of hyphens still have to find the card, as somebody might type
  // it.
  type(SAMPLE_CARDS.full.toLowerCase().replaceAll('-', ' '));
  shift.demo.switches.add({ method: 'POST', path: 'pos-orders/*/payments', lose: 'answer' });
  await charge();
  // The lost answer may or may not be made up for within the first press, so another one follows
  // just where nothing is booked yet.
  if (amountPaid(order).isZero()) await charge();
  expect(received()).toEqual(paidOnce(due));
  // The balance is checked as well as the payments: a card that was charged twice would show here,
  // even if the account listed one payment.
  expect(Number(card.balance)).toBe(before - due);
});

it('what a gift card gave for an account before the app was closed counts at the next charge', async () => {
  // Creates the payment through the service and sends no completion, as if the app had closed
  // right after it. The sheet has to count it all the same: the button stays disabled at $0, and
  // no other payment joins it.
  const json = {
    paymentMethodId: paymentMethodId('Gift card'),
    amount: due,
    offlineId: 'by card',
    giftCardCode: SAMPLE_CARDS.full,
  };
  await apiClient.post(`pos-orders/${order.id}/payments`, { json });
  await openSheet();
  await choose('Débito');
  expect(screen.getByText(ALREADY_PAID)).toBeVisible();
  expect(screen.getByRole('button', { name: 'Cobrar · $0' })).toBeDisabled();
  expect(received()).toEqual(paidOnce(due));
});

it.each([
  ['Efectivo', 0],
  ['Débito', 0],
  ['Crédito', 500],
])(
  'a payment by %s that was under way when the app closed is told of, and finished',
  async (method, surcharge) => {
    // Leaves behind what an app that closed halfway leaves: the surcharge is on the order, and the
    // payment is created with its tip but not completed. The reference is given for cards alone.
    const path = `pos-orders/${order.id}`;
    const json = { paymentMethodId: paymentMethodId(method) };
    await apiClient.post(`${path}/payment-surcharge`, { json });
    const reference = method === 'Efectivo' ? undefined : 'A-17';
    const sums = { amount: due + surcharge, tip: 1000, offlineId: 'before' };
    await apiClient.post(`${path}/payments`, { json: { ...json, ...sums, reference } });
    await openSheet(undefined, undefined, due + surcharge);
    // What is told includes all that the guest pays. For an account of 9000 by credit card, that
    // is 9000 + 500 + 1000 = 10500.
    const total = formatCLP(due + surcharge + 1000);
    expect(
      screen.getByText(`Hay un cobro de ${total} en ${method} que quedó a medias`),
    ).toBeVisible();
    // The sheet was opened with the surcharge in its total, so the sum is no news to the guest.
    // Comparing with null first keeps a failure from printing a whole element.
    expect(screen.queryByText(/avisale al cliente/) === null).toBe(true);
    // The test has chosen no method. The press has to take up the interrupted payment, and one
    // payment with its old tip is expected at the end.
    await charge();
    expect(screen.getByText(`Orden cobrada por ${total}.`)).toBeVisible();
    expect(received()).toEqual(paidOnce(due + surcharge, 1000));
  },
);

it('what somebody was paying with is told of before another tender takes the money, also when nobody could look as the sheet was opened', async () => {
  const path = `pos-orders/${order.id}/payments`;
  const json = { paymentMethodId: paymentMethodId('Efectivo'), amount: due, offlineId: 'before' };
  await apiClient.post(path, { json });
  // The list of payments can't be read while the sheet opens, so it can't know of the cash. The
  // switch is cleared before the press, which makes that press the first to find out.
  shift.demo.switches.add({ method: 'GET', path, times: 99, answer: { status: 500 } });
  await openSheet('Débito');
  shift.demo.switches.clear();
  // This press only informs: it was meant for a debit card, and the interrupted cash has to be
  // read about first. The next one finishes the cash and adds nothing to it.
  await charge();
  const told = `Hay un cobro de ${formatCLP(due)} en Efectivo que quedó a medias`;
  expect(screen.getByText(told)).toBeVisible();
  await charge();
  expect(received()).toEqual(paidOnce(due));
});

it('whoever opens an account next hears of a payment that never arrived, and takes it once', async () => {
  await openSheet('Débito');
  // The request itself is lost, for up to three tries, so the service knows nothing of the
  // payment. To the device this looks the same as a lost answer, which is why the text says that
  // nobody knows.
  shift.demo.switches.add({
    method: 'POST',
    path: 'pos-orders/*/payments',
    lose: 'request',
    times: 3,
  });
  await charge();
  expect(screen.getByRole('alert')).toHaveTextContent(/^No se sabe si el cobro entró/);
  expect(received()).toMatchObject({ paid: 0, payments: [] });
  // Once the service is back, it wants to be left alone, which says nothing of that.
  const busy = { path: 'pos-orders/*/payments', times: 9, answer: { status: 429 } };
  // A refusal for being too busy concerns the new attempt and says nothing about the earlier one,
  // so the doubt has to remain on the screen.
  shift.demo.switches.clear();
  shift.demo.switches.add({ ...busy, method: 'POST' });
  await charge();
  expect(screen.getByRole('alert')).toHaveTextContent(/^No se sabe si el cobro entró/);
  screen.unmount();
  shift.demo.switches.clear();
  const told = `Hay un cobro de ${formatCLP(due)} en Débito que quedó a medias`;
  // At the same till.
  await shift.handOver('caja@boldo.test');
  await openSheet();
  expect(screen.getByText(told)).toBeVisible();
  expect(screen.getByText(/^Si el cliente ya pagó, no le pidas otro pago/)).toBeVisible();
  screen.unmount();
  // Gives the next person a till of their own, copied from the sample one. The interrupted payment
  // was begun at another till, so the text also has to say whose it was and where the money goes
  // now.
  const { tills } = shift.demo.state;
  const userId = memberId('encargada@boldo.test');
  tills.set('own', { ...found(tills.get(SAMPLE_TILL), 'the till'), id: 'own', userId });
  await shift.handOver('encargada@boldo.test');
  await openSheet();
  expect(screen.getByText(told)).toBeVisible();
  expect(screen.getByText(/^Lo cobró Camila Rojas: .*va a la tuya\.$/)).toBeVisible();
  await charge();
  expect(received()).toEqual(paidOnce(due));
  screen.unmount();
  await openSheet();
  // Once the payment is finished, what the device remembered of it has to be gone, or the next
  // person would be told of it again.
  expect(screen.queryByText(told) === null).toBe(true);
});

it.each(['Débito', 'Gift card'])(
  'nobody takes the money again while the service is away that has left a payment by %s unanswered',
  async (tender) => {
    await openSheet(tender);
    if (tender === 'Gift card') {
      fireEvent.changeText(screen.getByLabelText('Código de la gift card'), SAMPLE_CARDS.full);
    }
    // The switch covers all paths but stays off until the first POST. From then on it loses the
    // answers to reads as well, so the device can't find out what has arrived, though the service
    // did get the requests.
    let isSent = false;
    /** What the device would still have after a crash. */
    let kept: Promise<string | null> | undefined;
    function when({ method }: { method: string }) {
      // Reads the device's storage at the moment the first POST goes out, and just once because of
      // ??=. That shows the note was written before the request: written afterwards, it would be
      // missing if the app crashed in between.
      if (method === 'POST') kept ??= keyValueStore.getItem('kova-unheard-payments');
      isSent ||= method === 'POST';
      return isSent;
    }
    shift.demo.switches.add({ path: '**', times: 999, lose: 'answer', when });
    await charge();
    expect(await kept).toContain(order.id);
    // The note has to identify the order but must not contain the gift card's code, which is worth
    // money to whoever reads it.
    expect(await kept).not.toContain(SAMPLE_CARDS.full);
    // Neither a second press nor a newly opened sheet may treat the account as unpaid while the
    // doubt lasts. Both have to show the same warning.
    await charge();
    expect(screen.getByRole('alert')).toHaveTextContent(/^No se sabe si el cobro entró/);
    screen.unmount();
    await openSheet();
    expect(screen.getByRole('alert')).toHaveTextContent(/^No se sabe si el cobro entró/);
    shift.demo.switches.clear();
    // Even with another tender chosen, the one payment that had arrived has to settle the account.
    // A second entry in the list would mean that the guest paid twice.
    await choose('Débito');
    await charge();
    expect(received()).toEqual(paidOnce(due));
  },
);

it('a payment that was begun twice for one part is not taken for that of the guests who are left', async () => {
  const part = { id: 'a', posOrderId: order.id, label: 'Ana', itemIds: [], total: '1500.00' };
  // Part a is paid, and a completed payment of 1500 accounts for it. The pending one of the same
  // sum is therefore read as its duplicate and not offered to those who owe the rest.
  shift.demo.state.orderSplits.set('a', { ...part, status: 'PAID' });
  const json = { paymentMethodId: paymentMethodId('Débito'), amount: 1500, offlineId: 'too late' };
  await apiClient.post(`pos-orders/${order.id}/payments`, { json });
  payAsColleague(order, 'Débito', 1500);
  await openSheet(undefined, undefined, due - 1500);
  expect(screen.queryByText(/que quedó a medias$/)).toBeNull();
  screen.unmount();

  // One of the others has begun, too.
  const other = { ...json, amount: 2000, offlineId: 'theirs' };
  // This pending sum of 2000 matches no part that is paid, so it may belong to the guests who are
  // left, and the sheet has to mention it.
  await apiClient.post(`pos-orders/${order.id}/payments`, { json: other });
  await openSheet(undefined, undefined, due - 1500);
  expect(screen.getByText('Hay un cobro de $2.000 en Débito que quedó a medias')).toBeVisible();
  expect(screen.getByText(/^Preguntale al cliente si ya lo pagó/)).toBeVisible();
});

it('tells a waiter before anybody pays that only the cashier charges', async () => {
  // The hook has started a shift for the usual user already. It has to end before the waiter's
  // begins, and the new one is stored so that it is ended in its turn.
  await shift.end();
  shift = await startTestShift('garzon@boldo.test');
  await openSheet();
  expect(await screen.findByText(/cobra quien maneja la caja/)).toBeVisible();
});

it('an account whose payment waits on another device says so to whoever would take the money again', async () => {
  await addSurcharge('Crédito');
  // With the codes gone, a promotion would come off this order on opening, as the block on
  // promotions relies on. The total checked at the end shows that none did.
  shift.demo.state.promotionCodes.clear();
  // The mark is carried in the order's name, and the sheet has to read it from there: the service
  // lists no payment yet.
  order.orderName = 'Ya pagó $8.900 · Ana';
  await openSheet();
  expect(screen.getByText('Ya pagó $8.900: falta subir ese cobro')).toBeVisible();
  // They have paid by that sum, whatever promotions say now.
  expect(Number(totalsOf(order).total)).toBe(due + 500);
});

it('still tells the change while it is being counted out, and no longer that of the guest before', async () => {
  const dismiss = jest.fn();
  // The adapter returns the title as the toast's id, so the last check can name the toast that was
  // dismissed by its text.
  setToastAdapter({ add: ({ title }) => title, dismiss });
  // The guest before paid 8900 with 10000 in cash. That notice has to go once the next change is
  // told, or two amounts of change would be in sight.
  tellCharged({ amount: 8900, tip: 0, cash: 10_000 });
  await openSheet('Efectivo');
  fireEvent.changeText(screen.getByLabelText('Monto recibido en efectivo'), '99000');
  await charge();
  expect(screen.getByText(`Vuelto ${formatCLP(99_000 - due)}`)).toBeVisible();
  expect(dismiss).toHaveBeenCalledWith('Cobrado · $8.900');
});

describe('a receipt comes out without being asked for', () => {
  beforeEach(() => printReceipts(true));
  // The job is sent without anybody waiting for it, so it may arrive after the charge has ended.
  // The order's id keeps jobs of other orders from counting.
  const isPrinted = () => {
    const receipt = expect.objectContaining({ type: 'TICKET_CLIENTE', orderId: order.id });
    return waitFor(() => expect([...shift.demo.state.printJobs.values()]).toContainEqual(receipt));
  };

  it('when an account is paid', async () => {
    await openSheet('Débito');
    await charge();
    await isPrinted();
  });

  it('when the last of those who share it has paid', async () => {
    const { orderSplits, printJobs } = shift.demo.state;
    // Two parts that add up to the account: 5000 and the rest. The receipt belongs to the whole
    // order, so the first payment must not print it.
    for (const [id, sum] of Object.entries({ a: 5000, b: due - 5000 })) {
      const part = { id, posOrderId: order.id, label: id, itemIds: [], total: sum.toFixed(2) };
      orderSplits.set(id, { ...part, status: 'PENDING' });
    }
    await openSheet('Débito', 'a', 5000);
    await charge();
    // Makes certain that the first part counts as paid before the second sheet opens, since "the
    // last one" is decided by the state of the others.
    Object.assign(orderSplits.get('a') ?? {}, { status: 'PAID' });
    screen.unmount();
    await openSheet('Débito', 'b', due - 5000);
    // Checked before the second charge, while one part is still open. Without this, a receipt that
    // came out too early would go unnoticed.
    expect([...printJobs.values()].filter(({ orderId }) => orderId === order.id)).toEqual([]);
    await charge();
    await isPrinted();
  });
});

it('waits only once for a service that is silent', async () => {
  await openSheet('Débito');
  const { switches } = shift.demo;
  switches.clear();
  // From here on the service answers everything with 503. The first press may try it, and the
  // second has to say at once that there is no connection, without sending another request for the
  // order.
  switches.add({ path: '**', times: Number.POSITIVE_INFINITY, answer: { status: 503 } });
  await charge();
  const asked = () => switches.received.filter(({ path }) => path.startsWith('pos-orders')).length;
  const before = asked();
  await charge();
  expect(screen.getByText(/^Sin conexión no se puede cobrar una cuenta abierta/)).toBeVisible();
  expect(asked()).toBe(before);
  // What was learned about the silent service must not last: with the switches cleared, the next
  // press has to charge.
  switches.clear();
  await charge();
  expect(received()).toEqual(paidOnce(due));
});

it('asks again when a colleague has added a dish, and then charges that, too', async () => {
  await openSheet('Crédito');
  const dish = { productId: productId('Ave palta'), quantity: 1, unitPrice: '0' };
  const path = `pos-orders/${order.id}/modify`;
  const addDish = () => apiClient.post(path, { json: { addItems: [dish] } });
  await act(addDish);
  // Measures the dish by what the total grew by, since the service sets the price whatever
  // unitPrice was sent.
  const price = Number(totalsOf(order).total) - due;
  await charge();
  expect(screen.getByText(/^La cuenta cambió \(se agregó o quitó algo\)/)).toBeVisible();
  expect(order.payments).toEqual([]);

  // The surcharge of a payment that failed is no change, but another dish is one.
  shift.demo.switches.add({ method: 'POST', path: 'pos-orders/*/payments', lose: 'request' });
  await charge();
  await act(addDish);
  await charge();
  expect(screen.getByText(/^La cuenta cambió/)).toBeVisible();
  press(`Cobrar · ${formatCLP(due + 2 * price + 500)}`);
  await screen.findByText(/^Orden cobrada/);
  expect(received()).toEqual(paidOnce(due + 2 * price + 500));
});

it('a dish that a colleague adds while a card is being surcharged is not called its surcharge', async () => {
  await openSheet('Crédito');
  // Takes the number of items and the first item from the array in one go. The number lets addDish
  // add its copy once, however often the surcharge is asked for.
  const { length: before, 0: dish } = order.items;
  const addDish = () => {
    if (dish && order.items.length === before) order.items.push({ ...dish, id: 'one more' });
    // False leaves the request itself alone. The switch serves as a hook that changes the order
    // just as the surcharge is asked for, so both changes arrive in one new total.
    return false;
  };
  const path = 'pos-orders/*/payment-surcharge';
  shift.demo.switches.add({ method: 'POST', path, when: addDish });
  await charge();
  expect(screen.getByText(/^La cuenta cambió \(se agregó o quitó algo\)/)).toBeVisible();
  expect(order.payments).toEqual([]);
  // The sheet has to tell the two apart: 500 are the surcharge, and the rest of the difference is
  // a dish that needs a second look before anybody pays.
  const total = due + Number(dish?.lineTotal) + 500;
  press(`Cobrar · ${formatCLP(total)}`);
  await screen.findByText(/^Orden cobrada/);
  expect(received()).toEqual(paidOnce(total));
});

it.each([
  ['a tip that is chosen', 10],
  ['no tip, when that is chosen', 0],
])(
  '%s while the account is read stays, also where guests had agreed to another',
  async (_what, percent) => {
    payAsColleague(order, 'Efectivo', 5000);
    // An agreed tip of 900 is what the sheet would propose for this order once it has been read. A
    // choice made by hand in the meantime has to win, and choosing no tip is such a choice, too.
    noteAgreedTip(order.id, 900);
    const path = `pos-orders/${order.id}`;
    shift.demo.switches.add({ method: 'GET', path, times: 9, delayMs: 300 });
    // Not awaited on purpose: the tip has to be pressed while the reads, slowed down by 300 ms,
    // are still on their way.
    const opened = openSheet('Débito', undefined, due - 5000);
    fireEvent.press(await screen.findByRole('button', { name: '10%' }));
    if (percent === 0) press('Sin propina');
    // The percentage applies to what is left. With 12000 due and 5000 paid, ten percent are 700,
    // and with no tip the guest pays 7000 rather than 7900.
    const tip = Math.round(((due - 5000) * percent) / 100);
    await opened;
    await charge();
    expect(screen.getByText(`Orden cobrada por ${formatCLP(due - 5000 + tip)}.`)).toBeVisible();
  },
);

describe('a colleague who charges the same people at the same time', () => {
  /** Is faster than the nth of these calls. */
  const payBefore = (method: string, path: string, nth: number, pay: () => void) => {
    // Runs pay as the nth matching request comes in and then returns false, so the request goes on
    // as usual and meets an order that has just been paid.
    let calls = 0;
    const when = () => {
      if (++calls === nth) pay();
      return false;
    };
    shift.demo.switches.add({ method, path, when });
  };

  it.each([
    ['created', 'POST', 'pos-orders/*/payments', 1, true],
    ['created, where the list of payments has no names', 'POST', 'pos-orders/*/payments', 1, false],
    ['completed', 'GET', 'pos-orders/*', 3, true],
    ['surcharged', 'POST', 'pos-orders/*/payment-surcharge', 1, true],
  ] as const)('is told before the payment is %s', async (step, method, path, nth, hasNames) => {
    // Without these ids in the list, the device can't pick out its own payment by name. The
    // colleague's must still be recognised as someone else's.
    shift.demo.settings.paymentsNameTheirOfflineId = hasNames;
    payBefore(method, path, nth, () => payAsColleague(order, 'Débito', due));
    await openSheet(step === 'surcharged' ? 'Crédito' : 'Débito');
    press('10%');
    await charge();
    expect(screen.getByText(ALREADY_PAID)).toBeVisible();
    // Without network, another press would tell them to take the money all the same. Nobody owes the tip alone.
    expect(screen.getByRole('button', { name: 'Cobrar · $0' })).toBeDisabled();
    // Paid stays at the sum due, and the total is back there as well: in the case of the credit
    // card, its surcharge must not remain on an order that was settled without it.
    expect(received()).toMatchObject({ total: due, paid: due });
  });

  describe('and has done so while the sheet is open, which people read before they press', () => {
    /** As the live link tells it. */
    const hear = () =>
      act(async () => patchOrderDetailFromList(queryClient, await fetchOrderById(order.id)));
    const SOME = /^La cuenta cambió: entró otro pago de \$3\.000/;

    // The amounts are functions because this table is built before any hook has run, when due has
    // no value yet.
    it.each([
      ['all of it', () => due, ALREADY_PAID],
      ['some of it', () => 3000, SOME],
    ])('%s, for one tender and for several', async (_what, amount, text) => {
      await openSheet('Débito');
      payAsColleague(order, 'Efectivo', amount());
      await hear();
      expect(await screen.findByText(text)).toBeVisible();
      // A tap that was meant for the old sum takes no money.
      const left = `Cobrar · ${formatCLP(due - amount())}`;
      // The button names the new rest at once but stays disabled for the moment, so a finger that
      // is already on its way down does not charge a sum nobody has read.
      expect(screen.getByRole('button', { name: left })).toBeDisabled();
      screen.unmount();

      // Empties the list, so that the same account can be opened afresh for the second half, where
      // it is divided among several tenders.
      order.payments = [];
      await openSheet();
      press('Dividir pago entre varios medios');
      payAsColleague(order, 'Efectivo', amount());
      await hear();
      expect(await screen.findByText(text)).toBeVisible();
      // The query throws when the text is missing, which makes this line a check of its own.
      screen.getByText(`Total a repartir · ${formatCLP(due - amount())}`);
    });

    it('and cash that was exact is counted as it was handed over', async () => {
      await openSheet('Efectivo');
      press('Exacto');
      payAsColleague(order, 'Débito', 3000);
      await hear();
      expect(await screen.findByText(SOME)).toBeVisible();
      // The cash was counted for the full account, and 3000 less are owed now, so those 3000 are
      // change. If the amount followed the new sum, the change would read as nothing.
      expect(changeTold()).toHaveTextContent('Vuelto$3.000');
    });

    it('and cash that was counted while the account was read again stays, too', async () => {
      await openSheet('Efectivo');
      press('Exacto');
      payAsColleague(order, 'Débito', 3000);
      // Slows down the reads that follow the news, so the cashier's typing falls into the time in
      // which the account is being read again. The new account must not overwrite the field.
      shift.demo.switches.add({ method: 'GET', path: 'pos-orders/*', times: 2, delayMs: 500 });
      await hear();
      fireEvent.changeText(screen.getByLabelText('Monto recibido en efectivo'), '50000');
      expect(await screen.findByText(SOME)).toBeVisible();
      expect(screen.getByLabelText('Monto recibido en efectivo')).toHaveDisplayValue(/50\.?000/);
    });

    it('also that they have divided it, and the next press leads to its parts', async () => {
      await openSheet('Débito');
      const part = { id: 'a', posOrderId: order.id, label: 'Ana', itemIds: [], total: '3000.00' };
      shift.demo.state.orderSplits.set(part.id, { ...part, status: 'PENDING' });
      await act(async () => {
        // Puts the parts into the query cache directly, which is how the sheet learns of them here
        // without a press.
        queryClient.setQueryData(orderSplitKeys(order.id), await fetchOrderSplits(order.id));
      });
      expect(await screen.findByText(/^Esta cuenta está dividida/)).toBeVisible();
      expect(onDivided).not.toHaveBeenCalled();
      // The button is held back for a moment after such news. A press within that time would count
      // for nothing, and the check for onDivided would fail.
      await waitFor(() => expect(isHeldBack()).toBe(false));
      await charge();
      expect(onDivided).toHaveBeenCalledTimes(1);
      expect(received()).toMatchObject({ paid: 0 });
    });

    it('but not of the surcharge that they ask for before they are paid, which stays theirs', async () => {
      await openSheet('Débito');
      await addSurcharge('Crédito');
      // At this point the surcharge belongs to the colleague's card and the sheet has merely heard
      // of it. It must not take it off, since the colleague then pays 500 more than the account.
      await hear();
      payAsColleague(order, 'Crédito', due + 500);
      await hear();
      expect(await screen.findByText(ALREADY_PAID)).toBeVisible();
      expect(received()).toMatchObject({ total: due + 500, paid: due + 500 });
    });
  });

  it('has paid while this card was being surcharged, and nobody is told to enter a sum', async () => {
    // The sheet has added 500 for its own card when the colleague pays the sum without it. Those
    // 500 look like a rest but belong to a payment that did not take place, so they have to go and
    // nobody may be asked for them.
    payBefore('POST', 'pos-orders/*/payments', 1, () => payAsColleague(order, 'Débito', due));
    await openSheet('Crédito');
    await charge();
    expect(screen.getByText(/^Entró otro pago/)).toBeVisible();
    await charge();
    expect(screen.getByText(ALREADY_PAID)).toBeVisible();
    expect(received()).toMatchObject({ total: due, paid: due });
  });

  it('leaves a rest that no bill on paper has named before', async () => {
    // The paper names the full account. The rest differs from it because 1000 were paid, not
    // because prices changed, so there is nothing to explain to the guest.
    notePrintedBill({ ...order, ...totalsOf(order) });
    await openSheet('Débito');
    payAsColleague(order, 'Efectivo', 1000);
    await charge();
    screen.getByRole('button', { name: `Cobrar · ${formatCLP(due - 1000)}` });
    expect(screen.queryByText(/avisale al cliente/) === null).toBe(true);
  });

  describe('and has just begun', () => {
    const UNDER_WAY =
      /^Otra persona está cobrando esta cuenta ahora.*volvé a cobrar en 20 segundos/;
    const path = () => `pos-orders/${order.id}/payments`;
    /** As another device does it. */
    async function begin(amount: number) {
      // Creates a payment under an id that this device doesn't know and hands back the function
      // that completes it. Between the two calls, the payment is pending, as if the colleague were
      // still at it.
      const json = { paymentMethodId: paymentMethodId('Efectivo'), amount, offlineId: 'theirs' };
      const { id } = await apiClient.post(path(), { json }).json<{ id: string }>();
      return () => apiClient.post(`${path()}/${id}/complete`);
    }
    async function openWithCash(splitId?: string, total = due) {
      await openSheet('Efectivo', splitId, total);
      fireEvent.changeText(screen.getByLabelText('Monto recibido en efectivo'), String(total));
    }
    // Most tests of this block leave the clock alone, and then there is no mockRestore to call;
    // the optional call covers that.
    afterEach(() => jest.mocked(Date.now).mockRestore?.());
    function waitLonger() {
      // Keeps the present function before replacing it, since a call to Date.now inside the
      // replacement would call itself. The 20 seconds are those that the warning asks people to
      // wait.
      const now = Date.now;
      jest.spyOn(Date, 'now').mockImplementation(() => now() + 20_000);
    }

    it.each([
      ['an account', undefined],
      ['a part of it', 'a'],
    ])('is left alone with %s, and whoever was second gives their money back', async (...way) => {
      const [, splitId] = way;
      const part = { id: 'a', posOrderId: order.id, label: 'Ana', itemIds: [], total: '5000.00' };
      if (splitId) shift.demo.state.orderSplits.set(splitId, { ...part, status: 'PENDING' });
      const total = splitId ? 5000 : due;
      await openWithCash(splitId, total);
      const complete = await begin(total);
      await charge();
      // A payment begun a moment ago by someone else blocks this one. The press books nothing, and
      // the list still has the colleague's pending payment alone, also after the sheet was opened
      // again.
      expect(screen.getByRole('alert')).toHaveTextContent(UNDER_WAY);
      // Nor does it look interrupted to whoever opens the account again.
      screen.unmount();
      await openWithCash(splitId, total);
      expect(screen.queryByText(/que quedó a medias$/) === null).toBe(true);
      await charge();
      expect(screen.getByRole('alert')).toHaveTextContent(UNDER_WAY);
      expect(received().payments).toEqual(['0.00 PENDING']);
      await complete();
      // A part has a state of its own next to the payments of the order, so the colleague's device
      // has to mark it as paid, too, for the sheet to call it that.
      if (splitId) await apiClient.post('pos-order-splits/a/mark-paid');
      await charge();
      expect(screen.getByText(splitId ? PART_PAID : ALREADY_PAID)).toBeVisible();
      expect(received().payments).toEqual(['0.00 COMPLETED']);
    });

    it('is finished once they can no longer be at it, and people hear of that first', async () => {
      await openWithCash();
      await begin(due);
      await charge();
      waitLonger();
      await charge();
      // After the wait, the payment counts as abandoned, but it isn't completed at once: this
      // press shows what it is and books nothing, and the next one finishes it.
      expect(screen.getByText(/^Lo empezó otra persona y no lo terminó/)).toBeVisible();
      expect(received().paid).toBe(0);
      await charge();
      expect(screen.getByText(`Orden cobrada por ${formatCLP(due)}.`)).toBeVisible();
      expect(received()).toEqual(paidOnce(due));
    });

    // The two rows put the colleague's completion at the first look at the payments after the
    // press, or at the very call that would complete them. Both have to end with the news that the
    // account is paid.
    it.each([
      ['before', 'GET', 'pos-orders/*/payments'],
      ['at the same moment as', 'POST', 'pos-orders/*/payments/*/complete'],
    ])(
      'as the sheet opens, and finishes it %s whoever takes it for interrupted',
      async (...when) => {
        const [, method, path] = when;
        await begin(due);
        await openSheet();
        payBefore(method, path, 1, () => {
          Object.assign(order.payments[0] ?? {}, { status: 'COMPLETED' });
          order.status = 'COMPLETED';
        });
        await charge();
        expect(screen.getByText(ALREADY_PAID)).toBeVisible();
      },
    );

    it('finishes what was begun here, and that is no reason to give money back', async () => {
      await openSheet('Débito');
      // The payment here is the sheet's own, completed by someone else's hand while it was under
      // way. So the charge is reported as done, and nobody is told to return any money.
      payBefore('GET', 'pos-orders/*', 2, () => {
        Object.assign(order.payments[0] ?? {}, { status: 'COMPLETED' });
        order.status = 'COMPLETED';
      });
      await charge();
      expect(screen.getByText(`Orden cobrada por ${formatCLP(due)}.`)).toBeVisible();
      screen.unmount();
      // After a restart, its device knows that the money is its own.
      await openSheet('Débito');
      expect(screen.getByText(/pagada, con el cobro que se hizo en este equipo/)).toBeVisible();
    });
  });

  it('is told for a part of the bill, too', async () => {
    const part = { id: 'a', posOrderId: order.id, label: 'Ana', itemIds: [], total: '5000.00' };
    shift.demo.state.orderSplits.set('a', { ...part, status: 'PENDING' });
    // Both the payment and the part's state change, as they would when a colleague finishes. The
    // first alone would not show which part the money was for.
    payBefore('POST', 'pos-orders/*/payments', 1, () => {
      payAsColleague(order, 'Efectivo', 5000);
      shift.demo.state.orderSplits.set('a', { ...part, status: 'PAID' });
    });
    await openSheet('Débito', 'a', 5000);
    await charge();
    expect(screen.getByText(PART_PAID)).toBeVisible();
    expect(received()).toMatchObject({ paid: 5000 });
  });

  it('leaves a payment behind that the other part has no room beside, and people read how to go on', async () => {
    // In this mode, payments that were merely begun take up room on the bill. With 12000 due, 5000
    // paid and another 5000 begun for the same part, 2000 are left, and the other guest's 7000 do
    // not fit.
    shift.demo.settings.begunPaymentsCount = true;
    const part = { posOrderId: order.id, itemIds: [], status: 'PENDING' as const };
    const [ana, luis] = [
      { ...part, id: 'a', label: 'Ana', total: '5000.00' },
      { ...part, id: 'b', label: 'Luis', total: (due - 5000).toFixed(2) },
    ];
    for (const one of [ana, luis]) shift.demo.state.orderSplits.set(one.id, one);
    payBefore('POST', 'pos-orders/*/payments', 1, () => {
      payAsColleague(order, 'Efectivo', 5000);
      shift.demo.state.orderSplits.set('a', { ...ana, status: 'PAID' });
    });
    await openSheet('Débito', 'a', 5000);
    await charge();
    screen.unmount();
    await openSheet('Débito', 'b', due - 5000);
    await charge();
    expect(screen.getByText(/tocá "Pasar al saldo", y al final cobralo/)).toBeVisible();
  });
});

it('cash that the branch has stopped taking is not booked by the next method at the next press', async () => {
  await openSheet();
  fireEvent.changeText(screen.getByLabelText('Monto recibido en efectivo'), String(due));
  const cash = shift.demo.state.paymentMethods.get(paymentMethodId('Efectivo'));
  // Switched off in the service after the sheet has listed it. The press finds out, and the tender
  // disappears instead of giving way to the next one in the list.
  Object.assign(cash ?? {}, { isActive: false });
  press(/^Cobrar · /);
  await waitFor(() =>
    expect(screen.queryByRole('radio', { name: /^Efectivo/ }) === null).toBe(true),
  );
  // It names a sum again once somebody has chosen.
  press('Cobrar');
  expect(order.payments).toEqual([]);
});

it('another tender bears its own surcharge, not that of the one that failed', async () => {
  await openSheet('Crédito');
  // The completion never arrives, so a pending payment by credit card stays behind, and its 500
  // are on the order when the guest turns to another card.
  shift.demo.switches.add({
    method: 'POST',
    path: 'pos-orders/*/payments/*/complete',
    lose: 'request',
  });
  await charge();
  press('Cambiar el medio de pago, hoy Crédito');
  await choose('Débito');
  await charge();
  // The total has returned to the plain account, so the 500 were taken off again. The pending
  // payment may still be listed, which is why the next check looks at completed ones.
  expect(received()).toMatchObject({ total: due, paid: due });
  expect(order.payments.filter(({ status }) => status === 'COMPLETED')).toMatchObject([
    { paymentMethodId: paymentMethodId('Débito') },
  ]);
});

it.each([
  ['nobody has paid yet', null, 0],
  ['somebody has paid a part in cash', 'Efectivo', 0],
  ['somebody has paid a part by card, with its own', 'Crédito', 500],
] as const)(
  'guests never pay the surcharge of a card that was not used after all, when %s',
  async (_case, method, surcharge) => {
    const path = `pos-orders/${order.id}`;
    // It takes off more than the surcharge adds, and must not hide it.
    const discount = { type: 'DISCOUNT', mode: 'FIXED', value: 1000 };
    await apiClient.post(`${path}/adjustments`, { json: discount });
    due -= discount.value;
    if (method) {
      await addSurcharge(method);
      // The payment made before covers 2300 of the account plus its own surcharge, if it has one.
      // That surcharge was really paid and has to stay.
      const sums = { amount: 2300 + surcharge, offlineId: 'before' };
      const json = { paymentMethodId: paymentMethodId(method), ...sums };
      const { id } = await apiClient.post(`${path}/payments`, { json }).json<{ id: string }>();
      await apiClient.post(`${path}/payments/${id}/complete`);
    }
    await addSurcharge('Crédito');
    // With 10000 at first, 9000 remain after the discount. A credit card has paid 2800 of the
    // 9500, another surcharge raises the rest to 7200, and the debit card must be charged 6700,
    // since 2800 + 6700 = 9500.
    const left = due - (method ? 2300 : 0);
    await openSheet('Débito', undefined, left + 500);
    await charge();
    expect(screen.getByText(`Orden cobrada por ${formatCLP(left)}.`)).toBeVisible();
    expect(received()).toMatchObject({ total: due + surcharge, paid: due + surcharge });
  },
);

describe('promotions in force', () => {
  /** What the service takes off, as long as it goes on. */
  const tenth = () => found([...shift.demo.state.promotions.values()][0], 'a promotion');
  const cheaper = () => due - Math.round(due / 10);
  // The service takes a tenth off by itself once no codes are left. Elsewhere in these tests, the
  // sums count on that not happening.
  beforeEach(() => shift.demo.state.promotionCodes.clear());

  it.each(['request', 'answer'] as const)(
    'are on the screen before anybody pays, also when the first %s is lost',
    async (lose) => {
      // Added before the sheet opens, because promotions are asked for on opening. With the answer
      // lost, the tenth has come off already and must not come off twice.
      shift.demo.switches.add({ method: 'POST', path: 'pos-orders/*/apply-promotions', lose });
      await openSheet('Débito');
      for (let time = 0; time < 2 && !screen.queryByText(/^Orden cobrada/); time++) await charge();
      expect(screen.getByText(`Orden cobrada por ${formatCLP(received().paid)}.`)).toBeVisible();
      expect(received()).toEqual(paidOnce(cheaper()));
    },
  );

  it('that began or ended since guests were told a sum are named with both', async () => {
    const [full, low] = [due, cheaper()].map(formatCLP);
    await openSheet('Débito');
    // The sums begin with a dollar sign, which would mean the end of the text in a pattern, hence
    // the backslashes in front of them.
    expect(
      screen.getByText(new RegExp(`^Ahora son \\${low}. En pantalla eran \\${full}`)),
    ).toBeVisible();
    screen.unmount();

    // The paper now has the lower sum, as the order stands with its promotion. When that ends, the
    // next sheet has to name the paper and not the screen: with 10000 due, it says 10000 now and
    // 9000 on the bill.
    notePrintedBill({ ...order, ...totalsOf(order) });
    tenth().isActive = false;
    await openSheet('Débito', undefined, due);
    const text = new RegExp(`^Ahora son \\${full}. La precuenta impresa decía \\${low}`);
    expect(screen.getByText(text)).toBeVisible();
    await charge();
    expect(received()).toEqual(paidOnce(due));
  });

  it.each([
    ['exact', () => press('Exacto')],
    ['typed', () => fireEvent.changeText(screen.getByLabelText(RECEIVED), String(due))],
  ])('leave the change of cash that was %s before anybody knew of them', async (_case, enter) => {
    const path = 'pos-orders/*/apply-promotions';
    shift.demo.switches.add({ method: 'POST', path, delayMs: 500 });
    // Left running on purpose: the cash has to be entered before the slowed answer about
    // promotions arrives.
    const isOpen = openSheet('Efectivo');
    await screen.findByLabelText(RECEIVED);
    enter();
    await isOpen;
    // The field shows the amount without its dollar sign, so the first character is cut off. It
    // has to keep the full sum, because that is what the guest has put on the table, and the tenth
    // becomes change.
    expect(screen.getByLabelText(RECEIVED).props.value).toBe(formatCLP(due).slice(1));
    expect(changeTold()).toHaveTextContent(`Vuelto${formatCLP(due - cheaper())}`);
  });

  it('are kept when they end meanwhile', async () => {
    await openSheet('Débito');
    screen.getByRole('button', { name: `Cobrar · ${formatCLP(cheaper())}` });
    // Ends after the sheet has shown the lower sum. Guests pay what they were told, so the sheet
    // must not ask for a new price at this point.
    tenth().isActive = false;
    await charge();
    expect(received()).toEqual(paidOnce(cheaper()));
  });

  // In both cases, the service would have a promotion to offer, and the sheet has to leave the
  // total as it is.
  it.each([
    ['that is paid in part', () => payAsColleague(order, 'Débito', 1000), 1000],
    ['from the web store', () => Object.assign(order, { channel: 'ONLINE' }), 0],
  ])('come off no order %s', async (_case, change, paid) => {
    change();
    await openSheet('Débito', undefined, due - paid);
    await charge();
    expect(received()).toMatchObject({ total: due, paid: due });
  });
});

it('on a small screen, too, guests can be told why they pay more than their bill', async () => {
  // A height of 640 is below the 800 from which useIsTight gives false, so the layout for small
  // screens is in use. The surcharge has to be named there, too.
  const small = jest
    .spyOn(Dimensions, 'get')
    .mockReturnValue({ width: 360, height: 640, scale: 2, fontScale: 1 });
  await openSheet('Crédito');
  await screen.findAllByText(/ · Incluye \$500 de recargo del método$/);
  // The hook before each test clears calls but leaves a mocked return value in place, so later
  // tests would run on the small screen without this.
  small.mockRestore();
});

it('a surcharge that is refused once changes nothing', async () => {
  await openSheet('Crédito');
  const path = 'pos-orders/*/payment-surcharge';
  // The switch has no number of times and refuses once. The single press below still has to end
  // with the surcharge booked, as the button had promised.
  shift.demo.switches.add({ path, answer: { status: 500 } });
  await charge();
  expect(received()).toEqual(paidOnce(due + 500));
});

it('a card, too, is charged what was on the screen', async () => {
  await openSheet('Crédito');
  const path = 'pos-orders/*/payment-surcharge';
  // This refusal lasts, so the order stays without the 500 that the button had named. Even though
  // the new sum is lower, the first press stops and shows both, and the second charges the lower
  // one.
  shift.demo.switches.add({ path, times: 99, answer: { status: 400 } });
  await charge();
  const [asked, shown] = [due, due + 500].map(formatCLP);
  const text = `El recargo del método deja el total en ${asked}. En pantalla eran ${shown}: revisalo y volvé a cobrar.`;
  expect(screen.getByText(text)).toBeVisible();
  expect(order.payments).toEqual([]);
  await charge();
  expect(received()).toEqual(paidOnce(due));
});

it('a payment that had arrived is not followed by another one', async () => {
  await openSheet('Crédito');
  const path = 'pos-orders/*/payments/*/complete';
  // The completion is carried out and its answer is lost: the service has the money while the
  // sheet may not know it. Turning to another card must not lead to a second payment.
  shift.demo.switches.add({ method: 'POST', path, lose: 'answer' });
  await charge();
  press('Cambiar el medio de pago, hoy Crédito');
  await choose('Débito');
  await charge();
  const paid = formatCLP(due + 500);
  expect(screen.getByText(new RegExp(`por \\${paid}: no recibas otro pago`))).toBeVisible();
  await charge();
  expect(screen.getByText(`Orden cobrada por ${paid}.`)).toBeVisible();
  expect(received()).toEqual(paidOnce(due + 500));
});

it('a payment that leaves no room for another is finished, and people read what to do with their cash', async () => {
  // Begun payments take up room here, and the refused completion leaves one for the full account.
  // Cash for the same account can't be booked beside it.
  shift.demo.settings.begunPaymentsCount = true;
  await openSheet('Crédito');
  const path = 'pos-orders/*/payments/*/complete';
  shift.demo.switches.add({ method: 'POST', path, answer: { status: 422 } });
  await charge();
  press('Cambiar el medio de pago, hoy Crédito');
  await choose('Efectivo');
  press('Exacto');
  await charge();
  const told = `Hay un cobro de ${formatCLP(due + 500)} en Crédito que quedó a medias`;
  expect(await screen.findByText(told)).toBeVisible();
  // The old payment is going to settle the account, so the cash on the table belongs to none. The
  // text sends it to the till as an entry of its own.
  expect(screen.getByText(/anotá ese efectivo como "Ingreso" en la caja\.$/)).toBeVisible();
  // What was begun is chosen again.
  await charge();
  expect(screen.getByText(`Orden cobrada por ${formatCLP(due + 500)}.`)).toBeVisible();
  expect(received()).toEqual(paidOnce(due + 500));
});

it('nobody is sent in circles by one that is more than the bill has left by now', async () => {
  shift.demo.settings.begunPaymentsCount = true;
  await openSheet('Débito');
  const path = 'pos-orders/*/payments/*/complete';
  shift.demo.switches.add({ method: 'POST', path, answer: { status: 422 } });
  await charge();
  // The begun payment is for the old sum and now exceeds the bill by 1000. It can neither be
  // completed as it is nor make room for another.
  const json = { type: 'DISCOUNT', mode: 'FIXED', value: 1000 };
  await apiClient.post(`pos-orders/${order.id}/adjustments`, { json });
  press('Cambiar el medio de pago, hoy Débito');
  await choose('Transferencia');
  const read = () => screen.queryByText(/ya no se debe tanto\. Anulá esta orden/);
  // Goes on for at most four presses until the way out is shown. If the sheet kept switching
  // between the two tenders, the text would not appear and the test would fail.
  for (let time = 0; time < 4 && !read(); time++) await charge();
  expect(read()).toBeVisible();
});

// The functions are called inside the tests, since due has no value while this table is built.
// Five percent apply to the sum before tax: of 11900, that is 10000, which makes 500.
describe.each([
  ['has raised since', () => Math.round(((due / 1.19) * 5) / 100)],
  ['refuses', () => 0],
])('cash with a surcharge that the server %s', (_case, server) => {
  beforeEach(async () => {
    const { state } = shift.demo;
    const cash = branchMethodOf(state, BRANCHES.center, paymentMethodId('Efectivo'));
    const surcharge = { surchargeEnabled: true, surchargeApplication: 'PRE_TAX' } as const;
    Object.assign(found(cash, 'cash'), surcharge, { surchargeValue: '3.00' });
    await openSheet('Efectivo');
    fireEvent.changeText(screen.getByLabelText('Monto recibido en efectivo'), '99000');
    // What the sheet works out by itself with the three percent it has read: 300 for an account of
    // 11900, so the button says 12200.
    const estimate = Math.round((due / 1.19) * 3) / 100;
    screen.getByRole('button', { name: `Cobrar · ${formatCLP(due + estimate)}` });
    // Raised once the sheet has its copy of the rate, so that the service and the sheet disagree
    // from here on.
    found(cash, 'cash').surchargeValue = '5.00';
    if (server() === 0) {
      const path = 'pos-orders/*/payment-surcharge';
      shift.demo.switches.add({ path, times: 99, answer: { status: 400 } });
    }
    // The hook makes the first press itself, and it has to stop at the new total. Both tests below
    // therefore start with the surcharge settled and nothing paid.
    await charge();
    const total = formatCLP(due + server());
    const text = `El recargo del método deja el total en ${total}. Revisá el efectivo y volvé a cobrar.`;
    expect(screen.getByText(text)).toBeVisible();
    expect(order.payments).toEqual([]);
  });

  it('is charged once the cashier has seen the total', async () => {
    await charge();
    expect(received()).toEqual(paidOnce(due + server()));
  });

  it('stays with nobody who pays later', async () => {
    press('Cerrar');
    expect(onClose).toHaveBeenCalled();
    // The surcharge is taken off after the sheet has closed, so the test has to wait for it. Left
    // on the order, it would be charged to whoever pays next, by any tender.
    await waitFor(() => expect(received()).toMatchObject({ total: due, paid: 0 }));
  });
});

describe('several tenders', () => {
  /** Shares the account out; the last part takes what is left. */
  async function share(parts: [method: string, amount?: number][]) {
    // Opens the split and fills in one part after the other. The first one is there already, so a
    // part is added from the second on. One without an amount keeps what the split gives it: with
    // 12000 due and 5000 typed, 7000.
    press('Dividir pago entre varios medios');
    for (const [index, [method, amount]] of parts.entries()) {
      if (index > 0) press('Agregar otra parte de pago');
      fireEvent.press(await screen.findByRole('button', { name: method }));
      const field = screen.getByLabelText(`Monto de la parte ${index + 1}`);
      if (amount) fireEvent.changeText(field, String(amount));
    }
  }
  /** Of what was begun with $5.000 in cash before. */
  async function finishByEqualPart() {
    await openSheet();
    expect(screen.getByText('Hay un cobro de $5.000 en Efectivo que quedó a medias')).toBeVisible();
    // The first part equals the interrupted payment in tender and amount, so it has to finish that
    // one. Two completed payments are expected; a third, or one still pending, would mean that it
    // was sent anew.
    await share([['Efectivo', 5000], ['Débito']]);
    await charge();
    expect(order.payments.map(({ status, amount }) => [status, Number(amount)])).toEqual([
      ['COMPLETED', 5000],
      ['COMPLETED', due - 5000],
    ]);
  }
  // Lists the completed amounts in the order in which they were booked. Tips are not in them, and
  // pending payments are left out.
  const settled = () =>
    order.payments
      .filter(({ status }) => status === 'COMPLETED')
      .map(({ amount }) => Number(amount));

  it.each([
    ['nothing', ''],
    ['the surcharges', 'pos-orders/*/payment-surcharge/lines'],
    ['a payment', 'pos-orders/*/payments'],
    ['a completion', 'pos-orders/*/payments/*/complete'],
  ])('pay an account once, also when the answer to %s is lost', async (_what, path) => {
    await openSheet();
    await share([['Efectivo', 5000], ['Crédito', 4000], ['Débito']]);
    // The first row has an empty path and adds no switch, so it covers the undisturbed course.
    if (path) shift.demo.switches.add({ method: 'POST', path, lose: 'answer' });
    for (let time = 0; time < 3 && !screen.queryByText(/^Orden cobrada/); time++) await charge();
    expect(screen.getByText(`Orden cobrada por ${formatCLP(due + 500)}.`)).toBeVisible();
    // The 500 go to the credit card's part, 4000 + 500, and not to the others. The last part is
    // the account less 5000 and 4000.
    expect(settled()).toEqual([5000, 4500, due - 9000]);
  });

  it('take no money that somebody has begun to pay, also when nobody could look as the sheet was opened', async () => {
    const path = `pos-orders/${order.id}/payments`;
    const json = { paymentMethodId: paymentMethodId('Efectivo'), offlineId: 'before' };
    await apiClient.post(path, { json: { ...json, amount: 5000 } });
    shift.demo.switches.add({ method: 'GET', path, times: 99, answer: { status: 500 } });
    await openSheet();
    // The sheet opened without being able to see the payment. The press comes with the service
    // back, finds the 5000 in cash and has to speak of it before it takes anything.
    shift.demo.switches.clear();
    await share([['Efectivo', 5000], ['Débito']]);
    await charge();
    const told = /^Hay un cobro de \$5\.000 en Efectivo que quedó a medias\. Preguntale al cliente/;
    expect(screen.getByText(told)).toBeVisible();
    expect(settled()).toEqual([]);
    await charge();
    expect(settled()).toEqual([5000, due - 5000]);
  });

  it('send the part that had no answer as the same payment, also from a sheet that was opened anew', async () => {
    shift.demo.settings.begunPaymentsCount = true;
    await openSheet();
    await share([['Efectivo', 5000], ['Débito']]);
    let isSent = false;
    // Off until the first POST, then on for all that follows, so the payment arrives but nothing
    // confirms it. The sheet is then closed, and the part has to be recognised by a new one.
    const when = ({ method }: { method: string }) => {
      isSent ||= method === 'POST';
      return isSent;
    };
    shift.demo.switches.add({ path: '**', times: 999, lose: 'answer', when });
    await charge();
    expect(screen.getByText(/^No se sabe si el cobro entró/)).toBeVisible();
    screen.unmount();
    shift.demo.switches.clear();
    await finishByEqualPart();
  });

  // Both rows leave 5000 in cash begun and not completed, once by this sheet and once by a call
  // from outside. As begun payments take up room, a fresh 5000 beside it would be refused together
  // with the rest.
  it.each([
    ['here', true],
    ['elsewhere', false],
  ])('finish a part that was begun %s, where it leaves no room for another', async (_w, isHere) => {
    shift.demo.settings.begunPaymentsCount = true;
    if (isHere) {
      await openSheet();
      await share([['Efectivo', 5000], ['Débito']]);
      const path = 'pos-orders/*/payments/*/complete';
      shift.demo.switches.add({ method: 'POST', path, answer: { status: 422 } });
      await charge();
      screen.unmount();
    } else {
      const json = { paymentMethodId: paymentMethodId('Efectivo'), offlineId: 'before' };
      const path = `pos-orders/${order.id}/payments`;
      await apiClient.post(path, { json: { ...json, amount: 5000 } });
    }
    await finishByEqualPart();
  });

  it('finish what was begun before others ordered more, where it is in the way, and bear the new tip', async () => {
    shift.demo.settings.begunPaymentsCount = true;
    await openSheet('Débito');
    const path = 'pos-orders/*/payments/*/complete';
    shift.demo.switches.add({ method: 'POST', path, answer: { status: 422 } });
    await charge();
    screen.unmount();
    const dish = { productId: productId('Ave palta'), quantity: 1, unitPrice: '0' };
    // The begun payment covers the old sum, and the dish comes on top. With 9000 begun and a total
    // of 12900, the split has to complete the 9000 and take 3900 in cash.
    await apiClient.post(`pos-orders/${order.id}/modify`, { json: { addItems: [dish] } });
    const total = Number(totalsOf(order).total);
    await openSheet('Débito', undefined, total);
    press('10%');
    await charge();
    expect(screen.getByText(/^El sistema no acepta otro en su lugar: tocá "Dividir/)).toBeVisible();
    press('Dividir pago entre varios medios');
    fireEvent.press(await screen.findByRole('button', { name: 'Efectivo' }));
    await charge();
    // The tip is a tenth of the new total and goes entirely to the new payment, because the old
    // one was created without a tip and is completed as it stands.
    const tip = Math.round(total / 10).toFixed(2);
    expect(received()).toMatchObject({
      paid: total,
      payments: ['0.00 COMPLETED', `${tip} COMPLETED`],
    });
    expect(settled()).toEqual([due, total - due]);
  });

  it('leave an account alone that a colleague is charging', async () => {
    await openSheet();
    await share([['Efectivo', 5000], ['Débito']]);
    const json = { paymentMethodId: paymentMethodId('Efectivo'), amount: due, offlineId: 'theirs' };
    // Begun under an id unknown to this device and just now, so it counts as somebody at work. The
    // split must not book even its first part beside it.
    await apiClient.post(`pos-orders/${order.id}/payments`, { json });
    await charge();
    expect(screen.getByText(UNDER_WAY)).toBeVisible();
    expect(received().payments).toEqual(['0.00 PENDING']);
  });

  it('tell whoever charges the rest of a part that never arrived', async () => {
    await openSheet();
    await share([['Efectivo', 5000], ['Débito']]);
    takeOnePayment(shift.demo.switches, 500);
    await charge();
    const path = 'pos-orders/*/payments';
    // By now the 5000 in cash are in. The rest is sent and never arrives, so the service has
    // nothing pending, and the device's own note is what the next sheet has to go by.
    shift.demo.switches.add({ method: 'POST', path, lose: 'request', times: 3 });
    await charge();
    shift.demo.switches.clear();
    screen.unmount();
    await openSheet(undefined, undefined, due - 5000);
    const told = `Hay un cobro de ${formatCLP(due - 5000)} en Débito que quedó a medias`;
    expect(screen.getByText(told)).toBeVisible();
    await charge();
    expect(settled()).toEqual([5000, due - 5000]);
  });

  it.each([
    ['the rest, and end without network', 2, 5000, /^Orden cobrada por \$5\.000\.$/],
    ['all of it, and ask nobody for more', 1, 0, ALREADY_PAID],
  ])('tell that a colleague has paid %s', async (_what, nth, own, then) => {
    await openSheet();
    await share([['Efectivo', 5000], ['Débito']]);
    let calls = 0;
    const when = () => {
      // The colleague pays just before the nth payment is created. In the first row, that is after
      // the 5000 in cash, and they pay the rest; in the second, it is before anything, and they
      // pay it all.
      if (++calls === nth) payAsColleague(order, 'Débito', due - own);
      return false;
    };
    shift.demo.switches.add({ method: 'POST', path: 'pos-orders/*/payments', when });
    await charge();
    expect(screen.getByText(/ya figura pagada: no recibas otro pago/)).toBeVisible();
    // The news has been read, so the last press has nothing left to charge. It has to end the
    // sale, or repeat the warning, without any network.
    shift.demo.switches.add({ path: '**', times: 99, lose: 'request' });
    await charge();
    expect(screen.getByText(then)).toBeVisible();
    shift.demo.switches.clear();
  });

  it('leave the tip of who has not paid yet, also when the app is closed meanwhile', async () => {
    await openSheet();
    press('10%');
    const tip = Math.round(due / 10);
    await share([['Efectivo', 5000], ['Débito']]);
    takeOnePayment(shift.demo.switches, 500);
    await charge();
    screen.unmount();
    await openSheet('Débito', undefined, due - 5000);
    // The tip was shared between the two parts, and the cash has brought its share. The next sheet
    // has to propose the remainder: with 1200 in all and 500 paid, 700.
    const left = tip - Number(order.payments[0]?.tip);
    await charge();
    expect(screen.getByText(`Orden cobrada por ${formatCLP(due - 5000 + left)}.`)).toBeVisible();
  });

  it.each([0, 1000])(
    'leave no tip to whoever charges later when none of them has paid (others: %s)',
    async (others) => {
      if (others > 0) payAsColleague(order, 'Efectivo', others);
      await openSheet(undefined, undefined, due - others);
      press('10%');
      await share([['Efectivo', 5000], ['Débito']]);
      const path = 'pos-orders/*/payments';
      // The payment is refused outright, so no guest of this split has paid. The tip they had
      // agreed on goes with them and must not be asked of the next one, even though 5000 are paid
      // afterwards.
      shift.demo.switches.add({ method: 'POST', path, answer: { status: 400 } });
      await charge();
      screen.unmount();
      payAsColleague(order, 'Efectivo', 5000);
      const left = due - others - 5000;
      await openSheet('Débito', undefined, left);
      await charge();
      expect(screen.getByText(`Orden cobrada por ${formatCLP(left)}.`)).toBeVisible();
    },
  );

  it('ask nobody again for a tip that had arrived when its answer got lost', async () => {
    await openSheet();
    press('10%');
    const tip = Math.round(due / 10);
    await share([['Efectivo', 5000], ['Débito']]);
    const path = 'pos-orders/*/payments';
    shift.demo.switches.add({ method: 'POST', path: `${path}/*/complete`, lose: 'answer' });
    let isSilent = true;
    // The list of payments falls silent once there is something in it, so the sheet can't learn
    // that the cash and its tip have arrived. The flag ends this later without touching the other
    // switches.
    const when = () => isSilent && order.payments.length > 0;
    shift.demo.switches.add({ method: 'GET', path, times: 99, when, answer: { status: 500 } });
    await charge();
    isSilent = false;
    screen.unmount();
    await openSheet('Débito', undefined, due - 5000);
    await charge();
    expect(received().paid).toBe(due);
    // Adds up the tips of all payments. If the lost one were taken for unpaid, the next guest
    // would be asked for it again, and the sum would exceed the tenth.
    expect(order.payments.reduce((sum, payment) => sum + Number(payment.tip), 0)).toBe(tip);
  });

  it('show what each has left to pay when a colleague charges some of it, before and after the first', async () => {
    await openSheet();
    await share([['Efectivo', 5000], ['Débito']]);
    takeOnePayment(shift.demo.switches, 500);
    // Read anew at each call, because the value changes with what a colleague pays. The field
    // shows no dollar sign, hence the cut in the checks.
    const lastPart = () => screen.getByLabelText('Monto de la parte 2').props.value;
    payAsColleague(order, 'Efectivo', 3000);
    await charge();
    expect(lastPart()).toBe(formatCLP(due - 8000).slice(1));
    await charge();
    payAsColleague(order, 'Efectivo', 1000);
    await charge();
    expect(lastPart()).toBe(formatCLP(due - 9000).slice(1));
    await charge();
    // In the order of payment: 3000 from the colleague, 5000 in cash, another 1000 and the rest.
    // With 12000 due, that rest is 3000, and nobody has paid more than the account.
    expect(settled()).toEqual([3000, 5000, 1000, due - 9000]);
  });

  it.each([
    ['before', 'pos-orders/*'],
    ['while its surcharges are asked for', 'pos-orders/*/payment-surcharge/lines'],
    ['before the first of them has paid', 'pos-orders/*/payments'],
  ])('are told that a colleague has charged all of it %s', async (_when, path) => {
    await openSheet();
    await share([['Crédito', 5000], ['Débito']]);
    const when = () => {
      // An empty list passes this test as well, so the colleague pays at the first matching
      // request and, with a completed payment in the list, not again at the next.
      if (order.payments.every(({ status }) => status !== 'COMPLETED')) {
        payAsColleague(order, 'Débito', due);
      }
      return false;
    };
    shift.demo.switches.add({ path, when });
    await charge();
    // Depending on the moment, the surcharge of the card may still be in the total when the
    // payment shows up. Then a first text speaks of another payment, and the final one comes with
    // the next press.
    if (screen.queryByText(/^Entró otro pago/)) await charge();
    expect(screen.getByText(/devolvelo|devolvé/)).toBeVisible();
    expect(received().paid).toBe(due);
  });

  it('tell what a gift card has given for an account that a colleague charges meanwhile', async () => {
    const toasts: AddToastOptions[] = [];
    // Push returns the new length, which gives each toast an id of its own.
    setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
    await openSheet();
    await share([['Gift card', 5000], ['Débito']]);
    const code = screen.getByLabelText(/^Código de la gift card/);
    fireEvent.changeText(code, SAMPLE_CARDS.full);
    const path = 'pos-orders/*/payments/*/complete';
    const when = () => {
      payAsColleague(order, 'Débito', due);
      // The account is closed by the colleague while the card's payment is being completed. The
      // card may have lost 5000 that the account no longer needs, so the cashier is told to look
      // at its balance.
      order.status = 'COMPLETED';
      return false;
    };
    shift.demo.switches.add({ method: 'POST', path, when });
    await charge();
    const titles = toasts.map(({ title }) => title);
    expect(titles).toContain('Mirá el saldo de la gift card: pueden faltarle $5.000');
  });

  it('leave out those that a colleague has paid', async () => {
    await openSheet();
    await share([['Efectivo', 5000], ['Débito', 4000], ['Crédito']]);
    // Leaves 7000 open. The first part keeps its 5000, the second shrinks from 4000 to 2000, and
    // nothing is left for the third, which has to disappear.
    payAsColleague(order, 'Efectivo', due - 7000);
    await charge();
    const change = `La cuenta cambió: entró otro pago de ${formatCLP(due - 7000)}.`;
    expect(screen.getByText(new RegExp(`^${change.replace('$', '\\$')}`))).toBeVisible();
    expect(screen.queryByLabelText('Monto de la parte 3')).toBeNull();
    await charge();
    expect(settled()).toEqual([due - 7000, 5000, 2000]);
  });

  it('are shared out anew in any order once one is paid', async () => {
    await openSheet();
    await share([['Efectivo', 5000], ['Débito']]);
    takeOnePayment(shift.demo.switches, 400);
    await charge();
    press('Agregar otra parte de pago');
    // Every open part has a chip of that name, so the last one belongs to the part that was just
    // added.
    fireEvent.press(found(screen.getAllByRole('button', { name: 'Efectivo' }).at(-1), 'the chip'));
    const amountOf = (part: number) => screen.getByLabelText(`Monto de la parte ${part}`);
    // A single digit has to stay as typed. If the parts were shared out again at that moment, the
    // field would change under the cashier's fingers before 4000 is complete.
    fireEvent.changeText(amountOf(3), '4');
    expect(amountOf(3).props.value).toBe('4');
    fireEvent.changeText(amountOf(3), '4000');
    // The later part was filled in first, so the sums do not fit until this one is lowered.
    // Together they make what is left after the 5000: due - 9000 + 4000.
    fireEvent.changeText(amountOf(2), String(due - 9000));
    await charge();
    expect(settled()).toEqual([5000, due - 9000, 4000]);
  });

  it('leave a tip to pay that is asked for beside cash that was exact without it', async () => {
    payAsColleague(order, 'Débito', 1000);
    noteAgreedTip(order.id, 500);
    shift.demo.switches.add({ method: 'GET', path: 'pos-orders/*', times: 9, delayMs: 300 });
    const isOpen = openSheet('Efectivo', undefined, due - 1000);
    await screen.findByLabelText(RECEIVED);
    // Pressed before the account has been read, so it stands for due - 1000. The agreed tip of 500
    // arrives later and raises the sum to due - 500; the cash is then 500 short and must not be
    // called enough.
    press('Exacto');
    await isOpen;
    // Nobody has read that sum yet.
    screen.getByRole('button', { name: `Cobrar · ${formatCLP(due - 500)}`, busy: true });
    expect(screen.getByLabelText(RECEIVED).props.value).toBe(formatCLP(due - 1000).slice(1));
    expect(screen.getByText('Falta el monto recibido')).toBeVisible();
  });

  it('leave no cash in sight that was counted for all of it', async () => {
    await openSheet();
    fireEvent.changeText(screen.getByLabelText(RECEIVED), '50000');
    await share([['Débito', 5000], ['Crédito']]);
    takeOnePayment(shift.demo.switches, 400);
    await charge();
    // Both sheets have a button to close them, and the last one found belongs to the split, which
    // lies on top.
    fireEvent.press(found(screen.getAllByRole('button', { name: 'Cerrar' }).at(-1), 'the split'));
    await screen.findByText('Falta el monto recibido');
    // The 50000 were counted for the whole account, of which 5000 have now been paid by card. Kept
    // in the field, they would give change for a sum that nobody owes any more.
    expect(screen.getByLabelText(RECEIVED).props.value).toBe('');
  });

  it('tell what the account has brought, and not what went back in between', async () => {
    await openSheet();
    await share([['Efectivo', 5000], ['Débito']]);
    takeOnePayment(shift.demo.switches, 422);
    await charge();
    shift.demo.switches.clear();
    // Of the 5000 in cash, 3000 went back to the guest and are owed again, so the second part
    // becomes due - 5000 + 3000 = due - 2000.
    const refund = { refundedAmount: '3000.00', dueAgain: '3000.00', status: 'PARTIALLY_REFUNDED' };
    Object.assign(order.payments[0] ?? {}, refund);
    await charge();
    fireEvent.changeText(screen.getByLabelText('Monto de la parte 2'), String(due - 2000));
    await charge();
    // The two payments add up to 3000 more than the account, as that much was returned in between.
    // The message has to name what the account has brought, which is due.
    expect(screen.getByText(`Orden cobrada por ${formatCLP(due)}.`)).toBeVisible();
    expect(order.payments.map(({ amount }) => Number(amount))).toEqual([5000, due - 2000]);
  });

  it('show what a colleague has added, and leave the rest to one tender', async () => {
    await openSheet();
    await share([['Efectivo', 5000], ['Crédito']]);
    const dish = { productId: productId('Ave palta'), quantity: 1, unitPrice: '0' };
    await act(() =>
      apiClient.post(`pos-orders/${order.id}/modify`, { json: { addItems: [dish] } }),
    );
    const total = Number(totalsOf(order).total);
    await charge();
    expect(screen.getByText(/^La cuenta cambió/)).toBeVisible();
    expect(order.payments).toEqual([]);

    // Lets the last part take the rest, which has grown by the price of the dish since the amounts
    // were shared out.
    fireEvent.press(found(screen.getAllByText(/^Usar restante/).at(-1), 'the last part'));
    takeOnePayment(shift.demo.switches, 500);
    await charge();
    expect(settled()).toEqual([5000]);
    const closers = screen.getAllByRole('button', { name: 'Cerrar' });
    fireEvent.press(found(closers.at(-1), 'the upper sheet'));
    // The credit card may have paid it, with its surcharge.
    await screen.findByText(
      `Hay un cobro de ${formatCLP(total - 4500)} en Crédito que quedó a medias`,
    );
    press(/^Cambiar el medio de pago/);
    await choose('Débito');
    await charge();
    expect(settled()).toEqual([5000, total - 5000]);
  });
});

it('charges nothing at once of an account that a colleague divides meanwhile', async () => {
  await openSheet('Débito');
  const part = { posOrderId: order.id, label: 'Persona 1', itemIds: [], total: '5000.00' };
  shift.demo.state.orderSplits.set('a', { ...part, id: 'a', status: 'PENDING' });
  await charge();
  // The press leads to the parts and books nothing, since a payment for the whole account would
  // belong to none of them.
  expect(onDivided).toHaveBeenCalledTimes(1);
  expect(order.payments).toEqual([]);

  // What no part accounts for is charged at once.
  shift.demo.state.orderSplits.set('a', { ...part, id: 'a', status: 'CANCELLED' });
  await charge();
  expect(received()).toEqual(paidOnce(due));
});

describe('a part of an order', () => {
  beforeEach(async () => {
    const part = { posOrderId: order.id, label: 'Persona 1', itemIds: [], total: '5000.00' };
    shift.demo.state.orderSplits.set('a', { ...part, id: 'a', status: 'PENDING' });
    await openSheet('Débito', 'a', 5000);
  });
  // Hides the helper of the same name within this block. It leaves the total out, because the
  // order comes to more than this part.
  const paidOnce = { paid: 5000, payments: ['0.00 COMPLETED'] };

  it('is charged once, without surcharge, and its owner hears of it at once', async () => {
    shift.demo.switches.add({ path: 'pos-orders/*/payments/*/complete', lose: 'answer' });
    // A surcharge would raise the order's total, which the other parts do not expect. Tenders that
    // have one are therefore not offered for a part.
    expect(screen.queryByRole('radio', { name: /^Crédito/ })).toBeNull();
    await charge();
    // While the answer is missing, the sheet must not report success. The second press confirms
    // the payment that has arrived, and onDone is called for it once.
    expect(onDone).not.toHaveBeenCalled();
    await charge();
    expect(onDone).toHaveBeenCalledTimes(1);
    expect(received()).toEqual({ total: due, ...paidOnce });
  });

  it('sends nobody to give back what the gift card of another guest is just paying', async () => {
    const toasts: AddToastOptions[] = [];
    setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
    screen.unmount();
    await openSheet('Gift card', 'a', 5000);
    fireEvent.changeText(screen.getByLabelText('Código de la gift card'), SAMPLE_CARDS.full);
    const when = () => {
      // Another guest's gift card payment turns up, still pending, while this one is being
      // completed. It is not a leftover of this sheet, so no notice about a card's balance may
      // appear.
      payAsColleague(order, 'Gift card', 3900);
      Object.assign(order.payments.at(-1) ?? {}, { status: 'PENDING' });
      return false;
    };
    shift.demo.switches.add({ method: 'POST', path: 'pos-orders/*/payments/*/complete', when });
    await charge();
    await waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
    // There is nothing to wait for when something must not happen, so the test leaves a late toast
    // 200 ms to show up.
    await act(() => new Promise((later) => setTimeout(later, 200)));
    expect(toasts.map(({ title }) => title).filter((title) => /gift card/.test(title))).toEqual([]);
  });

  it.each([
    ['is finished', 6000, /^Si el cliente ya pagó, no le pidas otro pago/],
    ['may be that of another part', 5000, /^Puede ser de otra parte/],
  ])(
    'a payment of it that was under way when the app closed is told of, and %s',
    async (_what, other, advice) => {
      screen.unmount();
      const { orderSplits } = shift.demo.state;
      const part = found(orderSplits.get('a'), 'the part');
      // Emptied and filled again to put part b in front of part a, since a Map keeps the order of
      // insertion. A sheet that simply took the first part would go wrong here.
      orderSplits.clear();
      orderSplits.set('b', { ...part, id: 'b', total: other.toFixed(2) });
      orderSplits.set('a', part);
      const json = {
        paymentMethodId: paymentMethodId('Débito'),
        amount: 5000,
        offlineId: 'before',
      };
      await apiClient.post(`pos-orders/${order.id}/payments`, { json });
      await openSheet(undefined, 'a', 5000);
      expect(screen.getByText('Hay un cobro de $5.000 en Débito que quedó a medias')).toBeVisible();
      expect(screen.getByText(advice)).toBeVisible();
      // With two parts of 5000, the pending payment could be for either, so the test chooses a
      // tender itself and a new payment is made. With 6000 for the other, it can only be for this
      // part and is finished.
      if (other === 5000) await choose('Débito');
      await charge();
      expect(onDone).toHaveBeenCalledTimes(1);
      expect(received().paid).toBe(5000);
      // Whoever owes as much is still asked whether it was theirs.
      expect(order.payments.map(({ status }) => status)).toEqual(
        other === 5000 ? ['PENDING', 'COMPLETED'] : ['COMPLETED'],
      );
    },
  );

  it('can be charged after somebody else got money back, which the order owes again', async () => {
    screen.unmount();
    const { orderSplits } = shift.demo.state;
    const other = { ...found(orderSplits.get('a'), 'the part'), id: 'b', total: '3900.00' };
    orderSplits.set('b', { ...other, status: 'PAID' });
    payAsColleague(order, 'Débito', 3900);
    // The other guest paid 3900 and got 1000 back, which the order owes again. That must not be
    // mixed up with this part, which still costs 5000. The paid sum at the end is 3900 + 5000 =
    // 8900.
    const refund = { refundedAmount: '1000.00', dueAgain: '1000.00', status: 'PARTIALLY_REFUNDED' };
    Object.assign(order.payments[0] ?? {}, refund);
    await openSheet('Débito', 'a', 5000);
    await charge();
    expect(onDone).toHaveBeenCalledTimes(1);
    expect(received().paid).toBe(8900);
  });

  it('is not taken for paid by a payment that may be that of an equal part, paid by now', async () => {
    screen.unmount();
    const { orderSplits } = shift.demo.state;
    const part = found(orderSplits.get('a'), 'the part');
    // Part b has the same price and is paid, and the completed payment of 5000 accounts for it.
    // The pending one may be a duplicate of that or may belong to part a, so the sheet has to ask
    // instead of deciding.
    orderSplits.set('b', { ...part, id: 'b', status: 'PAID' });
    payAsColleague(order, 'Débito', 5000);
    const json = { paymentMethodId: paymentMethodId('Débito'), amount: 5000, offlineId: 'before' };
    await apiClient.post(`pos-orders/${order.id}/payments`, { json });
    await openSheet(undefined, 'a', 5000);
    expect(screen.getByText(/^Puede ser de otra parte/)).toBeVisible();
  });

  it('is not charged again when a colleague was paid while this device had no network', async () => {
    // This device's payment never reaches the service. Meanwhile the same part is paid in cash
    // under another id, so sending the first one again would make the guest pay twice.
    shift.demo.switches.add({ method: 'POST', path: 'pos-orders/*/payments', lose: 'request' });
    await charge();
    const payments = `pos-orders/${order.id}/payments`;
    const cash = { paymentMethodId: paymentMethodId('Efectivo'), amount: 5000, offlineId: 'b' };
    const { id } = await apiClient.post(payments, { json: cash }).json<{ id: string }>();
    await apiClient.post(`${payments}/${id}/complete`);
    await apiClient.post('pos-order-splits/a/mark-paid');
    await charge();
    expect(screen.getByText(PART_PAID)).toBeVisible();
    expect(received()).toMatchObject(paidOnce);
  });
});

// The order's state alone changes, and no payment is added to the list. The sheet has to go by
// that state after the press and name the right reason for each row.
it.each([
  ['paid', 'COMPLETED', ALREADY_PAID],
  ['cancelled', 'CANCELLED', /^Esta orden se anuló/],
] as const)(
  'nothing is charged for an order that was %s meanwhile',
  async (_case, status, text) => {
    await openSheet('Débito');
    order.status = status;
    await charge();
    expect(screen.getByText(text)).toBeVisible();
    expect(screen.getByRole('button', { name: 'Cobrar · $0' })).toBeDisabled();
    expect(order.payments).toEqual([]);
  },
);
