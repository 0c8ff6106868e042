/*
 * Checks what a sale still owes when its guests may have paid on the web. Each test lets accept
 * place a web order and turn it into a sale, then changes the order, the sale or the service's
 * settings, and compares dueOf after reading the sale again. With salesTellWebPayments off, the
 * sale itself says nothing of the web payment, so it has to be learned from the web order and kept
 * apart from money taken at the till. The later tests do the same while the service is slow, fails
 * or has sent no event.
 */
import { QueryObserver } from '@tanstack/react-query';
import { waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { paymentMethodId, productId, variantId } from '#demo/seed/catalog';
import { put } from '#demo/state';
import { payAsColleague } from '#tests/payAsColleague';
import { setClockAhead } from '#tests/setClockAhead';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { withinLimit } from '@/core/api/timeLimit';
import { lookNow } from '@/core/cache/lookNow';
import { queryClient } from '@/core/cache/queryClient';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { dueOf } from '../orderActions';
import { orderQuery, patchOrderDetailFromList, transitionMutation } from '../orderQueries';
import {
  fetchOrderById,
  fetchOrderToPay,
  fetchPickupOrderByToken,
  modifyOrder,
  searchOrders,
} from '../ordersApi';
import type { PosOrder } from '../types';
import { mayGoReversed } from './mayGoReversed';
import { onlineOrderQuery, onlineOrdersQuery } from './onlineOrderQueries';
import { countWebPayments, paidHere } from './paidOnWeb';

type Shift = Awaited<ReturnType<typeof startTestShift>>;
/**
 * What a test may set on the web order; accept fills in the items when none are given.
 */
type Input = Partial<Parameters<typeof placeOnlineOrder>[1]>;

let shift: Shift;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Gives back the live web order of the demo service, so that setting its paymentStatus later acts
 * like a change nobody was told of. The sale is the plain answer of the convert call, as it was at
 * that moment: its total does not follow later rounds.
 */
async function accept(input: Input) {
  const items = [{ product: 'Barros Luco' }];
  const web = placeOnlineOrder(shift.demo, { items, ...input });
  const sale = await apiClient.post(`online-orders/${web.id}/convert`).json<PosOrder>();
  return { web, sale };
}

/**
 * Adds one line of 1990 to the sale. With the usual web order of 7900 the total becomes 9890.
 */
const addJuice = (id: string) => {
  const item = { productId: productId('Espresso'), variantId: variantId('Espresso'), quantity: 1 };
  return modifyOrder(id, { addItems: [{ ...item, unitPrice: '1990' }] });
};

/**
 * Takes a payment in two steps, as it has to be created before it can be completed. The offlineId
 * is made of sale and amount, so two payments of one amount on the same sale would share it; tests
 * that pay twice use different amounts.
 */
async function pay(id: string, amount: number) {
  const json = {
    paymentMethodId: paymentMethodId('Efectivo'),
    amount,
    offlineId: `${id} ${amount}`,
  };
  const payment = await apiClient
    .post(`pos-orders/${id}/payments`, { json })
    .json<{ id: string }>();
  await apiClient.post(`pos-orders/${id}/payments/${payment.id}/complete`);
}

it.each([true, false])(
  'whoever has paid on the web owes only what was added since, whether the sale tells it (%s) or not',
  async (salesTellWebPayments) => {
    shift.demo.settings.salesTellWebPayments = salesTellWebPayments;
    const { sale } = await accept({ paymentStatus: 'PAID', channel: 'QR', table: 'T3' });
    // Reads the sale by its id, by its code and from a list. The Set folds equal amounts into one,
    // so a result with a single number also proves that all three ways agree.
    const dueNow = async () => {
      const { items } = await searchOrders({ open: true, locationId: sale.locationId, limit: 100 });
      const read = [
        await fetchOrderById(sale.id),
        await fetchPickupOrderByToken(String(sale.qrToken)),
        found(
          items.find(({ id }) => id === sale.id),
          'the sale',
        ),
      ];
      return [...new Set(read.map(dueOf))];
    };
    expect(await dueNow()).toEqual([0]);
    const paid = Number(sale.total);
    // Nothing is due in either case, but paidHere counts only what the sale itself carries: the
    // full total if the sale tells of web payments, otherwise 0.
    expect(paidHere(await fetchOrderById(sale.id))).toBe(salesTellWebPayments ? paid : 0);

    const round = await addJuice(sale.id);
    // 9890 - 7900 = 1990 for the round. Paying 500 leaves 1490, and the next payment of 1490
    // leaves 0.
    const added = Number(round.total) - paid;
    expect([dueOf(round), ...(await dueNow())]).toEqual([added, added]);
    await pay(sale.id, 500);
    expect(await dueNow()).toEqual([added - 500]);
    await pay(sale.id, added - 500);
    expect(await dueNow()).toEqual([0]);
  },
);

it('what guests have paid on the web counts once, though their sale gets it after somebody has looked', async () => {
  shift.demo.settings.salesTellWebPayments = false;
  const { sale } = await accept({ paymentStatus: 'PAID', channel: 'QR', table: 'T3' });
  // This look comes first on purpose: the web payment is now known from the web order, before the
  // sale gets a payment of its own.
  expect(dueOf(await fetchOrderById(sale.id))).toBe(0);
  const sold = found(shift.demo.state.orders.get(sale.id), 'the sale');
  payAsColleague(sold, 'Débito', Number(sale.total));
  // No till has named this payment, which is how the web payment looks once it arrives in the
  // sale.
  Object.assign(sold.payments[0] ?? {}, { offlineId: null });
  await addJuice(sale.id);
  // 9890 - 7900 = 1990. If the amount learned earlier were counted on top of the sale's own
  // payment, nothing would be left to pay.
  expect(dueOf(await fetchOrderById(sale.id))).toBe(1990);
});

it('an event that leaves out what was paid makes no second payment of it', async () => {
  const { sale } = await accept({ paymentStatus: 'PAID' });
  // An undefined amountPaid says nothing about payments. Read as zero, it would let the web
  // payment count a second time and swallow the 1990 of the next round.
  await countWebPayments([{ ...sale, amountPaid: undefined }], 'events');
  expect(dueOf(await addJuice(sale.id))).toBe(1990);
});

it('an event that leaves out what was paid takes away nothing that came in at the till', async () => {
  shift.demo.settings.salesTellWebPayments = false;
  const { sale } = await accept({ paymentStatus: 'PAID' });
  const { total } = await addJuice(sale.id);
  await pay(sale.id, 500);
  const query = orderQuery(sale.id);
  expect(dueOf(await queryClient.fetchQuery(query))).toBe(1490);
  // The patch brings an id and a total but no amountPaid. The cached sale has to keep both the
  // 7900 from the web and the 500 from the till: 9890 - 8400 = 1490.
  patchOrderDetailFromList(queryClient, { id: sale.id, total });
  expect(dueOf(found(queryClient.getQueryData(query.queryKey), 'the sale'))).toBe(1490);
});

it('an answer to a step brings back no debt that was paid on the web', async () => {
  shift.demo.settings.salesTellWebPayments = false;
  const { sale } = await accept({ paymentStatus: 'PAID' });
  const query = orderQuery(sale.id);
  await queryClient.fetchQuery(query);
  const step = { id: sale.id, action: 'ready' };
  // Runs the mutation through the cache without rendering a hook; its own callbacks run all the
  // same and put the answer into the cached sale.
  await queryClient.getMutationCache().build(queryClient, transitionMutation).execute(step);
  expect(queryClient.getQueryData(query.queryKey)).toMatchObject({ status: 'READY' });
  // The service's answer knows of no web payment here, so writing it over the cached sale as it
  // stands would bring back the whole amount.
  expect(dueOf(found(queryClient.getQueryData(query.queryKey), 'the sale'))).toBe(0);
});

// In each of these cases the web order must not lower what is due, even where it reads PAID.
it.each<[string, Input, (sale: PosOrder, web: { paymentStatus: string }) => unknown]>([
  ['what nobody has paid', {}, () => {}],
  ['what was paid at the till, and not the round after it', {}, payAtTill],
  [
    'the same with a discount',
    {},
    async (sale, web) => {
      await takeOff(sale, 1000);
      // The sale in hand still has its total from before the discount, so the amount is lowered
      // here: 7900 - 1000 = 6900 is paid.
      await payAtTill({ ...sale, total: Number(sale.total) - 1000 }, web);
    },
  ],
  [
    'what went back to its guest',
    { paymentStatus: 'PAID' },
    async ({ id }, web) => {
      // Read while the web order is still PAID, so that there is something learned which the
      // refund has to undo.
      await fetchOrderById(id);
      web.paymentStatus = 'REFUNDED';
    },
  ],
])('charges %s', async (_case, input, change) => {
  shift.demo.settings.salesTellWebPayments = false;
  shift.setBranch({ posOrderCompletionMode: 'MANUAL' });
  const { web, sale } = await accept(input);
  await change(sale, web);
  const served = found(shift.demo.state.orders.get(sale.id), 'the sale');
  // Read past fetchOrderById, this is the sale as the service tells it, without anything learned
  // from the web order.
  const raw = await apiClient.get(`pos-orders/${served.id}`).json<PosOrder>();
  // Without this line the test would also pass if both ways found nothing due.
  expect(dueOf(raw)).toBeGreaterThan(0);
  expect(dueOf(await fetchOrderById(sale.id))).toBe(dueOf(raw));
});

/** Some services call a web order paid as soon as its sale is. */
async function payAtTill({ id, total }: PosOrder, web: { paymentStatus: string }) {
  await pay(id, Number(total));
  // Set after the payment at the till and standing for that same money. Counted as a web payment,
  // it would pay for the round that follows.
  web.paymentStatus = 'PAID';
  await addJuice(id);
}

it('a till that hears of a sale late takes what others have charged for another round', async () => {
  shift.demo.settings.salesTellWebPayments = false;
  const { sale } = await accept({ paymentStatus: 'PAID' });
  for (let round = 0; round < 5; round++) await addJuice(sale.id);
  await pay(sale.id, 8000);
  // The total is 7900 + 9950 = 17850, and 7900 came from the web and 8000 at the till, which
  // leaves 1950. The 8000 would cover the web order's 7900, yet that is no proof that it was paid
  // here.
  expect(dueOf(await fetchOrderById(sale.id))).toBe(5 * 1990 - 8000);
});

it.each([
  ['at the till', 'has just heard of it'],
  ['at the till', 'has read it before'],
  ['at a till that the service does not name', 'has read it before'],
  ['to the courier', 'has just heard of it'],
  ['to the courier', 'has read it before'],
])(
  'a second helping that was paid %s is no proof that the first was paid there, too, for who %s',
  async (where, who) => {
    const { settings, state } = shift.demo;
    Object.assign(settings, { salesTellWebPayments: false, ordersFollowCouriers: false });
    // The setting is read off the case's title, so rewording that title changes what the case
    // tests.
    settings.paymentsNameTheirOfflineId = !where.endsWith('not name');
    const { sale } = await accept({ paymentStatus: 'PAID', diningMode: 'DELIVERY' });
    // Without this read, the first look at the sale comes after the second payment, when both
    // helpings are already in it.
    if (who === 'has read it before') await fetchOrderById(sale.id);
    const again = { productId: productId('Barros Luco'), variantId: variantId('Barros Luco') };
    // Costs exactly what the web order did, so the amount alone cannot tell which helping a
    // payment was for.
    const second = { ...again, quantity: 1, unitPrice: '7900' };
    const round = await modifyOrder(sale.id, { addItems: [second] });
    expect(Number(round.total)).toBe(2 * Number(sale.total));
    if (where !== 'to the courier') await pay(sale.id, Number(sale.total));
    else {
      const [sample] = state.deliveries.values();
      // A copy of some seeded trip with its own id, tied to this sale and already delivered, so
      // that the money can have come in at the door.
      const trip = { ...found(sample, 'a trip'), id: 'trip', posOrderId: sale.id };
      put(state.deliveries, { ...trip, status: 'DELIVERED' });
      const sold = found(state.orders.get(sale.id), 'the sale');
      payAsColleague(sold, 'Efectivo', Number(sale.total));
      // No till has named it.
      const atTheDoor = { offlineId: null, createdAt: new Date(Date.now() + 1000).toISOString() };
      // Dated one second ahead, so the payment is later than everything the sale has been through.
      Object.assign(sold.payments[0] ?? {}, atTheDoor);
    }
    // 15800 - 7900 from the web - 7900 for the second helping. Taking the second payment for the
    // first would leave 7900 to be charged again.
    expect(dueOf(await fetchOrderById(sale.id))).toBe(0);
  },
);

it.each<[string, number, Input, (sale: PosOrder, web: { paymentStatus: string }) => unknown]>([
  [
    'the same again, which the service writes into the same line',
    0,
    { paymentStatus: 'PAID' },
    async (sale) => {
      // Total 3980, of which 1990 came from the web and 1990 is paid at the till. There is no new
      // line that would show that something was added.
      addToLine(sale);
      await pay(sale.id, 1990);
    },
  ],
  [
    'more, and gets a dessert on the house',
    0,
    { paymentStatus: 'PAID' },
    async (sale) => {
      await addJuice(sale.id);
      await addJuice(sale.id);
      await pay(sale.id, 3980);
      await addJuice(sale.id);
      // The sale has grown to 7960, and the discount brings it back to 5970, which is 3980 from
      // the till and 1990 from the web.
      await takeOff(sale, 1990);
    },
  ],
  [
    'more, before the sale gets its web payment, and then orders again',
    1990,
    { paymentStatus: 'PAID' },
    async (sale) => {
      await addJuice(sale.id);
      await addJuice(sale.id);
      await pay(sale.id, 3980);
      // From here on the sale itself carries 3980 + 1990 = 5970. The round after it makes the
      // total 7960, so 1990 must be due; counting the web payment once more would hide it.
      payLateOnWeb(sale);
      await addJuice(sale.id);
    },
  ],
  [
    'the web order itself while somebody looks, and then orders again',
    1990,
    {},
    async (sale, web) => {
      // Kept from before the payment, this copy shows nothing paid. Together with a web order that
      // reads PAID it looks like a web payment, although the money came in at the till.
      const readBefore = await apiClient.get(`pos-orders/${sale.id}`).json<PosOrder>();
      await pay(sale.id, 1990);
      web.paymentStatus = 'PAID';
      // Hands in the outdated copy last. Nothing may be credited for it, or the next round of 1990
      // would seem paid.
      await countWebPayments([readBefore], 'sales', true);
      await addJuice(sale.id);
    },
  ],
  [
    'the web order itself after its web payment went back, and then orders again',
    1990,
    { paymentStatus: 'PAID' },
    async (sale, web) => {
      web.paymentStatus = 'REFUNDED';
      // Takes the remembered web payment off the service's record, too, so that the whole 1990 is
      // due again.
      Object.assign(sold(sale), { paidOnWeb: undefined });
      expect(dueOf(await fetchOrderById(sale.id))).toBe(1990);
      await pay(sale.id, 1990);
      // PAID a second time, but now for the money from the till. The round after it is therefore
      // still owed.
      web.paymentStatus = 'PAID';
      await addJuice(sale.id);
    },
  ],
])('who pays at the till for %s owes %d', async (_what, due, input, change) => {
  Object.assign(shift.demo.settings, { salesTellWebPayments: false, leavesOutNulls: true });
  shift.setBranch({ posOrderCompletionMode: 'MANUAL' });
  // No device's clock shows the same as the service's.
  shift.demo.clock.set(new Date(Date.now() + 20_000));
  // Costs 1990, the same as each round that is added. Web order and round cannot be told apart by
  // their amounts.
  const items = [{ product: 'Espresso' }];
  const { web, sale } = await accept({ items, channel: 'QR', table: 'T3', ...input });
  // Whoever charges a sale has seen it before.
  await fetchOrderById(sale.id);
  // Both ways of reading come before the change, so each case starts with what a till has learned
  // and not with a blank one.
  await fetchOrderToPay(sale.id);
  await change(sale, web);
  expect(dueOf(await fetchOrderById(sale.id))).toBe(due);
});

/**
 * Gives the service's own record, not a copy: what a test writes to it is in the next answer.
 */
const sold = ({ id }: PosOrder) => found(shift.demo.state.orders.get(id), 'the sale');

/** One more of its first dish, as some services add it. */
function addToLine(sale: PosOrder) {
  // Changes the line in place, to 2 x 1990 = 3980. That fits only a sale whose first line is a
  // single Espresso.
  const [line] = sold(sale).items;
  Object.assign(line ?? {}, { quantity: 2, lineTotal: '3980.00' });
}

/**
 * Takes a fixed amount off the sale, not a percentage.
 */
const takeOff = ({ id }: PosOrder, value: number) =>
  apiClient
    .post(`pos-orders/${id}/adjustments`, { json: { type: 'DISCOUNT', mode: 'FIXED', value } })
    .json();

function payLateOnWeb(sale: PosOrder) {
  const order = sold(sale);
  payAsColleague(order, 'Débito', 1990);
  // The service's clock and not the device's, as the two are 20 seconds apart in the test that
  // uses this.
  const createdAt = shift.demo.clock.iso();
  // at(-1) is the payment that was just added; earlier ones from the till keep their offlineId.
  Object.assign(order.payments.at(-1) ?? {}, { offlineId: null, createdAt });
}

// If the web order cannot be read, the full 7900 stays due. paidOnWeb keeps two cases apart: null
// if there was a code but the look was refused, undefined if there was no code to look with.
it.each([
  ['reads it by its code', 200, true, { due: 0, paidOnWeb: 7900 }],
  ['is told that it may be paid', 403, true, { due: 7900, paidOnWeb: null }],
  ['is told nothing without a code', 403, false, { due: 7900, paidOnWeb: undefined }],
])('whoever may not see web orders %s', async (_what, status, hasCode, expected) => {
  shift.demo.settings.salesTellWebPayments = false;
  const { sale } = await accept({ paymentStatus: 'PAID' });
  if (!hasCode) Object.assign(shift.demo.state.orders.get(sale.id) ?? {}, { qrToken: null });
  // Switched on only after accept, so that the order is placed and converted without these checks.
  setPermissionEnforcement(true);
  await shift.handOver('garzon@boldo.test');
  if (status !== 200) {
    shift.demo.switches.add({ path: 'online-orders/by-token/*', answer: { status }, times: 9 });
  }
  const read = await fetchOrderById(sale.id);
  // Switched back before the comparison, so that a failed expectation does not leave it on for the
  // tests that follow.
  setPermissionEnforcement(false);
  expect({ due: dueOf(read), paidOnWeb: read.paidOnWeb }).toEqual(expected);
});

it('keeps nobody waiting for long, and knows what it knew before', async () => {
  shift.demo.settings.salesTellWebPayments = false;
  const { sale } = await accept({ paymentStatus: 'PAID' });
  // This read is what teaches the till of the web payment; the next one has only that knowledge to
  // go by.
  expect(dueOf(await fetchOrderById(sale.id))).toBe(0);
  shift.demo.switches.add({ path: 'online-orders**', answer: { status: 503 }, times: 9 });
  expect(dueOf(await fetchOrderById(sale.id))).toBe(0);
});

/**
 * Counted up across tests. In a full run the clock is set 2, 4, 6, 8 and then 10 minutes ahead, so
 * no test starts at a time that another has used.
 */
let minutes = 0;

it.each<[string, (sale: PosOrder) => Promise<unknown>]>([
  ['a list', ({ locationId }) => searchOrders({ open: true, locationId })],
  ['the account of a table', ({ tableId }) => searchOrders({ open: true, tableId })],
  ['an order before it is charged', ({ id }) => lookNow(queryClient, orderQuery(id))],
  ['an order that is handed over', (sale) => mayGoReversed(queryClient, asPaid(sale))],
])('%s waits once for a slow answer about web orders, and never for long', async (_what, read) => {
  setClockAhead(++minutes * 2 * 60_000);
  shift.demo.settings.salesTellWebPayments = false;
  const { sale } = await accept({ paymentStatus: 'PAID', channel: 'QR', table: 'T3' });
  // Replaced as soon as the promise below is created, since its executor runs at once. Calling it
  // later lets all held answers go.
  let answer = () => {};
  const until = new Promise<void>((resolve) => {
    answer = resolve;
  });
  shift.demo.switches.add({ path: 'online-orders**', times: 99, until });
  // The first read may take up to 2.8 seconds, the second only 1.5: having waited once, it must
  // not wait as long again while the service still gives no answer.
  for (const milliseconds of [2800, 1500]) {
    expect(await withinLimit(read(sale), { milliseconds })).toBeTruthy();
  }
  answer();
  // Once the answers come, the web payment has to be found after all; giving up for a while must
  // not become final.
  await waitFor(async () => expect(dueOf(await fetchOrderById(sale.id))).toBe(0));
});

it('looks up the next order after one slow answer, and waits for it before money is taken', async () => {
  setClockAhead(++minutes * 2 * 60_000);
  shift.demo.settings.salesTellWebPayments = false;
  const { sale: first } = await accept({});
  const { web, sale } = await accept({});
  expect(dueOf(await fetchOrderById(sale.id))).toBeGreaterThan(0);
  const slow = { path: 'online-orders**', times: 1, delayMs: 2500 };
  shift.demo.switches.add(slow);
  // Uses up the single slow answer on another order. The read of the second sale must still look
  // up its web order instead of skipping it.
  await fetchOrderById(first.id);
  web.paymentStatus = 'PAID';
  expect(dueOf(await fetchOrderById(sale.id))).toBe(0);

  web.paymentStatus = 'UNPAID';
  // Makes sure that the till knows the order as unpaid again, so that the 0 below can only come
  // from a new look.
  expect(dueOf(await fetchOrderById(sale.id))).toBeGreaterThan(0);
  web.paymentStatus = 'PAID';
  shift.demo.switches.add({ ...slow, delayMs: 1500 });
  // The answer takes 1.5 seconds, and this read has to wait for it, as its result decides what is
  // charged.
  expect(dueOf(await fetchOrderToPay(sale.id))).toBe(0);
});

it('whoever charges a table sees what its guests have paid since, though no event has told', async () => {
  shift.demo.settings.salesTellWebPayments = false;
  const { web, sale } = await accept({ channel: 'QR', table: 'T3' });
  const { locationId, tableId } = sale;
  const listed = onlineOrdersQuery({ branchId: locationId });
  // Leaves a list in the cache that still shows the order as unpaid. The endless gcTime keeps it
  // there though nobody observes it.
  await queryClient.fetchQuery({ ...listed, gcTime: Number.POSITIVE_INFINITY });
  const dueNow = async () => {
    const { items } = await searchOrders({ open: true, locationId, tableId });
    return items.map(dueOf);
  };
  expect(await dueNow()).toEqual([7900]);
  web.paymentStatus = 'PAID';
  // The cached list still says unpaid, so this 0 needs a fresh look at the service.
  expect(await dueNow()).toEqual([0]);
});

it('what somebody finds at one order is so in lists, too, though no event has told', async () => {
  shift.demo.settings.salesTellWebPayments = false;
  const { web, sale } = await accept({ channel: 'QR', table: 'T3' });
  const listed = async () => {
    const { items } = await searchOrders({ open: true, locationId: sale.locationId });
    return items.filter(({ id }) => id === sale.id).map(dueOf);
  };
  expect(await listed()).toEqual([7900]);
  web.paymentStatus = 'PAID';
  expect(dueOf(await fetchOrderById(sale.id))).toBe(0);
  // The look at the single order has to reach the lists as well, or the same sale would show 0 on
  // its page and 7900 in the list.
  expect(await listed()).toEqual([0]);
});

it('a guest who has paid on the web is not charged again, though the service stumbles at the last look', async () => {
  shift.demo.settings.salesTellWebPayments = false;
  const { web, sale } = await accept({});
  const listed = onlineOrdersQuery({ branchId: sale.locationId });
  await queryClient.fetchQuery({ ...listed, gcTime: Number.POSITIVE_INFINITY });
  expect(dueOf(await fetchOrderToPay(sale.id))).toBe(7900);
  web.paymentStatus = 'PAID';
  // Only the request for this one order fails, and only once. The payment has to be learned
  // another way, and the cached list from before must not count as proof that nobody has paid.
  shift.demo.switches.add({ path: `online-orders/${web.id}`, times: 1, answer: { status: 503 } });
  expect(dueOf(await fetchOrderToPay(sale.id))).toBe(0);
});

it('whoever leaves the page of a web order while it is read brings back no debt', async () => {
  shift.demo.settings.salesTellWebPayments = false;
  const { web, sale } = await accept({});
  const kept = { gcTime: Number.POSITIVE_INFINITY };
  const page = { ...onlineOrderQuery(web.id), ...kept };
  await queryClient.fetchQuery(page);
  web.paymentStatus = 'PAID';
  // The list is read after the payment and the page before it, so the cache now holds two answers
  // that contradict each other.
  await queryClient.fetchQuery({ ...onlineOrdersQuery({ branchId: sale.locationId }), ...kept });
  shift.demo.switches.add({ path: `online-orders/${web.id}`, times: 1, delayMs: 500 });
  // Opens the page and with it a new read that takes 500 ms.
  const leave = new QueryObserver(queryClient, page).subscribe(() => {});
  const reading = fetchOrderById(sale.id);
  await pause(200);
  // Leaves 200 ms into that read. When the last observer goes, TanStack Query can cancel the read
  // and restore the earlier state, which here is the unpaid order.
  leave();
  expect(dueOf(await reading)).toBe(0);
  const { items } = await searchOrders({ open: true, locationId: sale.locationId });
  expect(items.filter(({ id }) => id === sale.id).map(dueOf)).toEqual([0]);
});

it('new web orders are looked for by the clock, however often people look at sales', async () => {
  const { sale } = await accept({});
  const query = onlineOrdersQuery({ branchId: sale.locationId });
  // Reads the list every 400 ms, while the loop below looks at a sale about every 100 ms.
  const list = new QueryObserver(queryClient, { ...query, refetchInterval: 400 });
  const stop = list.subscribe(() => {});
  await waitFor(() => expect(list.getCurrentResult().isSuccess).toBe(true));
  const { id } = placeOnlineOrder(shift.demo, { items: [{ product: 'Barros Luco' }] });
  // Fifteen looks take at least 1.5 seconds, enough for several intervals. If each look started
  // the interval anew, it would never run out and the new order would stay unseen.
  for (let look = 0; look < 15; look += 1) {
    await fetchOrderById(sale.id);
    await pause(100);
  }
  expect(list.getCurrentResult().data?.items.map((one) => one.id)).toContain(id);
  // Ends the interval too, which would otherwise go on reading after the test.
  stop();
});

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/**
 * The sale as one whose own payments cover its total, for the case that asks whether it may be
 * handed over.
 */
const asPaid = (sale: PosOrder) => ({ ...sale, amountPaid: sale.total });
