/*
 * Renders the sheet over a key-value queue store and a demo shift, with the sending mocked, and
 * checks both what people see and what stays stored. Sales go in through the enqueue functions,
 * are put into the state under test with store.change, and reach the screen once
 * refreshOfflineSales has run inside act. The store, the shift and the list of toasts are shared
 * by the tests, so the queue is emptied after each one and the people, paper record and
 * permissions that a group changes are put back. Later groups cover who may discard, sales that
 * are settled together, and cash that must be booked just once.
 */
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import '@/core/device/writeBehindStorage';
import { queryClient } from '@/core/cache/queryClient';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { noteBranchName } from '@/domain/branches/branchNames';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { refreshOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { setPaperRecord } from '@/domain/sales/offline-queue/kitchen/paperRecord';
import { KeyValueSyncStore } from '@/domain/sales/offline-queue/storage/keyValueSyncStore';
import {
  type Obstacle,
  type QueuedSale,
  UNDECIDED,
} from '@/domain/sales/offline-queue/storage/queuedSale';
import {
  enqueueOfflineOpenTab,
  enqueueOfflineSale,
} from '@/domain/sales/offline-queue/storage/saleWrites';
import { setSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { discardedCash } from '@/domain/till/closingNotes';
import { forgetBookedCash } from '@/domain/till/repeatedCash';
import { useCreateCashMovement } from '@/domain/till/useCreateCashMovement';
import { OfflineSalesSheet } from './OfflineSalesSheet';

/**
 * Jest lifts jest.mock above the imports and lets its factory use outer variables only if their
 * names start with "mock". The arrow function around it reads the constant when a flush is called,
 * not when the factory runs.
 */
const mockFlush = jest.fn();
jest.mock('@/domain/sales/offline-queue/sending/offlineQueue', () => ({
  flushOffline: () => mockFlush(),
  async flushDecided(_saleIds: readonly string[], decide: () => Promise<void>) {
    // The decision is stored before anything is sent, so a test that holds mockFlush back sees the
    // queue with the decision already made.
    await decide();
    await mockFlush();
  },
}));

/**
 * One store for the tests and the app code: what a test changes here is what the sheet reads on
 * its next refresh.
 */
const store = new KeyValueSyncStore();
setSyncStore(store);

/**
 * The first name doubles as the id. The tenant decides which queued sales are listed.
 */
const signInTo = (tenantId: string, firstName = 'Ana') =>
  useCurrentUserStore
    .getState()
    .setUser({ id: firstName, tenantId, firstName, lastName: 'Soto' } as User, {});

/**
 * One line with options and one with a weight, as the card words them differently: "1 × Barros
 * Luco (Palta)" and "1 × Queso de campo (0,35 kg)".
 */
const LINES = [
  { name: 'Barros Luco', options: ['Palta'] },
  { name: 'Queso de campo', weight: '0,35 kg' },
];

/**
 * The pattern has no end, so whatever follows the last dot may vary between runs.
 */
const PEOPLE = expect.stringMatching(/^Mesa 5 · Elena · Vendió Ana Soto · /);

/**
 * Takes 1 or 2 lines: the names shown are cut from LINES, while the items are made to the number
 * asked for, so a 3 would give more items than names. Each item costs 1, hence the "$1" of a tab
 * with one line.
 */
const order = (offlineId: string, lines: number) => ({
  offlineId,
  shown: { lines: LINES.slice(0, lines), table: '5', customer: 'Elena' },
  discount: null,
  createDto: {
    sessionId: 'till',
    waiterId: 'ana',
    channel: 'POS' as const,
    diningMode: 'DINE_IN' as const,
    offlineId,
    items: Array.from({ length: lines }, () => ({ productId: 'p', quantity: 1, unitPrice: '1' })),
  },
});

/**
 * Reads the shift when called, so it works only inside tests, after beforeAll has set it.
 */
const open = (lastSaleKey?: string) =>
  render(
    <PhoneFrame>
      <OfflineSalesSheet lastSaleKey={lastSaleKey} onClose={() => {}} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );

const toasts: AddToastOptions[] = [];
// push returns the new length, which serves as a distinct id for each toast. Tests read the latest
// one with toasts.at(-1).
setToastAdapter({ add: (toast) => String(toasts.push(toast)) });

/**
 * The number counts the buttons of that name from the top, starting at 0. Cards that lack the
 * button are not counted, so it may differ from the position of the card.
 */
const button = (name: string, card = 0) => {
  const found = screen.getAllByRole('button', { name })[card];
  if (!found) throw new Error(`No button "${name}" on card ${card}`);
  return found;
};

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeAll(async () => {
  shift = await startTestShift();
});
afterEach(async () => {
  // Returning null from change removes the record. store.all also gives the sales of other
  // businesses, so nothing is left for the next test.
  for (const { id } of await store.all()) await store.change(id, () => null);
});
afterAll(() => shift.end());

it('lists the sales of the business, failed ones first, and does what the cashier says', async () => {
  signInTo('aliwen');
  // Queued for another business: the sheet must not list it, and it must still be in the store at
  // the end.
  await enqueueOfflineOpenTab(store, order('elsewhere', 1));
  signInTo('boldo');
  open();
  expect(await screen.findByText('No hay ventas pendientes de sincronizar.')).toBeVisible();

  const sale = { ...order('sale', 2), paymentMethodId: 'card', amount: 12_350, surcharge: 350 };
  await enqueueOfflineSale(store, sale);
  await enqueueOfflineOpenTab(store, order('tab', 1));
  // Changed behind the sheet's back into a sale that was refused. The keys after UNDECIDED win
  // over those it brings.
  await store.change('sale', (queued) => ({
    ...queued,
    ...UNDECIDED,
    error: 'La orden ya está cerrada',
    createdAt: '2026-01-02T12:00:00.000Z',
  }));
  // The sheet doesn't see a direct change of the store until the list is read again; act lets
  // React finish rendering it.
  await act(refreshOfflineSales);
  // Compares every text on screen in one go, so the order counts too: totals first, then the
  // failed card, then the pending one. The title of the sheet comes last in the tree.
  expect(screen.getAllByText(/./).map(({ props }) => props.children)).toEqual([
    '2 pendientes · 1 con error',
    'Reintentar todo',
    ...['$12.350', '2 ítems · 1 pago', 'Con error'],
    ...['1 × Barros Luco (Palta)', '1 × Queso de campo (0,35 kg)'],
    ...[PEOPLE, 'Pago $12.350', 'La orden ya está cerrada'],
    ...['Reintentar', 'Descartar'],
    ...['$1', '1 ítem · sin cobrar', 'Pendiente'],
    ...['1 × Barros Luco (Palta)', expect.stringMatching(/^Mesa 5 · Elena · Lo tomó Ana Soto · /)],
    ...['Reintentar', 'Descartar'],
    'Ventas sin conexión',
  ]);

  let finish = () => {};
  mockFlush.mockReturnValueOnce(
    new Promise<void>((resolve) => {
      // Keeps the sending open until the test calls finish, so that the busy state can be looked
      // at in between.
      finish = resolve;
    }),
  );
  fireEvent.press(button('Reintentar'));
  await waitFor(() => expect(mockFlush).toHaveBeenCalledTimes(1));
  // While one sale is being retried, the other cards are locked as well.
  expect(button('Descartar', 1)).toBeDisabled();
  expect(button('Reintentar todo')).toBeBusy();
  await act(async () => finish());
  // The mock sends nothing, so both sales stay; the retry has only taken the error off, and with
  // it "1 con error".
  expect(await screen.findByText('2 pendientes')).toBeVisible();

  // The first such button now belongs to the tab: the ids below show that the paid sale stays.
  fireEvent.press(button('Descartar'));
  expect(await screen.findByText('1 pendiente')).toBeVisible();
  // A paid sale can be discarded only once it is refused, so the error has to come back first.
  await store.change('sale', (queued) => ({ ...queued, error: 'La orden ya está cerrada' }));
  await act(refreshOfflineSales);
  // The undo is measured against this copy, so it must bring back the whole record in its old
  // place, not just the amount.
  const queued = await store.all();
  expect(queued.map(({ id }) => id)).toEqual(['sale', 'elsewhere']);

  fireEvent.press(button('Descartar'));
  expect(await screen.findByText('No hay ventas pendientes de sincronizar.')).toBeVisible();
  await waitFor(() => expect(toasts.at(-1)?.title).toBe('Venta de $12.350 descartada'));
  // Presses the undo that the toast offers.
  await act(async () => toasts.at(-1)?.action?.onPress());
  expect(await screen.findByText('1 pendiente')).toBeVisible();
  expect(await store.all()).toEqual(queued);
  // What was said of its order goes with the notice that it replaces.
  expect(toasts.at(-1)).toMatchObject({
    title: 'Venta de $12.350 recuperada',
    dedupeKey: 'given-up sale',
  });
});

it('has people decide about one sale while all of them are being sent', async () => {
  signInTo('boldo');
  await enqueueOfflineOpenTab(store, order('tab', 1));
  open();
  await act(refreshOfflineSales);
  let finish = () => {};
  const sent = new Promise<void>((resolve) => {
    finish = resolve;
  });
  // Holds back the sending of the whole queue, which goes through flushOffline and not through
  // flushDecided.
  mockFlush.mockReturnValueOnce(sent);
  fireEvent.press(button('Reintentar todo'));
  expect(button('Reintentar todo')).toBeBusy();
  // Sending everything sets isSendingAll but not isBusy, so the button on top spins while the
  // cards can still be used.
  expect(button('Reintentar')).toBeEnabled();
  await act(async () => finish());
  expect(button('Reintentar todo')).not.toBeBusy();
});

describe('what can be discarded, and by whom', () => {
  // Permissions count only in this group. Its afterEach switches them off again, or later tests
  // would meet refusals they don't expect.
  beforeEach(() => setPermissionEnforcement(true));
  afterEach(async () => {
    setPermissionEnforcement(false);
    setPaperRecord(async () => new Set());
    await act(() => shift.handOver(OWNER));
  });

  const UP_FIRST = 'Se anula en Pedidos cuando suba';
  const TILLS = 'La descarta quien maneja la caja o un encargado';
  /** As sales that came as a list of requests. */
  const NOBODYS = { soldBy: undefined };
  const OWNER = 'duena@boldo.test';
  const WAITER = 'garzon@boldo.test';
  // Paid in full with a card and not refused: a table row adds the error where it needs one.
  const paid = (id: string) =>
    enqueueOfflineSale(store, { ...order(id, 1), paymentMethodId: 'card', amount: 7900 });
  const served = (id: string) => {
    const items = ['soup', 'beer'].map((dish) => ({ id: dish, lineTotal: '1' }));
    // Of the two dishes only the soup is on paper, so the order counts as served in part. The
    // record holds for the whole app, not just for this order.
    setPaperRecord(async () => new Set(['soup']));
    const dishes = { createdAt: new Date().toISOString(), items } as PrintedOrder;
    return enqueueOfflineOpenTab(store, {
      ...order(id, 1),
      kitchenTicket: { dishes, tableLabel: null },
    });
  };
  // Like order, but its session is the till of the demo shift instead of the made-up "till".
  const ordered = (id: string) => {
    const { createDto, ...tab } = order(id, 1);
    return enqueueOfflineOpenTab(store, {
      ...tab,
      createDto: { ...createDto, sessionId: SAMPLE_TILL },
    });
  };

  // Each row gives a title, how the sale is made, what is then known of it, who looks at it, and
  // the text that stands in place of the button, or null where "Descartar" is expected. A paid
  // sale with just an error can be discarded; with a stumble or the obstacle "other till" beside
  // the error it can't.
  it.each<[string, (id: string) => Promise<void>, Partial<QueuedSale>, string, string | null]>([
    ['what is paid goes up, whoever looks at it', paid, {}, OWNER, UP_FIRST],
    ['so does what came out on paper, if only in part', served, {}, OWNER, UP_FIRST],
    ['the service stumbles over it', paid, { error: 'Error', stumbles: 1 }, OWNER, UP_FIRST],
    ['a colleague can send it', paid, { error: 'Suya', obstacle: 'other till' }, OWNER, UP_FIRST],
    ['the service refuses it', paid, { error: 'Cerrada' }, OWNER, null],
    ['nobody has paid or got anything', ordered, {}, 'caja@boldo.test', null],
    ['the same, and whoever looks at it takes no money', ordered, NOBODYS, WAITER, TILLS],
  ])('%s', async (_case, sell, known, email, instead) => {
    signInTo('boldo');
    await sell('hers');
    // Without a tenant the sale is still listed after the handover, which signs in somebody else.
    await store.change('hers', (sale) => ({ ...sale, ...known, tenantId: undefined }));
    await shift.handOver(email);
    open();
    await act(refreshOfflineSales);
    const choice = await screen.findByText(instead ?? 'Descartar');
    expect(choice).toBeVisible();
    // The button must be missing exactly where a text is expected, so a card that shows both
    // fails.
    expect(screen.queryByRole('button', { name: 'Descartar' }) === null).toBe(instead !== null);
  });

  it('stays where its ticket has come out since the list was read', async () => {
    signInTo('boldo');
    await served('soup');
    // Takes back what served has just set: when the list is read, nothing has been printed yet and
    // the button is offered.
    setPaperRecord(async () => new Set());
    await shift.handOver(OWNER);
    await store.change('soup', (sale) => ({ ...sale, tenantId: undefined }));
    open();
    await act(refreshOfflineSales);
    const discard = await screen.findByRole('button', { name: 'Descartar' });
    // The ticket comes out after the card was drawn. Pressing the button has to look at the paper
    // again instead of relying on what the list knew.
    setPaperRecord(async () => new Set(['soup']));
    fireEvent.press(discard);
    expect(await screen.findByText(UP_FIRST)).toBeVisible();
    expect(await store.all()).toHaveLength(1);
  });

  it('takes a manager’s PIN from who may not void, where the service refuses it', async () => {
    signInTo('boldo');
    await paid('refused');
    // Says which till got the money and how much, which is what its closing is told after the
    // discard.
    const drawer = { tillId: SAMPLE_TILL, cash: 7900 };
    const known = { error: 'Cerrada', tenantId: undefined, drawer };
    await store.change('refused', (sale) => ({ ...sale, ...known }));
    await shift.handOver('caja@boldo.test');
    open();
    await act(refreshOfflineSales);
    fireEvent.press(await screen.findByRole('button', { name: 'Descartar' }));
    fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Camila Rojas' }));
    expect(screen.getByText('Venta de $7.900')).toBeVisible();
    // Choosing the manager removes nothing yet; the sale goes only after the PIN is accepted.
    expect(await store.all()).toHaveLength(1);
    for (const digit of '2468') fireEvent.press(button(digit));
    fireEvent.press(button('Autorizar'));
    await waitFor(async () => expect(await store.all()).toEqual([]));
    // The closing of the till tells of it.
    const till = { id: SAMPLE_TILL, locationId: BRANCHES.center };
    // Waited for separately, as an empty queue doesn't prove that the note for the closing is
    // written.
    await waitFor(() => expect(discardedCash.take(till)).toBe(7900));
  });
});

describe('many sales that wait for the same', () => {
  // Two lines, paid with a method that the branch doesn't offer. The error and the obstacle are
  // set afterwards, as a refusal would leave them.
  const sell = async (id: string, error: string, obstacle?: Obstacle) => {
    await enqueueOfflineSale(store, { ...order(id, 2), paymentMethodId: 'gone', amount: 7900 });
    await store.change(id, (sale) => ({ ...sale, error, obstacle }));
  };
  const openList = async (lastSaleKey?: string) => {
    signInTo('boldo');
    open(lastSaleKey);
    await act(refreshOfflineSales);
  };

  it('get one choice, with their number and sum, and can still be seen one by one', async () => {
    signInTo('boldo');
    for (const id of ['a', 'b', 'c']) await sell(id, '«Cheque» ya no se usa', 'tender');
    // Fails for another reason, so it stays outside the group and must come through the change of
    // tender untouched.
    await sell('d', 'Error en el servidor');
    // Of the first, some was paid by something that is still taken.
    const [cash, debit] = [paymentMethodId('Efectivo'), paymentMethodId('Débito')];
    // Splits the 7.900 of the first sale into 5.000 with the lost tender and 2.900 in cash. Its
    // total stays the same, but only the 5.000 need another tender.
    await store.change('a', (sale) => ({
      ...sale,
      payments: sale.payments.flatMap((payment) => [
        { ...payment, amount: 5000 },
        { ...payment, amount: 2900, paymentMethodId: cash },
      ]),
    }));
    await openList();
    // The group shows the full sales: 3 × 7.900 = 23.700.
    expect(await screen.findByText('$23.700')).toBeVisible();
    expect(screen.getAllByText('«Cheque» ya no se usa')).toHaveLength(1);
    fireEvent.press(button('Ver una por una'));
    // Three cards of the unfolded group and the one that stands alone.
    expect(screen.getAllByText('$7.900')).toHaveLength(4);

    fireEvent.press(button('Elegir otro medio (3 ventas)'));
    // Only what was paid with the lost tender counts: 5.000 + 7.900 + 7.900 = 20.800.
    expect(await screen.findByText(/^Ya pagaron \$20.800 en 3 ventas/)).toBeVisible();
    fireEvent.press(screen.getByRole('radio', { name: /Débito/ }));
    await waitFor(async () => {
      const methods = (await store.all()).map(({ payments }) =>
        payments.map((payment) => payment.paymentMethodId),
      );
      // Debit replaces the lost tender payment by payment; the cash of the first sale and the sale
      // with the other error keep theirs.
      expect(methods).toEqual([[debit, cash], [debit], [debit], ['gone']]);
    });
  });

  it('name the branch whose till they wait for, where another one is open', async () => {
    // The hint can name a branch other than the active one only if its name has been noted.
    noteBranchName(BRANCHES.beach, 'Boldo Concón');
    useCurrentUserStore.getState().setActiveBranch(BRANCHES.center);
    for (const id of ['a', 'b']) {
      await sell(id, 'No hay caja abierta: sube cuando se abra una');
      await store.change(id, (sale) => ({ ...sale, branchId: BRANCHES.beach }));
    }
    await openList();
    expect(
      await screen.findByText('Para resolverlo, elegí la sucursal Boldo Concón.'),
    ).toBeVisible();
  });

  it('tell a manager what other prices come to before they are approved', async () => {
    signInTo('boldo');
    // The two errors name different prices and still make one group. Its text adds them up: 7.900
    // + 7.900 = 15.800 paid, 9.900 + 10.900 = 20.800 now.
    for (const [id, now] of Object.entries({ a: 9900, b: 10_900 })) {
      await sell(
        id,
        `Subieron los precios: se cobraron $7.900 y ahora serían $${now}.`,
        'discount',
      );
      await store.change(id, (sale) => ({ ...sale, priceChange: { paid: 7900, now } }));
    }
    await openList();
    expect(await screen.findByText(/se cobraron \$15\.800 y ahora serían \$20\.800/)).toBeVisible();
    expect(button('Autorizar (2 ventas)')).toBeVisible();
  });

  it('leave the sale that was made last in sight for whoever takes it back', async () => {
    signInTo('boldo');
    for (const id of ['a', 'b', 'last']) await sell(id, '«Cheque» ya no se usa', 'tender');
    await openList('last');
    expect(await screen.findByText('Última venta')).toBeVisible();
    // All three sales have the same obstacle, but the last one is kept out of the group, which
    // leaves 2.
    expect(button('Elegir otro medio (2 ventas)')).toBeVisible();
    fireEvent.press(button('Descartar'));
    await waitFor(async () => {
      expect((await store.all()).map(({ id }) => id).sort()).toEqual(['a', 'b']);
    });
  });

  it('are settled by another dish wherever that was sold, and other dishes stay', async () => {
    signInTo('boldo');
    const sales = ['a', 'b'];
    const gone = productId('Barros Luco');
    for (const id of sales) await sell(id, 'Barros Luco: ya no se vende', 'dish');
    const dish = { quantity: 1, unitPrice: '3950.00' };
    // Two dishes at 3.950 make the 7.900 that was paid. The second sale holds them in reverse, so
    // the refused dish has to be found in each sale and not at one fixed position.
    const items = [gone, 'another'].map((productId) => ({ ...dish, productId }));
    for (const id of sales) {
      await store.change(id, (sale) => ({
        ...sale,
        order: sale.order && {
          ...sale.order,
          items: id === 'a' ? items : [...items].reverse(),
        },
        shown: { ...sale.shown, lines: id === 'a' ? LINES : [...LINES].reverse() },
      }));
    }
    await openList();
    fireEvent.press(await screen.findByRole('button', { name: /Anotar como otro producto \(2/ }));
    await screen.findByRole('button', { name: /Cazuela de vacuno/ });
    // The dish that was refused is not offered as its own replacement.
    expect(screen.queryByRole('button', { name: /^Barros Luco/ }) === null).toBe(true);
    fireEvent.press(screen.getByRole('button', { name: /Cazuela de vacuno/ }));
    await waitFor(async () => {
      // Quantity and price stay as they were charged; only the product changes, and the note keeps
      // what was really sold, with its options.
      const other = {
        ...dish,
        productId: productId('Cazuela de vacuno'),
        notes: 'Se vendió: Barros Luco, Palta',
      };
      // The replacement takes the place of the refused dish, first in one sale and second in the
      // other.
      expect((await store.all()).map(({ order }) => order?.items)).toEqual([
        [other, items[1]],
        [items[1], other],
      ]);
    });
  });
});

/**
 * Serves both as a test title and as the value that picks the branch below.
 */
const PRESS_AGAIN = 'press again';

it.each([PRESS_AGAIN, 'go on to close the till'])(
  'books the cash of a bill that was paid twice once, though the answer was lost, and people %s',
  async (next) => {
    // Keeps the failures that are provoked here out of the test output.
    jest.spyOn(console, 'error').mockImplementation();
    signInTo('boldo');
    const cash = { paymentMethodId: 'cash', amount: 5000, isCash: true };
    await enqueueOfflineSale(store, { ...order('twice', 1), ...cash });
    await store.change('twice', (sale) => ({ ...sale, ...UNDECIDED, obstacle: 'paid order' }));
    const { result } = renderHook(() => useCreateCashMovement(SAMPLE_TILL), shift);
    open();
    await act(refreshOfflineSales);
    const { state, switches } = shift.demo;
    // The demo shift may already hold movements, so the test counts from here.
    const before = state.cashMovements.size;
    const path = 'pos-sessions/*/cash-movements';
    const isBooked = () => state.cashMovements.size > before;
    // The movement is booked, but its answer never arrives, so the app can't tell whether it
    // worked.
    switches.add({ method: 'POST', path, lose: 'answer' });
    // Once it is booked, reading the movements fails too. Otherwise the app could find it there
    // and would have no doubt to show.
    switches.add({ method: 'GET', path, times: 100, lose: 'request', when: isBooked });
    const keep = { name: 'Dejar $5.000 en caja' };
    fireEvent.press(await screen.findByRole('button', keep));
    await waitFor(() => expect(toasts.at(-1)?.title).toBe('Puede que ya esté registrado'));
    switches.clear();

    // Like a restart, another movement makes the app forget what had no answer.
    const other = result.current.mutateAsync({ dto: { type: 'CASH_IN', amount: 700 } });
    // This movement is turned down with word that the earlier one was booked, so its 700 must not
    // appear in the count at the end.
    await act(() => expect(other).rejects.toThrow(/sí se registró/));

    await waitFor(() => expect(button(keep.name)).toBeEnabled());
    if (next === PRESS_AGAIN) fireEvent.press(button(keep.name));
    else {
      // The other way out: nobody presses again, and the sale has to leave the list through what
      // closing the till does.
      await act(refreshOfflineSales);
      await act(() => forgetBookedCash(queryClient));
    }
    expect(await screen.findByText('No hay ventas pendientes de sincronizar.')).toBeVisible();
    // One more than before, on both ways: the 5.000 were not booked again, and the 700 not at all.
    expect(state.cashMovements.size).toBe(before + 1);
  },
);
