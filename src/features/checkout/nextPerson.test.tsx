/*
 * Drives the real checkout hooks, without a screen, through handovers against the demo service. A
 * case runs in a fixed order: one entry of UNDER_WAY, BOUND_TO_BRANCH or SOLD_ALONE leaves work
 * behind on a first terminal, usually that terminal is unmounted, an entry of NEXT signs in the
 * next person, and a second terminal or the offline queue has to finish the work. What passes from
 * one to the other is the shared cart, the stored attempts and the state of the demo service,
 * since hook state goes with its terminal. Results are read from the orders of the service and
 * from the messages collected on the way.
 */
import { act, cleanup, renderHook, waitFor } from '@testing-library/react-native';
import { amountPaid } from '#demo/flows/pricing';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { customerId } from '#demo/seed/customers';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { SAMPLE_MEMBER } from '#demo/seed/loyalty';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import {
  addLine,
  cart,
  endCheckoutShift,
  killOver,
  newOrders,
  openTill,
  queued,
  setLine,
  shift,
  startCheckoutShift,
  switches,
} from '#tests/checkoutShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { leaveBusiness } from '@/core/session/signOut';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useMoneyOnCart } from '@/domain/sales/checkout/earlier-attempts/useMoneyOnCart';
import { followWorkplace } from '@/domain/sales/checkout/followWorkplace';
import { emptyCart } from '@/domain/sales/checkout/given-up/giveUpCart';
import { usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { flushOffline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { useChargeTotals } from './charge/useChargeTotals';
import { NO_PROMOTION } from './charge/usePromotionPreview';
import { useSplitPaymentFlow } from './split/useSplitPaymentFlow';

/*
 * The tablet changes hands in the middle of a sale: what somebody has under way, against who comes next. Each of
 * them has to find a way to end it, and the books have what is in the drawer.
 */

const SELLER = 'caja@boldo.test';
/**
 * Ids for copies of the sample till. They have to differ from its id, so that a payment's
 * sessionId tells in whose drawer it was booked.
 */
const BEACH_TILL = 'till of the beach';
const OWN_TILL = 'till of the manager';
const NEXT_TILL = 'till of the next shift';

/**
 * These names are keys of UNDER_WAY and cells of the tables below, so a computed key and its rows
 * can't drift apart.
 */
const REFUSED = 'a sale whose payment was refused';
const HALF_PAID = 'a half-paid sale';
const GROWN = 'a half-paid sale that has grown since';

/**
 * Renders the checkout, its totals and the split payment in one hook, because they feed each
 * other: the totals come from the checkout, and the split shares out that total. The result is a
 * live ref, so callers have to read terminal.current again after each act, or they press a
 * function of an older render.
 */
async function openTerminal(branchId: string = BRANCHES.center) {
  const { result } = renderHook(
    () => {
      const checkout = usePosCheckout();
      const totals = useChargeTotals(checkout, NO_PROMOTION);
      const split = useSplitPaymentFlow({ checkout, total: totals.total, onDone: () => {} });
      return {
        checkout,
        split,
        charge: () => checkout.checkout(totals.shown),
        money: useMoneyOnCart(),
        settings: useBranchSettings(branchId).data,
      };
    },
    { wrapper: shift.wrapper },
  );
  // Charging needs both the branch settings and the payment methods. Without these waits a case
  // could press before they are read, and fail for a reason it isn't about.
  await waitFor(() => expect(result.current.settings).toBeDefined());
  await waitFor(() => expect(result.current.checkout.methods).not.toEqual([]));
  // Debit is the starting method, so a plain charge is a card sale unless a case selects another
  // one.
  act(() => result.current.checkout.selectMethod(paymentMethodId('Débito')));
  return result;
}
type Terminal = Awaited<ReturnType<typeof openTerminal>>;

/**
 * Splits the 15800 of the starting cart into 5000 in cash and 10800 by debit. The first split line
 * is there already, so one is added just for the second part. Each step has its own act, because
 * the id of a line can be read only after the render that made it.
 */
function shareOut(terminal: Terminal) {
  const parts = [
    ['Efectivo', '5000'],
    ['Débito', '10800'],
  ] as const;
  for (const [index, [method, amount]] of parts.entries()) {
    if (index > 0) act(() => terminal.current.split.addLine());
    const id = terminal.current.split.lines[index]?.id ?? '';
    act(() => terminal.current.split.setMethod(id, paymentMethodId(method)));
    act(() => terminal.current.split.setAmount(id, amount));
  }
}

/**
 * Takes the checkout out of the current render and sets both the member and the draft of 100
 * points for a credit of 1000. Callers wrap it in act themselves, so it can share one with other
 * changes.
 */
function enterPoints({ current: { checkout } }: Terminal) {
  checkout.setLoyaltyIdentifier(SAMPLE_MEMBER);
  checkout.setLoyaltyDraft({ intent: { kind: 'POINTS', points: 100 }, credit: 1000 });
}

/**
 * Each entry leaves the first terminal in the state its key names. Entries call each other through
 * UNDER_WAY, so a refused sale with a coupon is the plain refused sale after one more step.
 */
const UNDER_WAY = {
  async 'a cart'() {
    act(() => {
      cart().setDiscount({ mode: 'FIXED', value: 800, reason: null });
      cart().setCustomer(customerId('sofia.henriquez@correo.test'), 'Sofía');
      cart().setTable(tableId('T3'), 'T3');
    });
  },
  async 'a refused sale with a coupon'(terminal: Terminal) {
    act(() => terminal.current.checkout.setCouponCode('BOLDO10'));
    // The first press shows what the coupon takes off.
    await act(terminal.current.charge);
    // This is the second press: it gets as far as the payment, which is then refused.
    await UNDER_WAY[REFUSED](terminal);
  },
  async 'a refused sale with a discount and points'(terminal: Terminal) {
    act(() => {
      cart().setDiscount({ mode: 'FIXED', value: 800, reason: null });
      enterPoints(terminal);
    });
    await UNDER_WAY[REFUSED](terminal);
  },
  async 'a price typed by hand'() {
    addLine('Varios', '5000.00', 1, true);
  },
  async 'a round'(terminal: Terminal) {
    // The cart is saved as an account first and then attached to it, so what is added afterwards
    // is a round of one Espresso for 1990 on an order that exists.
    await act(() => terminal.current.checkout.openTab());
    const [account] = newOrders();
    if (account) act(() => cart().attachToOrder(account));
    addLine('Espresso', '1990.00');
  },
  async [REFUSED](terminal: Terminal) {
    // Just the payment is refused, not the order before it. So an unpaid order stays with the
    // service while its cart is still on the tablet.
    switches().add({ method: 'POST', path: 'pos-orders/*/payments', answer: { status: 422 } });
    await act(terminal.current.charge);
  },
  async [HALF_PAID](terminal: Terminal) {
    shareOut(terminal);
    const payment = { method: 'POST', path: 'pos-orders/*/payments' };
    // The order of the two switches makes the sale half-paid. The first has no fault and lets the
    // 5000 in cash through, the second answers the 10800 by debit with 422. Swapped, the cash
    // would be refused instead.
    switches().add(payment);
    switches().add({ ...payment, answer: { status: 422 } });
    await act(() => terminal.current.split.confirm());
  },
  async [GROWN](terminal: Terminal) {
    await UNDER_WAY[HALF_PAID](terminal);
    // The cart is now 1990 larger than the order on which the 5000 were paid.
    addLine('Espresso', '1990.00');
  },
};

/**
 * Each entry prepares the tills and settings in the demo state, hands over, and then opens the
 * till on the tablet. An entry without openTill leaves the next person with no till set by the
 * case.
 */
const NEXT = {
  'the same person': () => shift.handOver(SELLER),
  'a waiter': () => shift.handOver('garzon@boldo.test'),
  /** Each charges only what they took. */
  async 'somebody with another till'() {
    // Both settings are needed: the first lets a second till be open beside the sample one, the
    // second keeps its owner from settling what a colleague has taken.
    const { branches, tills } = shift.demo.state;
    Object.assign(branches.get(BRANCHES.center)?.settings ?? {}, {
      allowMultipleOpenSessions: true,
      allowCrossCashierSettlement: false,
    });
    // The copy keeps everything of the sample till but its id and its people, so both are open in
    // the same branch and differ just in whose they are.
    const till = tills.get(SAMPLE_TILL);
    const userId = memberId('encargada@boldo.test');
    if (till) tills.set(OWN_TILL, { ...till, id: OWN_TILL, userId, openedBy: userId });
    await shift.handOver('encargada@boldo.test');
    openTill(OWN_TILL, BRANCHES.center);
  },
  async 'somebody with another till who may not read how the branch sells'() {
    await NEXT['somebody with another till']();
    // The refusal holds for nine reads, so that asking again doesn't get the settings after all.
    switches().add({ path: 'branches/*/settings', times: 9, answer: { status: 403 } });
  },
  /** The drawer went from one shift to the next. */
  async 'somebody on the next shared till'() {
    // Here the old till is closed, and the copy keeps its userId. That is what sets this case
    // apart from somebody with a till of their own, where the sample till stays open.
    const { tills } = shift.demo.state;
    const till = tills.get(SAMPLE_TILL);
    if (till) {
      tills.set(SAMPLE_TILL, { ...till, status: 'CLOSED' });
      tills.set(NEXT_TILL, { ...till, id: NEXT_TILL });
    }
    await shift.handOver('encargada@boldo.test');
    openTill(NEXT_TILL, BRANCHES.center);
  },
  // The beach till has to carry the other locationId, and the handover names the same branch, so
  // that person, till and branch agree.
  async 'somebody in another branch'() {
    const till = shift.demo.state.tills.get(SAMPLE_TILL);
    const locationId = BRANCHES.beach;
    if (till) shift.demo.state.tills.set(BEACH_TILL, { ...till, id: BEACH_TILL, locationId });
    await shift.handOver('duena@boldo.test', locationId);
    openTill(BEACH_TILL, locationId);
  },
};

/** What people have read on the way. */
let said: string[];

/** The first way that works for whoever stands there, in the order in which people try them. */
async function endIt(terminal: Terminal): Promise<string> {
  // The money on the cart is read once, before any press. A split is confirmed where part of the
  // sale is known to be paid, with no answer outstanding and no change of the cart since;
  // otherwise the plain charge is pressed.
  const { money } = terminal.current;
  const isSplit = money !== null && !money.isUnanswered && !money.isBeforeChange;
  // A cart attached to an order can just be sent. For others the key order matters, as
  // Object.entries keeps it: charging is tried first, so "saved" in a table also says that
  // charging did not work.
  const ways: Record<string, () => Promise<boolean>> = cart().attachedOrder
    ? { sent: () => terminal.current.checkout.confirmRound() }
    : {
        charged: () => (isSplit ? terminal.current.split.confirm() : terminal.current.charge()),
        saved: () => terminal.current.checkout.openTab(),
      };
  // 20000 covers the largest cart here, 15800 plus 1990, so cash received is not what stops a
  // charge.
  act(() => terminal.current.checkout.setAmountReceived('20000'));
  for (const [way, go] of Object.entries(ways)) {
    // One press may tell of an obstacle, the next may show another, and a third can go through.
    // Three failures in a row move on to the next way, and when no way is left the answer is
    // "stuck".
    for (let presses = 0; presses < 3; presses++) {
      if (await act(go)) return way;
      const problem = terminal.current.checkout.error ?? terminal.current.split.error ?? '';
      said.push(problem);
      // The press returned false, yet the cart is empty: its dishes have gone to an order, and
      // pressing again would have nothing to sell.
      if (cart().items.length === 0) return 'left in its order';
      // Whatever stands in the way can be taken out by who could not have given it.
      if (problem.includes('Quitalo')) act(() => cart().setDiscount(null));
      // Looked up after the press, since an earlier round of the loop may have removed the line
      // already.
      const typed = cart().items.find(({ isOpenPrice }) => isOpenPrice);
      if (problem.includes('precio abierto') && typed) act(() => cart().removeItem(typed.localId));
    }
  }
  return 'stuck';
}

/**
 * Writes each new order as status, sum paid and place. A cart of 15800 with 800 off, charged at
 * its table, reads "COMPLETED 15000 at T3".
 */
const books = () =>
  newOrders().map((order) => {
    const place = order.tableId === tableId('T3') ? ' at T3' : '';
    return `${order.status} ${amountPaid(order)}${place}`;
  });

// Permission checks are a switch of the whole module, turned on once for this file. The rows where
// a waiter may not give a discount or a typed price depend on it.
beforeAll(() => {
  setPermissionEnforcement(true);
  followWorkplace();
});

// The previous shift is ended before a new one starts, so that its cart and orders can't be
// counted here. The messages are emptied too, because endIt appends to them.
beforeEach(async () => {
  await endCheckoutShift();
  await startCheckoutShift(SELLER);
  said = [];
});

/**
 * Leaving out the last member is a claim of its own: the test then falls back on /^$/, so any
 * message on the way fails the row.
 */
type Case = [
  keyof typeof UNDER_WAY,
  keyof typeof NEXT,
  ending: string,
  orders: string[],
  told?: RegExp,
];

// The sums follow from the cart of 15800. A coupon that takes off 10% leaves 14220. A cart that
// has grown after 5000 were paid ends as two orders, the half-paid one and 1990 for the Espresso
// alone. The table T3 is lost in another branch, as it stands in the first one. "CANCELLED 0" is
// the unpaid order that the next person's sale replaces.
it.each<Case>([
  ['a cart', 'the same person', 'charged', ['COMPLETED 15000 at T3']],
  ['a cart', 'a waiter', 'saved', ['PENDING 0 at T3'], /tiene un descuento.*Quitalo/],
  ['a cart', 'somebody with another till', 'charged', ['COMPLETED 15000 at T3']],
  ['a cart', 'somebody in another branch', 'charged', ['COMPLETED 15000']],
  ['a price typed by hand', 'a waiter', 'saved', ['PENDING 0'], /precio abierto necesita la auto/],
  ['a round', 'the same person', 'sent', ['PENDING 0']],
  ['a round', 'a waiter', 'sent', ['PENDING 0']],
  ['a round', 'somebody with another till', 'sent', ['PENDING 0']],
  ['a round', 'somebody in another branch', 'charged', ['PENDING 0', 'COMPLETED 1990']],
  [REFUSED, 'the same person', 'charged', ['COMPLETED 15800']],
  [REFUSED, 'a waiter', 'saved', ['PENDING 0'], /cobra quien maneja la caja/],
  [REFUSED, 'somebody with another till', 'charged', ['CANCELLED 0', 'COMPLETED 15800']],
  [REFUSED, 'somebody in another branch', 'charged', ['CANCELLED 0', 'COMPLETED 15800']],
  [
    'a refused sale with a coupon',
    'somebody with another till',
    'charged',
    ['CANCELLED 0', 'COMPLETED 14220'],
  ],
  // Its order has them, so that nobody has to take them out.
  [
    'a refused sale with a discount and points',
    'a waiter',
    'saved',
    ['PENDING 0'],
    /^En esta sucursal cobra quien maneja la caja/,
  ],
  [HALF_PAID, 'the same person', 'charged', ['COMPLETED 15800']],
  [HALF_PAID, 'a waiter', 'saved', ['PENDING 5000'], /cobra quien maneja la caja/],
  [
    HALF_PAID,
    'somebody with another till',
    'saved',
    ['PENDING 5000'],
    /cobra cada venta quien la tomó/,
  ],
  [
    GROWN,
    'the same person',
    'charged',
    ['PENDING 5000', 'COMPLETED 1990'],
    /ya se pagaron \$5\.000/,
  ],
  [GROWN, 'a waiter', 'saved', ['PENDING 5000', 'PENDING 0'], /ya se pagaron \$5\.000/],
])('%s, and then %s: %s', async (underWay, next, ending, orders, told = /^$/) => {
  // The first terminal is unmounted before the handover. If it stayed, its hook state could carry
  // the sale over, and the test would not show that the stored state is enough.
  await UNDER_WAY[underWay](await openTerminal());
  await act(async () => cleanup());
  await act(NEXT[next]);
  const place = next === 'somebody in another branch' ? BRANCHES.beach : BRANCHES.center;
  const terminal = await openTerminal(place);
  // Checked before anything is pressed: the next person already sees that 5000 are paid, or that
  // nothing is.
  expect(terminal.current.money?.paid ?? 0).toBe([HALF_PAID, GROWN].includes(underWay) ? 5000 : 0);
  expect(await endIt(terminal)).toBe(ending);
  // An order that was replaced may be cancelled after the press has returned, so the books get
  // time to settle.
  await waitFor(() => expect(books()).toEqual(orders));
  expect(said.join(' ')).toMatch(told);
});

// Points are checked ahead of the order. If that came later, the refusal would leave an unpaid
// order behind, and the last line would find it.
it('who may redeem no points is told to take them out before there is an order', async () => {
  await act(NEXT['a waiter']);
  const terminal = await openTerminal();
  act(() => enterPoints(terminal));
  expect(await act(terminal.current.charge)).toBe(false);
  expect(terminal.current.checkout.error).toMatch(/Quitá el canje/);
  expect(books()).toEqual([]);
});

// The map stands in for the toasts on the screen: a notice with the same dedupeKey overwrites the
// one before it. Two entries about paid money would mean that people read an outdated notice
// beside the new one.
it('a half-paid cart that is emptied during an outage leaves one notice: the latest', async () => {
  const notices = new Map<string | undefined, string>();
  const told = () => [...notices.values()].filter((text) => text.includes('pagad'));
  setToastAdapter({
    add({ dedupeKey, title, description }) {
      notices.set(dedupeKey, `${title}. ${description}`);
      return title;
    },
  });
  await UNDER_WAY[HALF_PAID](await openTerminal());
  // The connection has to be gone before the cart is emptied, so that the first notice can just
  // promise to look later. Once it is back, the second one has the 5000 and takes the same place.
  setLine(false);
  act(emptyCart);
  await waitFor(() => expect(told()).toEqual([expect.stringMatching(/cuando haya conexión/)]));
  await act(async () => setLine(true));
  await waitFor(() => expect(told()).toEqual([expect.stringMatching(/tiene \$5\.000 pagados/)]));
});

const PAYMENT = { method: 'POST', path: 'pos-orders/*/payments' };

/**
 * Work that is tied to an order or a payment in its own branch. Unlike most of UNDER_WAY, three of
 * the four leave open whether the service has what was sent.
 */
const BOUND_TO_BRANCH = {
  [HALF_PAID]: UNDER_WAY[HALF_PAID],
  'a payment without an answer': (terminal: Terminal) =>
    killOver({ ...PAYMENT, lose: 'answer' }, terminal.current.charge),
  async 'a gift card without an answer'(terminal: Terminal) {
    act(() => terminal.current.checkout.selectMethod(paymentMethodId('Gift card')));
    act(() => terminal.current.checkout.setGiftCardCode(SAMPLE_CARDS.full));
    // The requests are lost on the way there, nine times, so the charge fails however often it is
    // repeated. The switches are cleared afterwards, or the rest of the case would lose its
    // payments as well.
    switches().add({ ...PAYMENT, times: 9, lose: 'request' });
    expect(await act(terminal.current.charge)).toBe(false);
    switches().clear();
  },
  async 'a round without an answer'(terminal: Terminal) {
    await UNDER_WAY['a round'](terminal);
    // The service adds the dish, but the tablet doesn't hear of it. A later attempt has to find
    // that out instead of adding it again.
    switches().add({ path: 'pos-orders/*/modify', lose: 'answer' });
    expect(await act(terminal.current.checkout.confirmRound)).toBe(false);
  },
};

describe('a payment without an answer, and then somebody with another till', () => {
  // Collects the till of each completed payment, so a payment booked twice shows up as a second
  // entry.
  const tillsPaid = () =>
    newOrders().flatMap(({ payments }) =>
      payments.filter(({ status }) => status === 'COMPLETED').map(({ sessionId }) => sessionId),
    );
  // With "answer" the service has the payment and the tablet doesn't know; with "request" the
  // payment never got there. The setting is turned on after the handover, because that entry of
  // NEXT turns it off.
  async function takeOver(lose: 'request' | 'answer') {
    const first = await openTerminal();
    await killOver({ ...PAYMENT, lose }, first.current.charge);
    await act(NEXT['somebody with another till']);
    const { settings } = shift.demo.state.branches.get(BRANCHES.center) ?? {};
    Object.assign(settings ?? {}, { allowCrossCashierSettlement: true });
    return openTerminal();
  }

  // The next person's charge finds the earlier payment and returns true. It stays on the sample
  // till, although another till is open by now.
  it('counts where it was made, once the service has it', async () => {
    const terminal = await takeOver('answer');
    expect(await act(terminal.current.charge)).toBe(true);
    expect(tillsPaid()).toEqual([SAMPLE_TILL]);
  });

  // Here the service has no payment, so it can't tell who holds the money, and somebody has to be
  // asked.
  it.each([
    ['the colleague', true, SAMPLE_TILL],
    ['whoever sells now', false, OWN_TILL],
  ])('is booked for %s, who has the money', async (_who, isColleague, till) => {
    const terminal = await takeOver('request');
    expect(await act(terminal.current.charge)).toBe(false);
    // False means that the charge stopped at this question, not that it failed. Answering it
    // finishes the sale.
    const { moneyQuestion } = terminal.current.checkout;
    expect(moneyQuestion).toMatchObject({ colleague: { name: 'Matías Soto' }, sum: 15_800 });
    expect(await act(async () => moneyQuestion?.answer(isColleague))).toBe(true);
    await flushOffline();
    // If the colleague has the money, the sale waits in the queue under their name, as it can't be
    // booked on the till that is open. Otherwise it is booked on the present till and nothing
    // waits.
    expect(await queued()).toMatchObject(
      isColleague
        ? [
            {
              soldBy: { name: 'Matías Soto' },
              order: { waiterId: memberId(SELLER) },
              obstacle: 'other till',
            },
          ]
        : [],
    );
    // The colleague's return clears the obstacle. In the other case the queue is empty, and this
    // shows that nothing is booked a second time.
    await act(() => shift.handOver(SELLER));
    await flushOffline();
    expect(tillsPaid()).toEqual([till]);
    expect(newOrders()).toMatchObject([{ sessionId: till }]);
  });
});

it.each([
  ['slow', { ...PAYMENT, delayMs: 300 }],
  ['without an answer', { path: 'pos-orders', times: 9, delayMs: 200, lose: 'answer' } as const],
])('a charge that is %s at sign-out ends on the till of whoever pressed', async (_case, fault) => {
  // The function is taken out before signing out, so the charge belongs to the person who pressed.
  const { charge } = (await openTerminal()).current;
  switches().add(fault);
  await act(async () => {
    // The promise is kept without await, so that leaving and the handover happen while the charge
    // is on its way. Awaiting it here would finish the sale before anybody left.
    const charging = charge();
    await leaveBusiness();
    await NEXT['somebody with another till']();
    expect(await charging).toBe(true);
  });
  switches().clear();
  // What could not be sent ends up in the queue, and goes out when the seller is back. The one
  // payment expected says that it was not made twice.
  await act(() => shift.handOver(SELLER));
  await flushOffline();
  expect(newOrders()).toMatchObject([{ payments: [{ sessionId: SAMPLE_TILL }] }]);
});

it.each<[keyof typeof BOUND_TO_BRANCH, ending: string, orders: string[]]>([
  [HALF_PAID, 'charged', ['COMPLETED 15800']],
  ['a payment without an answer', 'charged', ['COMPLETED 15800']],
  ['a gift card without an answer', 'charged', ['COMPLETED 15800']],
  ['a round without an answer', 'sent', ['PENDING 0']],
])('%s waits for its own branch while another one sells', async (underWay, ending, orders) => {
  await BOUND_TO_BRANCH[underWay](await openTerminal());
  await act(async () => cleanup());
  await act(NEXT['somebody in another branch']);
  const elsewhere = await openTerminal(BRANCHES.beach);
  // The cart of the first branch must not show up here, neither its dishes nor its money, or this
  // branch would charge for them.
  expect([cart().items, elsewhere.current.money]).toEqual([[], null]);
  addLine('Espresso', '1990.00');
  expect(await act(elsewhere.current.charge)).toBe(true);
  expect(cart().items).toEqual([]);
  await act(async () => cleanup());

  // Dishes that nobody sent come along, and are sold first.
  addLine('Espresso', '1990.00');
  // The Espresso was put in the cart at the beach, after the sale there. It is the second 1990 in
  // the books.
  await act(() => shift.handOver(SELLER));
  openTill(SAMPLE_TILL, BRANCHES.center);
  const terminal = await openTerminal();
  expect(await act(terminal.current.charge)).toBe(true);
  // Once the dishes that came along are sold, the cart that waited for this branch takes their
  // place.
  await waitFor(() => expect(cart().items).toHaveLength(1));
  expect(terminal.current.money?.paid ?? 0).toBe(underWay === HALF_PAID ? 5000 : 0);
  expect(await endIt(terminal)).toBe(ending);
  // The order that waited was made first, so it leads the list, followed by the two sales of 1990.
  expect(books()).toEqual([...orders, 'COMPLETED 1990', 'COMPLETED 1990']);
  // For the round, two lines are the dish saved at first and the Espresso once. A blind second
  // attempt would make three.
  expect(newOrders()[0]?.items).toHaveLength(underWay === 'a round without an answer' ? 2 : 1);
});

/**
 * Each entry prepares its sale and hands back the function to press instead of pressing it, so the
 * test can look at the result of the press itself.
 */
const SOLD_ALONE = {
  async 'a sale in cash'(terminal: Terminal) {
    act(() => terminal.current.checkout.selectMethod(paymentMethodId('Efectivo')));
    act(() => terminal.current.checkout.setAmountReceived('20000'));
    return terminal.current.charge;
  },
  'a sale by card': async (terminal: Terminal) => terminal.current.charge,
  async 'a shared sale'(terminal: Terminal) {
    shareOut(terminal);
    return terminal.current.split.confirm;
  },
  'a tab': async (terminal: Terminal) => terminal.current.checkout.openTab,
};

type Queued = [keyof typeof SOLD_ALONE, keyof typeof NEXT, becomes: 'sent' | 'kept'];

/**
 * The table multiplies these kinds with five handovers, so a new entry in SOLD_ALONE is tested
 * against each of them without further rows.
 */
const kinds = Object.keys(SOLD_ALONE) as (keyof typeof SOLD_ALONE)[];

it.each<Queued>([
  ['a sale in cash', 'somebody with another till who may not read how the branch sells', 'kept'],
  ...kinds.flatMap((kind): Queued[] => [
    [kind, 'the same person', 'sent'],
    // An account has no money that could be missing in anybody's drawer.
    [kind, 'a waiter', kind === 'a tab' ? 'sent' : 'kept'],
    [kind, 'somebody with another till', kind === 'a tab' ? 'sent' : 'kept'],
    [kind, 'somebody on the next shared till', 'sent'],
    [kind, 'somebody in another branch', 'sent'],
  ]),
])('%s that waits for the network, and then %s: %s', async (kind, next, becomes) => {
  // The terminal opens with a connection, because it has to read settings and methods. The press
  // returns true without one, as the sale is queued.
  const terminal = await openTerminal();
  setLine(false);
  const sell = await SOLD_ALONE[kind](terminal);
  expect(await act(sell)).toBe(true);
  setLine(true);
  await act(async () => cleanup());
  await act(NEXT[next]);
  await flushOffline();
  const left = await queued();
  const inBooks = [kind === 'a tab' ? 'PENDING 0' : 'COMPLETED 15800'];
  // All of it or nothing: what arrived unpaid would be charged again.
  expect([left.length, books()]).toEqual(becomes === 'sent' ? [0, inBooks] : [1, []]);
  // A sale that was kept has to say why. For an empty queue this holds by itself.
  expect(left.every(({ error }) => error)).toBe(true);

  // Whatever was held back goes out once the seller is there again, and what had been sent isn't
  // sent twice: both end in the same books.
  await act(() => shift.handOver(SELLER));
  await flushOffline();
  expect([await queued(), books()]).toEqual([[], inBooks]);
});
