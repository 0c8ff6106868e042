/*
 * Plays through what becomes of orders saved on a phone without network once the line is back,
 * against a demo backend held in memory. A test typically fills the shared cart, saves it with the
 * line down, alters the demo's order book, stock, prices or clock behind the phone's back, and
 * then sends the queue. What is still listed afterwards is what people have to settle, so an empty
 * list means that everything went through. The other half of the proof is read from the demo
 * itself: the dishes on a table's open orders and the orders created. Cart, queue, query cache and
 * demo are shared by the helpers and the test, so the order of the steps matters: whatever the
 * phone should know has to be there before the line is cut.
 */
import { act } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { openOrdersAt, seatOrder } from '#demo/flows/orderBook';
import { totalsOf } from '#demo/flows/pricing';
import { BRANCHES } from '#demo/seed/businesses';
import { componentId, productId, variantId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { itemId } from '#demo/seed/inventory';
import { orderAt, payInCash, receive } from '#demo/seed/staff';
import { put } from '#demo/state';
import {
  addLine,
  cart,
  newOrders,
  type OpenCheckout,
  openCheckout,
  queued,
  setLine,
  setPrice,
  shift,
  switches,
} from '#tests/checkoutShift';
import { queryClient } from '@/core/cache/queryClient';
import { compareClocks, serviceNow } from '@/core/dates/serviceClock';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { ALREADY_SERVED, nextStepOf } from '@/domain/orders/alreadyServed';
import type { PosOrder } from '@/domain/orders/types';
import { knownSeat } from '@/domain/room/tables/knownSeat';
import { openOrdersQuery, tablesQuery } from '@/domain/room/tables/tableQueries';
import { listOfflineSales } from '../offline-queue/decisions/offlineSales';
import { changeOfflineSales, retryOfflineSales } from '../offline-queue/decisions/offlineSalesList';
import { atSameTable, atTable, onOwnBill, served } from '../offline-queue/decisions/waysOut';
import { setTicketHandOn } from '../offline-queue/kitchen/handOnTicket';
import { setPaperRecord } from '../offline-queue/kitchen/paperRecord';
import { flushOffline } from '../offline-queue/sending/offlineQueue';
import type { KitchenTicket } from '../offline-queue/storage/queuedSale';
import { getSyncStore, type SaleChange } from '../offline-queue/storage/syncStore';

/**
 * Read anew at each use, through the shift, so that no helper holds on to the state of an earlier
 * moment.
 */
const state = () => shift.demo.state;
/**
 * Names of the dishes on the table's open orders, in the order of the book. Paid orders drop out,
 * and a quantity doesn't show: two Barros Luco on one line give one name.
 */
const dishesAt = (table: string) =>
  openOrdersAt(state(), tableId(table)).flatMap(({ items }) =>
    items.map(({ productNameSnapshot }) => productNameSnapshot),
  );

/** A phone saves a dish for the table without network. */
async function saveOffline(table: string, beforehand = () => {}) {
  // Tables and open orders have to be in the cache before the line is cut, as knownSeat reads from
  // there what the phone knows of the table. A staleTime of 0 fetches the orders even if a copy is
  // there already.
  await queryClient.fetchQuery(tablesQuery(BRANCHES.center));
  await queryClient.fetchQuery({ ...openOrdersQuery(BRANCHES.center), staleTime: 0 });
  const checkout = await openCheckout();
  act(() => cart().setTable(tableId(table), table));
  setLine(false);
  // Runs with the line already down and before the seat is looked up, so what it changes in the
  // cart or the clock is part of what gets saved.
  beforehand();
  const seat = knownSeat(queryClient, tableId(table));
  expect(await act(() => checkout.current.openTab({ seat }))).toBe(true);
  return checkout;
}

/**
 * Resolves to the sales that are still waiting after one attempt at sending. A failed one needs a
 * decision, while a pending one goes with a later attempt.
 */
async function comeBack() {
  setLine(true);
  await flushOffline();
  return listOfflineSales(await queued());
}

/**
 * Applies one decision to all the sales that are listed. Callers need no flush afterwards: the
 * dishes are on the demo's orders as soon as this resolves.
 */
async function decide(change: SaleChange) {
  await changeOfflineSales(listOfflineSales(await queued()), change);
  return listOfflineSales(await queued());
}

const CEVICHE = 'Ceviche de reineta';
/**
 * Stock alone refuses nothing here: the branch has to block on insufficient stock as well, and
 * Reineta is what the ceviche takes from it.
 */
const sellOut = () => {
  const branch = found(state().branches.get(BRANCHES.center), 'the branch');
  Object.assign(branch.settings, { inventoryBlockOnInsufficient: true });
  Object.assign(found(state().inventoryItems.get(itemId('Reineta')), 'the fish'), {
    quantityOnHand: '0',
  });
};
/**
 * Counted from the moment of the call, so that it lies after any sale the test has saved without
 * shifting the clock.
 */
const anHourLater = () => new Date(Date.now() + 3_600_000).toISOString();

/** Something that happens as a request arrives, which goes on as it is. */
const once = (happen: () => void) => {
  let isOver = false;
  return () => {
    // Answering false means that the switch doesn't match, so the request reaches the demo as
    // usual, but after the event. The flag keeps a second request from setting it off again.
    if (!isOver) happen();
    isOver = true;
    return false;
  };
};

/** What its people see of the order that is left to them. */
const told = (error: string, obstacle: string, unpaid = 15_800, isRepeated = false) => [
  expect.objectContaining({ status: 'failed', error, obstacle, unpaid, isRepeated }),
];

describe('a dish that was saved without network for a table with an account', () => {
  // Looks for the first open order at table 2 on each call. Once that order is paid or seated
  // elsewhere, this no longer finds it, so tests change it through here beforehand.
  const account = () => found(openOrdersAt(state(), tableId('2'))[0], 'the account');

  // The allergy is noted on the account after the phone went offline, so it can't come from the
  // phone. It has to reach both the new order and its line, in front of the "sin sal" that the
  // line had already.
  it('joins that, also where it has moved, and tells its cooks the allergy that stands there', async () => {
    await saveOffline('2');
    account().notes = 'Alergia al maní';
    seatOrder(state(), account(), tableId('T3'));
    expect(await comeBack()).toEqual([]);
    expect(dishesAt('T3')).toEqual(['Pastel de choclo', 'Jugo natural', 'Barros Luco']);
    expect(dishesAt('2')).toEqual([]);
    expect(newOrders()).toMatchObject([
      { notes: 'Alergia al maní', items: [{ notes: 'Alergia al maní · sin sal' }] },
    ]);
  });

  // The sale is made an hour old and marked as served in the store, before the first attempt to
  // send it. Its line then carries the moment of sale and the word not to prepare it, while both
  // allergies stand on the order, for whatever is added later.
  it('is offered to no kitchen once its guests have eaten it, and what they add tells their allergies', async () => {
    await saveOffline('2', () => act(() => cart().updateNotes('Celíaco')));
    account().notes = 'Alergia al maní';
    const [sale] = await queued();
    const createdAt = new Date(Date.now() - 3_600_000).toISOString();
    const eaten = served(atSameTable);
    await getSyncStore().change(sale?.id ?? '', (known) => eaten({ ...known, createdAt }));
    expect(await comeBack()).toEqual([]);
    const [order] = newOrders();
    expect(order?.notes).toBe('Alergia al maní · Celíaco');
    expect(order?.items).toMatchObject([
      { notes: expect.stringMatching(/^Vendido [^·]+ · Ya se sirvió: no preparar · sin sal$/) },
    ]);
    // No next step may be offered for it, or a kitchen screen could still take it up.
    expect(nextStepOf(order as unknown as PosOrder)).toBeUndefined();
  });

  // The guests' note fills the 200 characters by itself, and "Alergia al maní · " would make it
  // 218. The line's note is too long as well: "Ya se sirvió: no preparar · sin sal" has 35
  // characters even without the time of sale, against 30 allowed.
  it('is booked once its guests have eaten it, however much was said of them', async () => {
    await saveOffline('2', () => act(() => cart().updateNotes('Celíaco'.padEnd(200, '.'))));
    account().notes = 'Alergia al maní';
    const isTooLong = ({ body }: { body: unknown }) => {
      const { notes = '', items } = body as { notes?: string; items: { notes: string }[] };
      return notes.length > 200 || items.some((item) => item.notes.length > 30);
    };
    const answer = { status: 422 };
    // Refuses just the bodies that are too long, so the sale gets through as soon as it is sent
    // with shorter notes. Being booked counts for more here than the full text: the allergies give
    // way to the word that it was served.
    switches().add({ method: 'POST', path: 'pos-orders', times: 9, answer, when: isTooLong });
    const [sale] = await queued();
    await getSyncStore().change(sale?.id ?? '', served(atSameTable));
    expect(await comeBack()).toEqual([]);
    expect(newOrders()).toMatchObject([{ notes: ALREADY_SERVED, items: [{ notes: 'sin sal' }] }]);
  });

  // Two Barros Luco are put on the account with a time after that of the sale, as if a waiter had
  // typed them in again. Whether they are the same two can't be told, so the sale is held back and
  // marked as repeated.
  it('is sent nowhere while that has the same from the till, where its guests have asked for it', async () => {
    await saveOffline('2');
    const again = orderAt(shift.demo, null, [['Barros Luco', 2]]);
    // The lines are borrowed from an order without a table, which gives them the shape the demo
    // itself makes. Their later time is what raises the doubt.
    account().items.push(...again.items.map((item) => ({ ...item, createdAt: anHourLater() })));
    const doubt =
      'Lo mismo se agregó después a la cuenta de la mesa 2: si es este pedido, cancelalo';
    expect(await comeBack()).toEqual(told(doubt, 'account', 15_800, true));
    expect(dishesAt('2')).toEqual(['Pastel de choclo', 'Jugo natural', 'Barros Luco']);
  });

  // Prepares a further round for the account at table 2, as opposed to an order of its own. It
  // consists of one Espresso for 1,990: the Barros Luco that the cart starts with isn't part of
  // it.
  async function pickRound() {
    const checkout = await openCheckout();
    act(() => {
      cart().attachToOrder(account());
      cart().openAtTable(tableId('2'), '2');
    });
    addLine('Espresso', '1990.00');
    return checkout;
  }

  // A lost answer leaves the Espresso on the account, a lost request doesn't, and the phone sees
  // the same failure both times. Saving and sending it again has to end with one Espresso in
  // either case.
  it.each(['answer', 'request'] as const)(
    'is there once as a round whose %s got lost before it was saved',
    async (lose) => {
      const checkout = await pickRound();
      const { switches } = shift.demo;
      switches.add({ method: 'POST', path: 'pos-orders/*/modify', times: 9, lose });
      expect(await act(() => checkout.current.confirmRound())).toBe(false);
      setLine(false);
      expect(await act(() => checkout.current.saveRound())).toBe(true);
      switches.clear();
      // One 503 for the first attempt after the outage. It says nothing about the round itself, so
      // the sale stays pending without an error and goes through on the second attempt.
      switches.add({ method: 'POST', path: 'pos-orders/*/modify', answer: { status: 503 } });
      expect(await comeBack()).toMatchObject([{ status: 'pending', error: null }]);
      expect(await comeBack()).toEqual([]);
      expect(dishesAt('2')).toEqual(['Pastel de choclo', 'Jugo natural', 'Espresso']);
      // A round changes the order that is there, so no new one may turn up.
      expect(newOrders()).toEqual([]);
    },
  );

  // One Espresso is on the account already when two more and a ceviche join the round. Sending it
  // all again would make four espressos, so just the difference may follow: lines of 1 and 2 in
  // the end, with the ceviche left to people for its 8,900.
  it('is there once as such a round that has grown before it was saved, without what is refused by then', async () => {
    const checkout = await pickRound();
    shift.demo.switches.add({ method: 'POST', path: 'pos-orders/*/modify', lose: 'answer' });
    expect(await act(() => checkout.current.confirmRound())).toBe(false);
    addLine('Espresso', '1990.00', 2);
    addLine(CEVICHE, '8900.00');
    sellOut();
    setLine(false);
    expect(await act(() => checkout.current.saveRound())).toBe(true);
    expect(await comeBack()).toEqual(
      told(`${CEVICHE}: no alcanza el stock. Lo demás del pedido ya salió`, 'dish', 8900),
    );
    // The first two lines are what the account had from the start, hence the slice.
    expect(account().items.slice(2)).toMatchObject([{ quantity: 1 }, { quantity: 2 }]);
    expect(newOrders()).toEqual([]);
  });

  // The lines on the account carry an offlineId, by which a round is recognised even after
  // payment. With the ids wiped, nothing proves that the Espresso arrived, so it is left to people
  // as perhaps repeated instead of being charged again or dropped.
  it.each([
    ['is there as such a round whose account was paid since', true],
    ['is left to people where that names no lines', false],
  ])('%s', async (_what, isNamed) => {
    const checkout = await pickRound();
    shift.demo.switches.add({ method: 'POST', path: 'pos-orders/*/modify', lose: 'answer' });
    expect(await act(() => checkout.current.confirmRound())).toBe(false);
    setLine(false);
    expect(await act(() => checkout.current.saveRound())).toBe(true);
    if (!isNamed) for (const item of account().items) item.offlineId = null;
    // Paying takes the order off the open ones, so dishesAt shows afterwards just what the
    // decision has added.
    payInCash(shift.demo, account());
    const doubt = 'Puede estar ya en su cuenta: revisala antes de decidir';
    expect(await comeBack()).toEqual(isNamed ? [] : told(doubt, 'account', 1990, true));
    if (!isNamed) expect(await decide(atSameTable)).toEqual([]);
    expect(dishesAt('2')).toEqual(isNamed ? [] : ['Espresso']);
  });

  // Unlike payInCash, receive takes the money and leaves the order open, so there is still an
  // account for the Espresso to join. It is attached again with isPaid set, as the cart has to
  // know of the payment when the round is saved.
  it('reaches the kitchen also where its guests had paid before they ordered it', async () => {
    const checkout = await pickRound();
    receive(shift.demo, account(), 'Efectivo');
    act(() => {
      cart().attachToOrder({ ...account(), isPaid: true });
      cart().openAtTable(tableId('2'), '2');
    });
    addLine('Espresso', '1990.00');
    setLine(false);
    expect(await act(() => checkout.current.saveRound())).toBe(true);
    expect(await comeBack()).toEqual([]);
    expect(dishesAt('2')).toEqual(['Pastel de choclo', 'Jugo natural', 'Espresso']);
  });

  // A round belongs to its order and not to the table: it follows the account to T3, although
  // somebody else has an open order at table 2 by then.
  it('does so as a round, too', async () => {
    const checkout = await pickRound();
    setLine(false);
    expect(await act(() => checkout.current.saveRound())).toBe(true);
    // Once saved, the round lives in the queue. If it stayed in the cart too, it could be sent a
    // second time.
    expect(cart()).toMatchObject({ items: [], attachedOrder: null });
    seatOrder(state(), account(), tableId('T3'));
    orderAt(shift.demo, '2', [['Cortado', 1]]);
    expect(await comeBack()).toEqual([]);
    expect(dishesAt('T3')).toEqual(['Pastel de choclo', 'Jugo natural', 'Espresso']);
  });

  // The account is paid without the dish, and the next guests already have an order at the same
  // table. Joining that unasked would charge them for it.
  it('is sent nowhere once that is paid, until people say that its guests are still there', async () => {
    await saveOffline('2');
    payInCash(shift.demo, account());
    const next = orderAt(shift.demo, '2', [['Espresso', 1]]);
    // One of the same millisecond would pass for that of the guests who were there.
    next.createdAt = new Date(Date.parse(next.createdAt) + 1).toISOString();
    const paid = 'La cuenta de la mesa 2 ya se cobró, sin este pedido, y ahora hay otra ahí';
    expect(await comeBack()).toEqual(told(paid, 'account'));
    // A further flush must not move a failed sale: until somebody decides, table 2 shows the
    // Espresso alone.
    await flushOffline();
    expect(dishesAt('2')).toEqual(['Espresso']);
    expect(await decide(atSameTable)).toEqual([]);
    expect(dishesAt('2')).toEqual(['Espresso', 'Barros Luco']);
  });

  // The order did reach the demo, and only its answers are lost. Paying it takes it off the open
  // orders, so the next attempt has to recognise it in some other way than by looking at the
  // table.
  it('is there once, though the answer was lost and its account was paid since', async () => {
    await saveOffline('2');
    shift.demo.switches.add({ method: 'POST', path: 'pos-orders', times: 9, lose: 'answer' });
    expect(await comeBack()).toMatchObject([{ status: 'pending', error: null }]);
    shift.demo.switches.clear();
    for (const order of openOrdersAt(state(), tableId('2'))) payInCash(shift.demo, order);
    expect(await comeBack()).toEqual([]);
    expect(newOrders()).toHaveLength(1);
  });
});

describe('a discount that an order has before its guests go on to order,', () => {
  // 60 % of 15,800 is 9,480, which is sent as a fixed amount, whereas 50 % remains a percentage.
  // The result has to be the same whether the order goes out at once or from the queue.
  it.each([
    ['of more than half, at once', 60, true, { mode: 'FIXED', value: '9480' }],
    ['of more than half, after an outage', 60, false, { mode: 'FIXED', value: '9480' }],
    ['of half, at once', 50, true, { mode: 'PERCENT', value: '50' }],
    ['of half, after an outage', 50, false, { mode: 'PERCENT', value: '50' }],
  ])('%s', async (_what, value, isOnline, discount) => {
    act(() => cart().setDiscount({ mode: 'PERCENT', value, reason: 'Atraso' }));
    if (isOnline) {
      const checkout = await openCheckout();
      expect(await act(() => checkout.current.openTab())).toBe(true);
    } else {
      // It takes its share along.
      addLine(CEVICHE, '8900.00');
      sellOut();
      await saveOffline('T3');
      // The ceviche that is left counts with its full 8,900, and the discount on the order that
      // went out is still 9,480, worked out on the Barros Luco and not on the 24,700 of both.
      expect(await comeBack()).toMatchObject([{ obstacle: 'dish', unpaid: 8900 }]);
    }
    expect(newOrders()).toMatchObject([{ adjustments: [discount] }]);
  });

  const save = async (checkout: OpenCheckout) => act(() => checkout.current.openTab());
  // Three ways to get the same order saved, each answering whether it worked. In the last one the
  // empty queue is the proof, so it answers true itself.
  it.each<[string, (checkout: OpenCheckout) => Promise<unknown>]>([
    ['at once', save],
    [
      'where the first answer got lost',
      async (checkout) => {
        switches().add({ path: 'pos-orders', lose: 'answer', answer: { status: 429 } });
        expect(await save(checkout)).toBe(false);
        return save(checkout);
      },
    ],
    [
      'after an outage',
      async (checkout) => {
        setLine(false);
        await save(checkout);
        expect(await comeBack()).toEqual([]);
        return true;
      },
    ],
  ])(
    'pays for all that was there, whatever that costs by now, and for nothing else, %s',
    async (_when, saveIt) => {
      act(() => cart().setDiscount({ mode: 'PERCENT', value: 100, reason: 'Cortesía' }));
      const checkout = await openCheckout();
      // The price changes while the cart still has the old one. A discount fixed at the old 15,800
      // would leave 0.50 to pay of two dishes at 7,900.25, so the total has to come out at exactly
      // 0.00.
      setPrice('Barros Luco', '7900.25');
      expect(await saveIt(checkout)).toBe(true);
      const order = found(newOrders()[0], 'the order');
      expect(totalsOf(order).total).toBe('0.00');
      // A dish that is added later must be paid in full: the total then equals that line's own, as
      // the discount covers none of it.
      order.items.push(...orderAt(shift.demo, null, [['Pastel de choclo', 1]]).items);
      expect(totalsOf(order).total).toBe(order.items[1]?.lineTotal);
    },
  );
});

describe('an order for a free table', () => {
  const OTHERS = 'La mesa T3 estaba libre, y ahora tiene una cuenta: puede ser de otra gente';

  // Two orders are saved for T3 while it is still free as far as the phone knows. The first opens
  // the account, and the second has to find that one instead of being taken for other guests.
  it('opens its account, which the next round joins', async () => {
    const checkout = await saveOffline('T3');
    addLine('Espresso', '1990.00');
    act(() => cart().setTable(tableId('T3'), 'T3'));
    const seat = knownSeat(queryClient, tableId('T3'));
    expect(await act(() => checkout.current.openTab({ seat }))).toBe(true);
    addLine('Cortado', '2200.00');
    act(() => cart().setTable(tableId('T4'), 'T4'));
    // The seat was looked up for T3, but the cart says T4, and it is there that the Cortado has to
    // end up.
    expect(await act(() => checkout.current.openTab({ seat }))).toBe(true);
    expect(await comeBack()).toEqual([]);
    expect(dishesAt('T3')).toEqual(['Barros Luco', 'Espresso']);
    expect(dishesAt('T4')).toEqual(['Cortado']);
  });

  // Takes the table from both the order that is sent and what people are shown, since the title of
  // a notice is made from the latter. What is left to name the sale by is a number.
  const withoutTable: SaleChange = ({ order, shown, ...sale }) => ({
    ...sale,
    order: order && { ...order, tableId: undefined },
    shown: shown && { ...shown, table: undefined },
  });

  it.each<[string, SaleChange, RegExp]>([
    ['of its table', (sale) => sale, /^Mesa T3: /],
    ['on its own bill', onOwnBill, /^Mesa T3: /],
    ['that nobody has named', withoutTable, /^#\d+: /],
  ])(
    '%s, tells by how much it costs more where a price went up before it arrived',
    async (_whose, change, guests) => {
      await saveOffline('T3');
      // Changed in the store directly, before any attempt at sending, so the notice about the
      // price comes from the first one.
      for (const { id } of await queued()) await getSyncStore().change(id, change);
      const toasts: AddToastOptions[] = [];
      setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
      // From 7,900 to 8,400 for each of two dishes, hence the 1.000 more in the notice.
      found(state().variants.get(variantId('Barros Luco')), 'the dish').price = '8400.00';
      // The stand-in tells of it, too.
      jest.spyOn(console, 'error').mockImplementationOnce(() => undefined);
      expect(await comeBack()).toEqual([]);
      expect(toasts).toMatchObject([
        {
          title: expect.stringMatching(guests),
          description: expect.stringContaining('son $1.000 más'),
        },
      ]);
      expect(toasts[0]?.title).toMatch(/: cambió el precio de Barros Luco$/);
    },
  );

  // Two things differ on arrival, and one notice has to tell of both. The Barros Luco cost 1,000
  // more and the account is 4,000 lower in all, so the medium pizza that was noted is 5,000
  // cheaper than the large one that was ordered.
  it('tells which size is gone, and what was noted instead', async () => {
    const name = 'Pizza de la casa';
    const large = { variantId: variantId(name, 'Familiar'), name: `${name} (Familiar)` };
    addLine(name, '13900.00');
    const { localId, ...line } = found(cart().items[1], 'the pizza');
    // Swaps in the large size but keeps the rest of the line, its price of 13,900 included. The
    // pizza is at index 1, after the Barros Luco the cart starts with.
    act(() => cart().replaceItem(localId, { ...line, ...large }));
    await saveOffline('T3');
    const toasts: AddToastOptions[] = [];
    setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
    state().variants.delete(large.variantId);
    found(state().variants.get(variantId('Barros Luco')), 'the dish').price = '8400.00';
    jest.spyOn(console, 'error').mockImplementation(() => undefined);
    expect(await comeBack()).toEqual([]);
    expect(toasts).toMatchObject([
      {
        title: `Mesa T3: ya no se vende ${large.name}`,
        description: `Se pidió sin conexión, y se anotó ${name} (Mediana). También cambió el precio de Barros Luco. En la cuenta son $4.000 menos.`,
      },
    ]);
  });

  // The queue is sent by somebody other than the one who gave the discount. Only the discount is
  // held back: the dishes of both orders reach T3, so the kitchen doesn't wait for an approval.
  it('lets the next round through, though its discount waits for somebody who may give one', async () => {
    act(() => cart().setDiscount({ mode: 'PERCENT', value: 10, reason: null }));
    const checkout = await saveOffline('T3');
    addLine('Espresso', '1990.00');
    act(() => cart().setTable(tableId('T3'), 'T3'));
    expect(await act(() => checkout.current.openTab())).toBe(true);
    shift.demo.switches.setOffline(false);
    await shift.handOver('garzon@boldo.test');
    expect(await comeBack()).toMatchObject([
      { error: expect.stringMatching(/^Ya está en su cuenta, pero sin el descuento/) },
    ]);
    expect(dishesAt('T3')).toEqual(['Barros Luco', 'Espresso']);
  });

  // The colleague's order is about as old as the sale, so it counts as that of the same guests. In
  // the second case it is made while the request is arriving, when the phone can't have seen it
  // yet.
  it.each(['before it arrives', 'at the same moment'])(
    'joins what a colleague has taken from the same guests %s',
    async (moment) => {
      await saveOffline('T3');
      const order = () => void orderAt(shift.demo, 'T3', [['Espresso', 1]]);
      if (moment === 'before it arrives') order();
      else shift.demo.switches.add({ method: 'POST', path: 'pos-orders', when: once(order) });
      expect(await comeBack()).toEqual([]);
      expect(dishesAt('T3')).toEqual(['Espresso', 'Barros Luco']);
    },
  );

  // The same situation, but the order at T3 is an hour younger than the sale, so its guests may be
  // others. People then choose between another table and a separate bill, which has no table and
  // keeps "Mesa T3" as its name.
  it.each<[string, SaleChange, string | null]>([
    ['at another table', atTable({ id: tableId('T4'), code: 'T4' }), 'T4'],
    ['on a bill of its own', onOwnBill, null],
  ])('is asked about where others sit by now, and goes on %s', async (_where, change, table) => {
    await saveOffline('T3');
    const others = orderAt(shift.demo, 'T3', [['Espresso', 1]]);
    others.createdAt = anHourLater();
    expect(await comeBack()).toEqual(told(OTHERS, 'account'));
    expect(await decide(change)).toEqual([]);
    expect(dishesAt('T3')).toEqual(['Espresso']);
    expect(newOrders().at(-1)).toMatchObject({
      tableId: table && tableId(table),
      orderName: table ? null : 'Mesa T3',
    });
  });

  // The phone's clock says one hour ahead at the time of saving, and the others sit down half an
  // hour after the true time. By the phone's clock they would have come before the sale and be
  // joined, by the demo's they came after it, which is what has to count.
  it('is asked about that, too, where the clock jumped an hour ahead before it was saved', async () => {
    // Kept from before the mock, which calls it: going through Date.now there would call the mock
    // itself without end.
    const { now } = Date;
    await saveOffline('T3', () => {
      jest.spyOn(Date, 'now').mockImplementation(() => now() + 3_600_000);
      shift.demo.clock.set(new Date(now()));
    });
    const others = orderAt(shift.demo, 'T3', [['Espresso', 1]]);
    others.createdAt = new Date(now() + 1_800_000).toISOString();
    expect(await comeBack()).toEqual(told(OTHERS, 'account'));
    // Spying on a method that is already mocked gives back the same mock, so this restores the
    // real clock.
    jest.spyOn(Date, 'now').mockRestore();
  });

  // Each refusal is turned into an obstacle and a text that people can act on. The occupied table
  // is a matter of which account, the approval one of the price.
  it.each([
    [409, 'TABLE_ALREADY_OCCUPIED', 'account', /^En su mesa acaban de abrir otra cuenta/],
    [403, 'APPROVAL_REQUIRED', 'price', /^Tiene un precio ingresado a mano/],
  ])('tells people what to decide after %d %s', async (status, errorCode, obstacle, error) => {
    await saveOffline('T3');
    const answer = { status, body: { errorCode } };
    shift.demo.switches.add({ method: 'POST', path: 'pos-orders', answer });
    expect(await comeBack()).toMatchObject([{ obstacle, error: expect.stringMatching(error) }]);
  });

  // The guests' second order holds the same two dishes and was paid after the sale was saved. As
  // it is closed, no open account shows it, yet sending the sale could charge them twice.
  it('is asked about once its guests have ordered and paid at the till', async () => {
    await saveOffline('T3');
    const again = orderAt(shift.demo, 'T3', [['Barros Luco', 2]]);
    payInCash(shift.demo, again);
    again.updatedAt = anHourLater();
    const doubt = 'La mesa T3 ya pagó después de este pedido: si lo pidieron de nuevo, cancelalo';
    expect(await comeBack()).toEqual(told(doubt, 'account', 15_800, true));
    expect(dishesAt('T3')).toEqual([]);
  });

  // The tables are joined after the sale was saved, so the phone still sends it for T3, and the
  // dish has to come out at T4.
  it.each([
    ['', 0],
    [' of a business with four branches', 110],
  ])('goes with a table that was joined to another one%s', async (_where, elsewhere) => {
    const { tables } = state();
    const table = found(tables.get(tableId('T3')), 'T3');
    // Deleting the table and putting it back moves it to the end of the map, behind the 110 of the
    // other branch. A search that stopped partway through the list would not get to it.
    tables.delete(table.id);
    for (let number = 1; number <= elsewhere; number++) {
      put(tables, { ...table, id: `other ${number}`, locationId: BRANCHES.beach });
    }
    put(tables, table);
    await saveOffline('T3');
    table.mergedIntoTableId = tableId('T4');
    expect(await comeBack()).toEqual([]);
    expect(dishesAt('T4')).toEqual(['Barros Luco']);
  });

  // Makes the waiting sales a day old and checks that they are held for a decision. The ticket has
  // a time of its own, which has to move along. What people are shown is left alone, so a sale
  // without a place is still called "Mesa T3" in notices.
  async function waitOvernight(place: string | undefined) {
    const yesterday = new Date(Date.now() - 24 * 3_600_000).toISOString();
    for (const { id } of await queued()) {
      await getSyncStore().change(id, (sale) => ({
        ...sale,
        createdAt: yesterday,
        order: sale.order && { ...sale.order, tableId: place },
        kitchenTicket: sale.kitchenTicket && {
          ...sale.kitchenTicket,
          dishes: { ...sale.kitchenTicket.dishes, createdAt: yesterday },
        },
      }));
    }
    expect(await comeBack()).toMatchObject([{ status: 'failed', obstacle: 'day', unpaid: 15_800 }]);
    expect(newOrders()).toEqual([]);
  }

  // Guests of yesterday have eaten, so the sale is booked on a bill of its own, marked as served
  // and with the higher price announced. With times at 1 the first answer gets lost, and there
  // must still be a single order.
  it.each([
    ['for its table', tableId('T3'), 0],
    ['to take away', undefined, 0],
    ['to take away, with an answer that gets lost', undefined, 1],
  ])(
    '%s, it waits for people on the next business day, and then nobody cooks it, nor pays more without a word',
    async (_how, place, times) => {
      await saveOffline('T3');
      await waitOvernight(place);
      const toasts: AddToastOptions[] = [];
      setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
      found(state().variants.get(variantId('Barros Luco')), 'the dish').price = '8400.00';
      jest.spyOn(console, 'error').mockImplementationOnce(() => undefined);
      switches().add({ method: 'POST', path: 'pos-orders', lose: 'answer', times });
      expect(await decide(served(onOwnBill))).toEqual([]);
      expect(toasts).toMatchObject([
        {
          title: 'Mesa T3: cambió el precio de Barros Luco',
          description: expect.stringContaining('son $1.000 más'),
        },
      ]);
      // Of the order itself it would be true of whatever is added, too.
      const notes = expect.stringMatching(/^Vendido [^·]+ · Ya se sirvió: no preparar · sin sal$/);
      expect(newOrders()).toMatchObject([{ tableId: null, notes: null, items: [{ notes }] }]);
    },
  );

  // The paper record claims that all dishes of the ticket were printed, which would normally speak
  // against cooking them. Guests who are back the next day want them made again, so the ticket has
  // to go out under a new id and with a new time.
  it('is cooked anew where its guests are back the next day, though the kitchen had its ticket', async () => {
    await saveOffline('T3');
    const [sale] = await queued();
    const dishes = sale?.kitchenTicket?.dishes.items ?? [];
    setPaperRecord(async () => new Set(dishes.map(({ id = '' }) => id)));
    const ages: number[] = [];
    const handOn = jest.fn(async ({ createdAt }: { createdAt: string }) => {
      // Age in whole hours by the service clock. With the phone a day fast, a ticket stamped by
      // the phone's own clock would come out at -24 instead of 0.
      ages.push(Math.round((serviceNow() - Date.parse(createdAt)) / 3_600_000));
    });
    setTicketHandOn(handOn);
    await waitOvernight(tableId('T3'));
    // By a clock that is a day fast, it is as new.
    const aDayAgo = Date.now() - 24 * 3_600_000;
    shift.demo.clock.set(new Date(aDayAgo));
    // Tells the phone what time the service has, a day behind its own, before the decision stamps
    // the new ticket.
    compareClocks(aDayAgo);
    expect(await decide(atTable({ id: tableId('T4'), code: 'T4' }))).toEqual([]);
    expect(ages).toEqual([0]);
    setPaperRecord(async () => new Set());
    const [order] = newOrders();
    expect(order?.tableId).toBe(tableId('T4'));
    // By the id of the first one, it would be taken for that.
    const ticket = { id: expect.not.stringMatching(sale?.id ?? '') };
    expect(handOn).toHaveBeenCalledWith(expect.objectContaining(ticket), order?.id);
  });
});

describe('a dish that is refused', () => {
  // The order is split: Barros Luco goes to the table and onto the kitchen's ticket, and the
  // ceviche stays in the queue as a failed sale of 8,900.
  it('is left to people, while the kitchen gets the others', async () => {
    addLine(CEVICHE, '8900.00');
    await saveOffline('T3');
    sellOut();
    const handOn = jest.fn(async (_ticket: KitchenTicket) => {});
    setTicketHandOn(handOn);
    const told = { status: 'failed', obstacle: 'dish', unpaid: 8900 };
    expect(await comeBack()).toMatchObject([
      {
        ...told,
        error: `${CEVICHE}: no alcanza el stock. Lo demás del pedido ya salió`,
        lines: [{ name: CEVICHE }],
      },
    ]);
    expect(dishesAt('T3')).toEqual(['Barros Luco']);
    expect(handOn.mock.calls[0]?.[0].dishes.items).toMatchObject([
      { productNameSnapshot: 'Barros Luco' },
    ]);

    // The fishmonger comes, and the guests still want it.
    Object.assign(found(state().inventoryItems.get(itemId('Reineta')), 'the fish'), {
      quantityOnHand: '90',
    });
    // New stock alone brings nothing back, as a flush passes over failed sales. It takes a retry
    // by people, which then sends just the ceviche and not the Barros Luco again.
    await flushOffline();
    expect(dishesAt('T3')).toEqual(['Barros Luco']);
    await retryOfflineSales(listOfflineSales(await queued()));
    expect(await queued()).toEqual([]);
    expect(dishesAt('T3')).toEqual(['Barros Luco', CEVICHE]);
  });

  // The ceviche is made the salad's product, so it is a part of the combo and no line of its own.
  // The refusal has to be traced to the line that contains it, and the Colación is left as a
  // whole, with its 9,900.
  it('is found in a combo, too', async () => {
    const part = found(
      state().bundleItems.get(componentId('Colación', 'Ensalada chilena')),
      'the salad',
    );
    Object.assign(part, { childProductId: productId(CEVICHE) });
    const inCombo = { quantity: 1, productNameSnapshot: CEVICHE, variantNameSnapshot: null };
    addLine('Colación', '9900.00', 1, false, {
      bundleComponentSelections: ['Charquicán', 'Agua mineral'].map((name) => ({
        bundleItemId: componentId('Colación', name),
      })),
      bundleParts: [{ ...inCombo, productId: productId(CEVICHE) }],
    });
    await saveOffline('T3');
    sellOut();
    expect(await comeBack()).toMatchObject([{ lines: [{ name: 'Colación' }], unpaid: 9900 }]);
    expect(dishesAt('T3')).toEqual(['Barros Luco']);
  });

  // With both dishes refused there is no part to send ahead. They stay together in one sale of
  // 24,700, which is 15,800 and 8,900, and the error gives the reason for each.
  it('is shown with the others where the kitchen gets none of them', async () => {
    addLine(CEVICHE, '8900.00');
    await saveOffline('T3');
    for (const name of ['Barros Luco', CEVICHE]) {
      const product = found(state().products.get(productId(name)), name);
      Object.assign(product, { salesChannel: 'COMMERCE' });
    }
    const reason = 'ahora se vende solo online';
    const [order] = await comeBack();
    expect(order).toMatchObject({
      unpaid: 24_700,
      error: `Barros Luco: ${reason}. ${CEVICHE}: ${reason}`,
    });
    expect(order?.lines).toHaveLength(2);
  });

  // With the ceviche as the sole dish, the message must not claim that the rest has gone out, and
  // no order without dishes may be opened at the table.
  it('waits with all of its order where nothing else was ordered', async () => {
    act(() => cart().clearOrder());
    addLine(CEVICHE, '8900.00');
    await saveOffline('T3');
    sellOut();
    expect(await comeBack()).toEqual(told(`${CEVICHE}: no alcanza el stock`, 'dish', 8900));
    expect(newOrders()).toEqual([]);
  });
});
