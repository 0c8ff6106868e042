/*
 * Drives the checkout against a demo service and checks that a cart saved for a table with an open
 * account lands there once, with its notes, discount, payment and kitchen ticket. A shared setup
 * restarts the shift before each test, empties the recorders for notices and kitchen tickets, and
 * seats the cart at table 2. Tests then open the checkout, usually meet the prompt about the taken
 * table, and join the account while switches lose a request or an answer, cut the line or kill the
 * app. The results are read from the demo's own state, the offline queue and the recorders, so the
 * order of arming a switch, acting and flushing decides what a test proves.
 */
import { act, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { openOrdersAt, seatOrder } from '#demo/flows/orderBook';
import { amountPaid, totalsOf } from '#demo/flows/pricing';
import { BRANCHES } from '#demo/seed/businesses';
import { tableId } from '#demo/seed/floor';
import { itemId } from '#demo/seed/inventory';
import { orderAt, payInCash } from '#demo/seed/staff';
import {
  addLine,
  cart,
  killOver,
  newOrders,
  type OpenCheckout,
  openCheckout,
  queued,
  restartCheckoutShift,
  sendQueued,
  setLine,
  shift,
  switches,
} from '#tests/checkoutShift';
import { setClockAhead } from '#tests/setClockAhead';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { knownSeat } from '@/domain/room/tables/knownSeat';
import { openOrdersQuery, tablesQuery } from '@/domain/room/tables/tableQueries';
import { tellOfNewAccount } from '../offline-queue/fitting/tellOfNewAccount';
import { setTicketHandOn } from '../offline-queue/kitchen/handOnTicket';
import { flushOffline } from '../offline-queue/sending/offlineQueue';
import { send } from '../requests/send';
import { emptyCart } from './given-up/giveUpCart';
import { checkoutApproval } from './on-screen/checkoutStore';

/* A service that adds what is sent for a table to the account that is open there, as table 2 has one. */

const ORDER = { method: 'POST', path: 'pos-orders' };
const DISCOUNT = { method: 'POST', path: 'pos-orders/*/adjustments' };
const PIN = '8642';

let notices: AddToastOptions[] = [];
let cooked: string[] = [];
/** Whether the kitchen may have them already. */
let doubts: unknown[] = [];
/**
 * Time carried by the latest ticket that had one; a ticket without it leaves the earlier value in
 * place.
 */
let sentAt: string | undefined;

beforeEach(async () => {
  await restartCheckoutShift('caja@boldo.test');
  shift.demo.settings.joinsOpenOrders = true;
  notices = [];
  cooked = [];
  doubts = [];
  sentAt = undefined;
  // `push` returns the new length, so each notice gets a distinct id within a test: '1', '2' and
  // so on.
  setToastAdapter({ add: (notice) => String(notices.push(notice)) });
  setTicketHandOn(async ({ dishes, repeated, ...ticket }) => {
    doubts.push(repeated);
    sentAt = ticket.sentAt ?? sentAt;
    cooked.push(...dishes.items.map((dish) => `${dish.quantity} ${dish.productNameSnapshot}`));
  });
  // From here the tests count on a cart of 2 Barros Luco at 7900 each, 15 800 in total, and on an
  // account that already holds the two lunch lines.
  cart().setTable(tableId('2'), '2');
});

/**
 * Looked up anew on every call, so it is whichever order is open first at table 2 at that moment;
 * once the account is paid or moved, a later call need not give the same one.
 */
const account = () => found(openOrdersAt(shift.demo.state, tableId('2'))[0], 'the account');
const dishes = () => account().items.map((item) => `${item.quantity} ${item.productNameSnapshot}`);
const LUNCH = ['2 Pastel de choclo', '2 Jugo natural'];

/**
 * What a till without a network passes when it knows that the table is taken but not by which
 * account.
 */
const TAKEN = { isTaken: true, accountIds: [] };

const LOOK = 'Revisá la cuenta de la mesa 2';
const anHourAgo = () => new Date(Date.now() - 3_600_000).toISOString();

/** As it is in the cart. */
const sandwich = () => ({
  ...found(orderAt(shift.demo, null, [['Barros Luco', 1]]).items[0], 'the dish'),
  notes: 'sin sal',
});

/** As people do who read that the table has an account. */
async function save(checkout: OpenCheckout) {
  const { openTab } = checkout.current;
  if (await act(() => openTab())) return true;
  if (!checkout.current.joinTablePrompt) return false;
  return act(() => openTab({ joinExisting: true }));
}

it.each([
  ['at once', true],
  ['after an outage', false],
])(
  'an allergy that was noted for the whole order reaches its cooks %s',
  async (_when, isOnline) => {
    cart().updateNotes('Alergia al maní');
    const checkout = await openCheckout();
    if (isOnline) expect(await save(checkout)).toBe(true);
    else {
      setLine(false);
      // Offline there is no prompt to answer, so the seat is handed over directly and the order
      // waits until `sendQueued`.
      expect(await act(() => checkout.current.openTab({ seat: TAKEN }))).toBe(true);
      await sendQueued();
    }
    const notes = account().items.map((item) => item.notes);
    // The note for the whole order goes in front of the dish's own, and only on the lines this
    // cart brings. The lunch lines were on the account before and keep null.
    expect(notes).toEqual([...LUNCH.map(() => null), 'Alergia al maní · sin sal']);
  },
);

it('takes off the account what was on the screen, which a manager approves', async () => {
  cart().setDiscount({ mode: 'PERCENT', value: 60, reason: 'Atraso' });
  const before = Number(totalsOf(account()).total);
  const checkout = await openCheckout();
  // False here means that the save waits for approval. `submitPin` then carries the same save to
  // its end, which is why it returns true and no second save follows.
  expect(await save(checkout)).toBe(false);
  expect(checkout.current.approvalAsker).toBe('save');
  expect(await act(() => checkoutApproval.submitPin(PIN))).toBe(true);
  expect(dishes()).toEqual([...LUNCH, '2 Barros Luco']);
  // 60 % of the cart's 15 800 is 9480, so the account grows by 6320. The lunch that was there
  // before is not discounted.
  expect(Number(totalsOf(account()).total)).toBe(before + 15_800 - 9480);
  const approval = shift.demo.switches.received.find(({ path }) => path === 'pos/approve-action');
  // The percentage is approved as a fixed amount; a percentage would reach the lunch lines too,
  // once the cart is part of the account.
  expect(approval?.body).toMatchObject({ context: { mode: 'FIXED', value: 9480 } });
});

it('a percentage leaves out what a colleague adds while a manager is fetched for it', async () => {
  cart().setTable(tableId('T3'), 'T3');
  cart().setDiscount({ mode: 'PERCENT', value: 60, reason: 'Atraso' });
  const checkout = await openCheckout();
  // Table T3 needs no joining: the order is already placed at this point, and only its discount
  // waits for the manager.
  expect(await act(() => checkout.current.openTab())).toBe(false);
  const order = found(newOrders()[0], 'the order');
  order.items.push(...orderAt(shift.demo, null, [['Pastel de choclo', 4]]).items);
  // Taken after the colleague's four dishes are on the order, so the check fails if the 60 % is
  // worked out over them as well: the total may fall by 9480 and no more.
  const before = Number(totalsOf(order).total);
  expect(await act(() => checkoutApproval.submitPin(PIN))).toBe(true);
  expect(Number(totalsOf(order).total)).toBe(before - 9480);
});

it.each([
  ['is paid', () => payInCash(shift.demo, account()), 1],
  ['stays open beside it', () => Object.assign(shift.demo.settings, { joinsOpenOrders: false }), 0],
])(
  'people hear of a new account where that of its table %s, or not',
  async (_what, happen, told) => {
    const checkout = await openCheckout();
    expect(await act(() => checkout.current.openTab())).toBe(false);
    // The account changes between the prompt and the answer to it. Either way the join ends in a
    // new order at table 2, but only in the paid case is the old account closed, which is what the
    // notice says.
    happen();
    const { openTab } = checkout.current;
    expect(await act(() => openTab({ joinExisting: true }))).toBe(true);
    const [order] = newOrders();
    expect(order).toMatchObject({ tableId: tableId('2'), status: 'PENDING' });
    const news = () =>
      notices.filter(({ title }) => /^La cuenta .* ya estaba cerrada$/.test(title));
    // With `told` at 0 this passes at once, before a late notice could arrive. The awaited call
    // below closes that gap: it runs the look to its end, so the count must be 2 or still 0.
    await waitFor(() => expect(news()).toHaveLength(told));
    // The same look once more, to its end.
    const placed = { orderId: order?.id ?? '', tableId: tableId('2'), tableLabel: '2' };
    await tellOfNewAccount(send, { ...placed, locationId: null });
    expect(news()).toHaveLength(2 * told);
  },
);

it.each([
  ['its answer is lost', {}],
  ['a gate turns people away after the work', { answer: { status: 429 } }],
])('is there once where %s', async (_what, answer) => {
  const checkout = await openCheckout();
  expect(await act(() => checkout.current.openTab())).toBe(false);
  // The service does the work and only the answer goes missing, so a plain repeat would put the
  // dishes on the account twice. The second case answers 429 after the work, which must not be
  // read as proof that nothing was done.
  switches().add({ ...ORDER, lose: 'answer', ...answer });
  const { openTab } = checkout.current;
  const isSaved = await act(() => openTab({ joinExisting: true }));
  // The join may recover by itself or report a failure; in the latter case people save again. Both
  // ways must end with one set of dishes and an empty cart.
  if (!isSaved) expect(await save(checkout)).toBe(true);
  expect(dishes()).toEqual([...LUNCH, '2 Barros Luco']);
  expect(newOrders()).toEqual([]);
  expect(cart().items).toEqual([]);
});

it.each([
  ['at the till', true],
  ['from the queue', false],
])('is there once where it has taken the last of a dish, %s', async (_where, isUp) => {
  shift.demo.settings.judgesRepeatedOrders = true;
  // Stock is taken when the order is placed and a shortage blocks it. The first sending uses up
  // the fish, so its repeat meets a shortage that it caused itself and must still count as done.
  shift.setBranch({ inventoryBlockOnInsufficient: true, inventoryDeductionTrigger: 'ON_ORDER' });
  const fish = shift.demo.state.inventoryItems.get(itemId('Reineta'));
  Object.assign(found(fish, 'the fish'), { quantityOnHand: '2' });
  cart().clearOrder();
  addLine('Ceviche de reineta', '8900.00', 5);
  cart().setTable(tableId('2'), '2');
  const checkout = await openCheckout();
  if (isUp) expect(await act(() => checkout.current.openTab())).toBe(false);
  setLine(isUp);
  const { openTab } = checkout.current;
  const loseAnswer = () => switches().add({ ...ORDER, lose: 'answer' });
  if (isUp) loseAnswer();
  expect(await act(() => openTab({ joinExisting: true }))).toBe(true);
  setLine(true);
  // The answer has to get lost on the sending that reaches the service. At the till that is
  // `openTab`, so the switch is armed before it; from the queue it is the flush, so it is armed
  // once the line is back.
  if (!isUp) loseAnswer();
  await flushOffline();
  expect(await queued()).toEqual([]);
  expect(dishes()).toEqual([...LUNCH, '5 Ceviche de reineta']);
});

describe('where the app died over it,', () => {
  let checkout: OpenCheckout;
  beforeEach(async () => {
    cart().updateNotes('Alergia al maní');
    checkout = await openCheckout();
    expect(await act(() => checkout.current.openTab())).toBe(false);
    const { openTab } = checkout.current;
    // The service has put the dishes on the account, but the app dies before it learns so. The
    // reopened checkout starts with a cart that still holds them.
    await killOver({ ...ORDER, lose: 'answer' }, () => openTab({ joinExisting: true }));
    checkout = await openCheckout();
    // Drops what was cooked before the restart, so the tests below see only what the recovery
    // hands to the kitchen.
    cooked = [];
  });
  // However a test goes on, the lost sending must stand on the account once, right after the
  // lunch.
  afterEach(() => expect(dishes().slice(0, 3)).toEqual([...LUNCH, '2 Barros Luco']));

  it.each([
    ['as for a free table', undefined],
    ['for the account that people see there', { joinExisting: true }],
  ])('and a dish was added since, that alone is sent, %s', async (_where, place) => {
    addLine('Espresso', '1990.00');
    // False although nothing failed: the dishes found on the account leave the cart and go to the
    // kitchen, and people are told before the rest is sent. The Espresso follows with the next
    // save, so it is not cooked yet.
    expect(await act(() => checkout.current.openTab(place))).toBe(false);
    expect(checkout.current.error).toBe(
      'Lo que enviaste ya está en la cuenta de la mesa 2: se cobra ahí. En el carrito queda solo lo demás.',
    );
    expect(cooked).toEqual(['2 Barros Luco']);
    expect(await save(checkout)).toBe(true);
    expect(dishes()).toEqual([...LUNCH, '2 Barros Luco', '1 Espresso']);
  });

  it('and the next try is refused, each is there once with what was added since', async () => {
    // The refused repeat says nothing about the first try, which did land. The save after it
    // therefore settles the old dishes and returns false, and only the third one sends the
    // Espresso.
    switches().add({ ...ORDER, answer: { status: 422 } });
    expect(await save(checkout)).toBe(false);
    addLine('Espresso', '1990.00');
    expect(await save(checkout)).toBe(false);
    expect(await save(checkout)).toBe(true);
    expect(dishes()).toEqual([...LUNCH, '2 Barros Luco', '1 Espresso']);
  });

  it('and a dish was added since, without a network, each is there once', async () => {
    addLine('Espresso', '1990.00');
    setLine(false);
    const saveOffline = () => act(() => checkout.current.openTab({ seat: TAKEN }));
    // Nobody can look at the account now, so the earlier sending goes into the queue as it was and
    // leaves the cart. The second call queues the Espresso separately, and the service must not
    // add the first part again.
    expect(await saveOffline()).toBe(false);
    expect(checkout.current.error).toBe(
      'Lo que enviaste para la cuenta de la mesa 2 quedó guardado y se sube solo. En el carrito queda solo lo demás.',
    );
    expect(cooked).toEqual(['2 Barros Luco']);
    expect(await saveOffline()).toBe(true);
    await sendQueued();
    expect(dishes()).toEqual([...LUNCH, '2 Barros Luco', '1 Espresso']);
    // Its paper may be as old as the first try.
    expect(sentAt).toBeDefined();
  });

  it('and the cart is charged, it goes to the kitchen, and nobody pays for it alone', async () => {
    // The dishes are already part of the account, so charging the cart would take money for them
    // apart from it. The charge stops, the cart is emptied and the kitchen gets its ticket.
    expect(await act(() => checkout.current.checkout())).toBe(false);
    expect(checkout.current.error).toMatch(/^Lo que enviaste ya está en la cuenta de la mesa 2/);
    expect([cart().items, cooked]).toEqual([[], ['2 Barros Luco']]);
  });

  it('and the cart is charged without a network, its money counts for the account', async () => {
    setLine(false);
    // The service had it, and nobody can look.
    expect(await act(() => checkout.current.checkout())).toBe(true);
    await sendQueued();
    // The cash taken offline becomes a part payment of 15 800 on the joined account. The lunch is
    // still owed, so the account stays PENDING, and no separate order arises for the money.
    expect(amountPaid(account()).toNumber()).toBe(15_800);
    expect([account().status, newOrders()]).toEqual(['PENDING', []]);
  });

  it.each([
    ['it goes to the kitchen', 'El pedido sigue en la cuenta de la mesa 2', ['2 Barros Luco']],
    ['people look at the account where that had the same before', LOOK, []],
  ])('and the cart is emptied, %s', async (_what, title, made) => {
    // With every line an hour old, equal dishes may have been there before this cart was sent.
    // They prove nothing, so nothing is cooked and people are asked to look.
    if (title === LOOK) for (const item of account().items) item.createdAt = anHourAgo();
    await act(async () => emptyCart());
    await waitFor(() => expect(notices).toContainEqual(expect.objectContaining({ title })));
    expect(cooked).toEqual(made);
  });

  it.each([
    ['emptied', async () => emptyCart()],
    [
      'saved without a network',
      async () => {
        setLine(false);
        await checkout.current.openTab({ seat: TAKEN });
        await sendQueued();
      },
    ],
    [
      'charged without a network',
      async () => {
        setLine(false);
        await checkout.current.checkout();
        await sendQueued();
      },
    ],
  ])('and the cart is %s later, its paper may be as old as the first try', async (_how, end) => {
    const triedBy = Date.now();
    // Three minutes pass between the first try and its end, far enough apart to tell the two times
    // from each other.
    const clock = setClockAhead(180_000);
    await act(end);
    await waitFor(() => expect(cooked).toEqual(['2 Barros Luco']));
    // The ticket must carry the time of the first try, not that of the recovery. Without any time
    // the parse gives NaN, which fails the comparison too.
    expect(Date.parse(sentAt ?? '')).toBeLessThanOrEqual(triedBy);
    clock.mockRestore();
  });

  it('and it is saved for another table, people look at the account', async () => {
    act(() => cart().setTable(tableId('T3'), 'T3'));
    // The cart goes to T3 as a new order, while the dishes of the first try are still on table 2.
    // The app does not take them off; it sends people to look.
    expect(await save(checkout)).toBe(true);
    expect(notices).toContainEqual(expect.objectContaining({ title: LOOK }));
    expect(newOrders()).toMatchObject([{ tableId: tableId('T3'), status: 'PENDING' }]);
  });
});

it('the account of the next guests is not taken for one that has them, and keeps its prices', async () => {
  cart().setDiscount({ mode: 'FIXED', value: 1000, reason: null });
  let checkout = await openCheckout();
  expect(await act(() => checkout.current.openTab())).toBe(false);
  const { openTab } = checkout.current;
  await killOver({ ...ORDER, lose: 'answer' }, () => openTab({ joinExisting: true }));
  checkout = await openCheckout();
  payInCash(shift.demo, account());
  const next = orderAt(shift.demo, '2', [['Barros Luco', 2]]);
  // Ten minutes after the lost try, so this account cannot be the one that received it, though it
  // has the same two dishes.
  next.createdAt = new Date(Date.now() + 600_000).toISOString();
  expect(await save(checkout)).toBe(true);
  // 2 × 7900 in full: the discount of 1000 must not land on the next guests. The notice below says
  // that it is missing instead.
  expect(totalsOf(next).total).toBe('15800.00');
  const title = expect.stringMatching(/^Falta el descuento de \$1\.000/);
  expect(notices).toContainEqual(expect.objectContaining({ title }));
});

describe('where it got lost, and a colleague has added the same in that minute,', () => {
  let checkout: OpenCheckout;
  beforeEach(async () => {
    checkout = await openCheckout();
    expect(await act(() => checkout.current.openTab())).toBe(false);
    const { openTab } = checkout.current;
    // Here the request itself is lost, so the service never had the dishes, unlike a lost answer.
    await killOver({ ...ORDER, lose: 'request' }, () => openTab({ joinExisting: true }));
    checkout = await openCheckout();
    // Equal to the cart's dish down to its note, so the account looks just as if the lost sending
    // had arrived.
    account().items.push({ ...sandwich(), quantity: 2 });
    cooked = [];
  });

  it('both are there once it is saved again', async () => {
    expect(await save(checkout)).toBe(true);
    // The colleague's 2 and the cart's 2 share one line. A total of 2 would mean that the
    // colleague's were taken for the cart's.
    expect(dishes()).toEqual([...LUNCH, '4 Barros Luco']);
  });

  it('the kitchen reads that it may have it already once the cart is emptied', async () => {
    await act(async () => emptyCart());
    // An equal dish on the account does not show whose it is. The ticket is handed on anyway,
    // marked 'perhaps', so that the dishes are not left unmade.
    await waitFor(() => expect([cooked, doubts]).toEqual([['2 Barros Luco'], ['perhaps']]));
  });
});

describe('where its discount is refused', () => {
  beforeEach(() => cart().setDiscount({ mode: 'PERCENT', value: 60, reason: 'Atraso' }));
  const isMissing = expect.objectContaining({
    title: expect.stringMatching(/^Falta el descuento de \$[\d.]+ en la cuenta de la mesa 2$/),
  });

  it('it is saved without that once nobody comes to approve it', async () => {
    const checkout = await openCheckout();
    expect(await save(checkout)).toBe(false);
    // Giving up the approval finishes the save instead of undoing it: the dishes stay on the
    // account at full price and a notice names the missing discount.
    expect(await act(() => checkoutApproval.cancel())).toBe(true);
    expect(notices).toContainEqual(isMissing);
    expect(cart().items).toEqual([]);
    expect(dishes()).toEqual([...LUNCH, '2 Barros Luco']);
  });

  it.each([
    ['has other dishes', () => account().items, [...LUNCH, '2 Barros Luco']],
    ['has the same, on one line', () => [sandwich()], ['3 Barros Luco']],
    ['is empty after a check-in', () => [], ['2 Barros Luco']],
  ])('an account that %s outlives the cart', async (_what, itemsBefore, left) => {
    account().items = itemsBefore();
    let checkout = await openCheckout();
    expect(await act(() => checkout.current.openTab())).toBe(false);
    const { openTab } = checkout.current;
    // The dishes have landed and only the discount request is lost. Emptying the cart must then
    // leave the account open with its dishes, even where the cart's are the only ones on it.
    await killOver({ ...DISCOUNT, lose: 'request' }, () => openTab({ joinExisting: true }));
    checkout = await openCheckout();
    cooked = [];
    await act(async () => emptyCart());
    expect(notices).toContainEqual(isMissing);
    expect(cooked).toEqual(['2 Barros Luco']);
    expect(account().status).toBe('PENDING');
    expect(dishes()).toEqual(left);
  });
});

it('a colleague’s equal dish is not given away as a change of prices', async () => {
  account().items = [];
  let checkout = await openCheckout();
  expect(await act(() => checkout.current.openTab())).toBe(false);
  const { openTab } = checkout.current;
  await killOver({ ...ORDER, lose: 'answer' }, () => openTab({ joinExisting: true }));
  checkout = await openCheckout();
  setLine(false);
  expect(await act(() => checkout.current.checkout())).toBe(true);
  const [line] = account().items;
  // The colleague adds one more to the same line: 3 × 7900 is 23 700. The queued charge knows only
  // of 2 for 15 800, and must not lower the line to that sum as if the price had changed. 7900
  // stays owed.
  Object.assign(found(line, 'the dish'), { quantity: 3, lineTotal: '23700.00' });
  await sendQueued();
  expect(totalsOf(account()).total).toBe('23700.00');
  expect(amountPaid(account()).toNumber()).toBe(15_800);
});

describe('from the queue', () => {
  beforeEach(() => cart().updateNotes('Alergia al maní'));
  async function saveOffline() {
    // Both queries have to run while the line is up, because `knownSeat` reads the cache.
    // `staleTime: 0` makes the open orders load again even if an earlier copy is cached.
    await queryClient.fetchQuery(tablesQuery(BRANCHES.center));
    await queryClient.fetchQuery({ ...openOrdersQuery(BRANCHES.center), staleTime: 0 });
    const checkout = await openCheckout();
    setLine(false);
    const seat = knownSeat(queryClient, tableId('2'));
    expect(await act(() => checkout.current.openTab({ seat }))).toBe(true);
  }
  async function comeBack() {
    setLine(true);
    await flushOffline();
    // An empty list means that everything went up. `[null]` means that one entry still waits and
    // has no error against it.
    return (await queued()).map(({ error }) => error);
  }

  it('the account is lowered by what was on the screen', async () => {
    cart().setDiscount({ mode: 'PERCENT', value: 10, reason: null });
    const before = Number(totalsOf(account()).total);
    await saveOffline();
    expect(await comeBack()).toEqual([]);
    // 10 % of 15 800 is 1580, so the account grows by 14 220, with the lunch left out of the
    // percentage.
    expect(Number(totalsOf(account()).total)).toBe(before + 15_800 - 1580);
  });

  it('people hear of a new account where a colleague has charged that of its table in that moment', async () => {
    await saveOffline();
    // Used for its side effect: the account is paid just as the order request comes in. Returning
    // false keeps the switch itself from applying, so the service handles the request normally and
    // finds the account closed.
    const when = () => {
      payInCash(shift.demo, account());
      return false;
    };
    switches().add({ ...ORDER, when });
    expect(await comeBack()).toEqual([]);
    switches().clear();
    expect(newOrders()).toMatchObject([{ tableId: tableId('2'), status: 'PENDING' }]);
    const title = 'La cuenta de la mesa 2 ya estaba cerrada';
    expect(notices).toContainEqual(expect.objectContaining({ title }));
  });

  it.each([
    ['stays open', () => {}],
    ['is paid since', () => payInCash(shift.demo, account())],
    ['has moved since', () => seatOrder(shift.demo.state, account(), tableId('T3'))],
    ['has it no more', () => account().items.pop()],
  ])('it is there once where the answer is lost, and its account %s', async (what, happen) => {
    await saveOffline();
    switches().add({ ...ORDER, times: 9, lose: 'answer' });
    // The answers keep getting lost, so the entry stays queued without an error although the
    // dishes are already on the account, as the next check shows.
    expect(await comeBack()).toEqual([null]);
    switches().clear();
    expect(dishes()).toEqual([...LUNCH, '2 Barros Luco']);
    happen();
    expect(await comeBack()).toEqual([]);
    expect(cooked).toEqual(['2 Barros Luco']);
    // The last case pops the line that the cart brought, so the account no longer shows that it
    // arrived. Only then does the ticket carry the doubt; in the other cases the dishes are found,
    // even on a paid or moved account.
    expect(doubts).toEqual([what === 'has it no more' ? 'perhaps' : undefined]);
    expect(newOrders()).toEqual([]);
  });
});
