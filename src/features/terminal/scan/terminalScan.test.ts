/*
 * Runs useTerminalScan and useRecoverOrder against a demo service that starts anew for each test,
 * and checks what reaches the cart, the toasts and the callbacks. Plain products go into the cart
 * store straight from a scan, whereas weighed goods, tokens and cards are handed to callbacks that
 * only take notes. Tests bend the service through `shift.demo.switches`, and change its data
 * before the product list is fetched into the shared query client. The cart and the toast adapter
 * are module-wide too, which is why they are set again before each test.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { productId } from '#demo/seed/catalog';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { orderKeys } from '@/core/cache/queryKeys';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';
import type { PosOrder } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { productLine } from '@/domain/sales/cart/productLine';
import { useLineProblems } from '@/domain/sales/checkout/line-problems/useLineProblems';
import { checkoutStore } from '@/domain/sales/checkout/on-screen/checkoutStore';
import { refuseInBetween } from '@/domain/sales/scanning/refusedScans';
import { clearLayers, showLayer, useLayers } from '@/ui/overlay/layers';
import { clearToasts, dismissToast, isShown, showToast, useToasts } from '@/ui/toast/toasts';
import { useRecoverOrder } from './useRecoverOrder';
import { useTerminalScan } from './useTerminalScan';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

const BREAD = '7801234500024';
const TOKEN = '0b1c2d3e4f5061728394a5b6c7d8e9f0';

let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Holds what the default adapter was given. Tests about notices that change or go away put the
 * real toast functions in its place, and this list then stays empty.
 */
let toasts: AddToastOptions[];

beforeEach(async () => {
  shift = await startTestShift();
  toasts = [];
  // push returns the new length, which serves as the id of the toast: "1", then "2".
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  useActiveOrderStore.getState().clearOrder();
});
afterEach(() => shift.end());

/**
 * Gives lines such as "2 Pan amasado", so that one comparison checks names, quantities and order.
 */
const cart = () =>
  useActiveOrderStore.getState().items.map(({ quantity, name }) => `${quantity} ${name}`);

/**
 * Mounts the hook with callbacks that note their kind and argument in `handed`, such as "select
 * Queso de campo". `select` and `selectScanned` share one callback, so the notes don't tell them
 * apart. `goOn` renders again with `isElsewhere` true, which a scan still under way sees once its
 * answer comes.
 */
function openTerminal() {
  const handed: string[] = [];
  const note = (kind: string) => (code: string) => void handed.push(`${kind} ${code}`);
  const codes = { onOrderToken: note('order'), onQrPoint: note('table'), onGiftCard: note('card') };
  const select = ({ name }: Product) => note('select')(name);
  const { result, rerender } = renderHook(
    (isElsewhere: boolean) =>
      useTerminalScan({ select, selectScanned: select }, codes, isElsewhere),
    { wrapper: shift.wrapper, initialProps: false },
  );
  const scan = (code: string) => act(() => result.current.scan(code));
  return { handed, result, scan, goOn: () => rerender(true) };
}

/** The service is as slow as a test needs it, however busy the machine is. */
function holdAnswer() {
  // The function given to a Promise runs at once, so `answer` is already the real resolve by the
  // time it is returned.
  let answer = () => {};
  const until = new Promise<void>((resolve) => {
    answer = resolve;
  });
  return { until, answer };
}

it('puts plain products in the cart and reads on', async () => {
  // Which restricts nobody.
  Object.assign(shift.demo.state.products.get(productId('Pan amasado')) ?? {}, {
    ageRestriction: 0,
  });
  const { scan } = openTerminal();
  // False means that nothing took over, so a camera could read the next code.
  expect(await scan(BREAD)).toBe(false);
  // Spaces around a code don't count: the same line goes up to 2.
  expect(await scan(` ${BREAD} `)).toBe(false);
  expect(cart()).toEqual(['2 Pan amasado']);
  expect(toasts).toEqual([]);
});

it('takes services without options as it takes products', async () => {
  for (const name of ['Pan amasado', 'Queso de campo']) {
    const [product] = [...shift.demo.state.products.values()].filter((one) => one.name === name);
    Object.assign(product ?? {}, { productType: 'SERVICE' });
  }
  const { scan, handed } = openTerminal();
  await scan(BREAD);
  // A weighed product isn't added by the scan itself, even as a service. It goes to the add flow,
  // which only takes a note here, so the cart holds the bread alone.
  await scan('2000420012345');
  expect(cart()).toEqual(['1 Pan amasado']);
  expect(handed).toEqual(['select Queso de campo']);
  expect(toasts).toEqual([]);
});

it('names what it has added where the cart is out of sight', async () => {
  const { result } = openTerminal();
  await act(() => result.current.scan(BREAD, { hidesCart: true }));
  await act(() => result.current.scan('2000420012345', { hidesCart: true }));
  // One toast for two scans: the cheese is handed over instead of added, and whatever opens for it
  // can be seen anyway.
  expect(toasts).toMatchObject([{ title: 'Se agregó Pan amasado', color: 'success' }]);
});

// Each row has a code and the note it must leave. The last one also shows that a gift card code is
// put in capitals before its handler gets it.
test.each([
  ['2000420012345', 'select Queso de campo'],
  [TOKEN, `order ${TOKEN}`],
  ['kova-1a2b-3c4d-5e6f', 'card KOVA-1A2B-3C4D-5E6F'],
])('what %s stands for takes over from the camera', async (code, taken) => {
  const { scan, handed } = openTerminal();
  expect(await scan(code)).toBe(true);
  expect(handed).toEqual([taken]);
  expect(cart()).toEqual([]);
});

it('lets the cashier choose among several products', async () => {
  const { scan, handed, result } = openTerminal();
  // Several matches count as taking over, since the choice needs the screen that the camera fills.
  expect(await scan('pan')).toBe(true);
  const [first] = result.current.matches?.items ?? [];
  if (!first) throw new Error('nothing to choose from');
  act(() => result.current.pickMatch(first));
  expect(handed).toEqual([`select ${first.name}`]);
  // Picking also clears the matches, which is what takes the sheet away.
  expect(result.current.matches).toBeNull();
});

it('a label of the shop that looks like that of a scale is its own product, also without a network', async () => {
  const { variants } = shift.demo.state;
  const [jam] = [...variants.values()].filter(({ barcode }) => barcode === '7801234500031');
  if (jam) jam.barcode = '2000420000011';
  // The product list has to be in the cache before the network goes, because a scan without a
  // network is answered from it.
  await queryClient.fetchQuery(allProductsQuery({ isActive: true }));
  const { scan, handed } = openTerminal();
  // One round with a network and one without. Each adds a jar and hands over a cheese, which makes
  // 2 jars and two notes.
  for (const isOffline of [false, true]) {
    shift.demo.switches.setOffline(isOffline);
    await scan('2000420000011');
    // Each piece of cheese has another weight on its label.
    await scan(isOffline ? '2000420054321' : '2000420012345');
  }
  expect(cart()).toEqual(['2 Mermelada de la casa']);
  expect(handed).toEqual(['select Queso de campo', 'select Queso de campo']);
  expect(toasts).toEqual([]);

  // Whoever scans thirty of them in a minute asks for nothing else.
  shift.demo.switches.setOffline(false);
  // Empties the log in place, so that only the requests of the next scan are counted.
  shift.demo.switches.received.length = 0;
  await scan('2000420000011');
  expect(shift.demo.switches.received).toHaveLength(1);
});

it('a label of the shop that nobody has scanned here is no piece of what a scale weighs', async () => {
  const [jam] = [...shift.demo.state.variants.values()].filter(
    ({ barcode }) => barcode === '7801234500031',
  );
  if (jam) jam.barcode = '2000420000011';
  await queryClient.fetchQuery(allProductsQuery({ isActive: true }));
  const { scan, handed } = openTerminal();
  // What the scale's number stands for is of no interest then.
  const when = ({ query }: { query: Record<string, string> }) => query.search === '00042';
  shift.demo.switches.add({ path: 'products', when, times: 9, answer: { status: 500 } });
  await scan('2000420000011');
  expect(cart()).toEqual(['1 Mermelada de la casa']);
  shift.demo.switches.setOffline(true);
  // It has the same digits 00042 as the cheese, but the list holds another label of that form as a
  // product of its own. Without a network nobody can tell which of the two this is, so it is
  // refused and not handed over as cheese.
  await scan('2000420000028');
  expect(handed).toEqual([]);
  expect(toasts).toMatchObject([{ title: 'No se agregó "2000420000028"' }]);
});

// The columns are the code, what the notice calls it and the reason. A product that was found goes
// by its name, while a code that led to none stays in quotes.
test.each([
  ['xyz-404', '"xyz-404"', 'Ningún producto tiene ese código.'],
  ['schop 500', 'Schop 500 cc', 'Pide verificar la edad: tocalo en la lista.'],
  ['plateada', 'Plateada al horno', 'Tiene opciones: tocalo en la lista para elegirlas.'],
  ['pizza', 'Pizza de la casa', 'Tiene opciones: tocalo en la lista para elegirlas.'],
  [BREAD, `"${BREAD}"`, 'Sin conexión: Verifica tu red y vuelve a intentar.'],
])(
  '%s adds nothing, and says so until somebody has seen it: %s',
  async (code, what, description) => {
    // Only the bread would be added otherwise, so its row alone loses the network. The others need
    // an answer to get to their own reasons.
    shift.demo.switches.setOffline(code === BREAD);
    const { scan, handed } = openTerminal();
    expect(await scan(code)).toBe(false);
    expect([...handed, ...cart()]).toEqual([]);
    // A timeout of 0 keeps the notice on screen until somebody dismisses it.
    expect(toasts).toMatchObject([{ title: `No se agregó ${what}`, description, timeout: 0 }]);
  },
);

it('names all that was refused in one notice, without what is in the cart by now', async () => {
  const notices = renderHook(useToasts);
  // The notice is rewritten and dismissed along the way, which only the real toast functions can
  // show.
  setToastAdapter({ add: showToast, dismiss: dismissToast, isShown });
  const { scan } = openTerminal();
  shift.demo.switches.setOffline(true);
  for (const code of [BREAD, '7801234500031', BREAD]) await scan(code);
  shift.demo.switches.setOffline(false);
  await scan('pizza');
  // Four refusals but three products: the bread was read twice and counts once in the title, with
  // "(2 veces)" behind its code.
  expect(notices.result.current).toMatchObject([
    {
      title: '3 productos no se agregaron',
      description: expect.stringContaining(
        `"${BREAD}" (2 veces), "7801234500031", Pizza de la casa.`,
      ),
    },
  ]);
  await scan('7801234500031');
  await scan(BREAD);
  // One successful scan of the bread settles both of its refusals. With a single product left, the
  // title names it instead of counting.
  expect(notices.result.current).toMatchObject([{ title: 'No se agregó Pizza de la casa' }]);
  const { items } = await queryClient.fetchQuery(allProductsQuery({ isActive: true }));
  const pizza = items.find(({ name }) => name === 'Pizza de la casa');
  if (!pizza) throw new Error('no pizza');
  // Added past the scanner, as if from the list. The line in the cart is what settles the refusal,
  // not the way it got there.
  act(() => useActiveOrderStore.getState().addItem(productLine(pizza, { unitPrice: '9900.00' })));
  expect(notices.result.current).toMatchObject([{ leaving: true }]);
  act(clearToasts);
});

it('of two equal jars, the one that was not found stays on the notice until it is scanned again', async () => {
  const notices = renderHook(useToasts);
  const { until, answer } = holdAnswer();
  // The first refusal shows a toast, and that toast lets the held answer go. So the first jar is
  // surely refused before the second one is found.
  const add = (toast: AddToastOptions) => {
    answer();
    return showToast(toast);
  };
  setToastAdapter({ add, dismiss: dismissToast, isShown });
  const { scan, result } = openTerminal();
  shift.demo.switches.add({ path: 'products', lose: 'request' });
  // Not awaited, so that both scans are under way at once. The lost request is set up before this
  // call and the held one after it, which gives each scan its own fate.
  const first = result.current.scan('7801234500031');
  // Found once the other one was refused.
  shift.demo.switches.add({ path: 'products', until });
  await act(() => Promise.all([first, result.current.scan('7801234500031')]));
  expect(cart()).toEqual(['1 Mermelada de la casa']);
  // The second scan began before the first was refused, so its success is no second try for the
  // first jar. Only a scan that starts after the refusal, as below, settles it.
  expect(notices.result.current).toMatchObject([{ title: 'No se agregó "7801234500031"' }]);
  await scan('7801234500031');
  expect(notices.result.current).toMatchObject([{ leaving: true }]);
  act(clearToasts);
});

it('what one customer left unpaid is told until the next one is served', async () => {
  const notices = renderHook(useToasts);
  setToastAdapter({ add: showToast, dismiss: dismissToast, isShown });
  const { scan } = openTerminal();
  await scan(BREAD);
  await scan('pizza');
  // Emptying the order ends the sale of this customer. What was still refused then is no longer
  // "No se agregó" but left unpaid.
  act(() => useActiveOrderStore.getState().clearOrder());
  expect(notices.result.current).toMatchObject([{ title: 'Quedó sin cobrar Pizza de la casa' }]);
  await scan('plateada');
  // The refusal of the next customer replaces what the last one left, instead of being counted
  // together with it.
  expect(notices.result.current).toMatchObject([{ title: 'No se agregó Plateada al horno' }]);
  await scan(BREAD);
  // The bread settles only its own refusals, so the one for the Plateada stays.
  expect(notices.result.current).toMatchObject([{ title: 'No se agregó Plateada al horno' }]);
  act(() => useActiveOrderStore.getState().clearOrder());
  await scan(BREAD);
  // The Plateada became a leftover when the order was cleared, and the first product of the next
  // customer ends that notice.
  expect(notices.result.current).toMatchObject([{ leaving: true }]);
  act(clearToasts);

  // The next customer puts their jam down while this one pays.
  await scan('pizza');
  // Called directly because no WedgeScanner is mounted here to pass refused codes on.
  for (const _jar of ['one', 'another']) act(() => void refuseInBetween('7801234500031'));
  act(() => useActiveOrderStore.getState().clearOrder());
  const titles = () =>
    notices.result.current.filter(({ leaving }) => !leaving).map(({ title }) => title);
  expect(titles()).toContain('Quedó sin cobrar Pizza de la casa');
  await scan(BREAD);
  // The bread starts the next sale. That ends the leftover pizza but keeps the two jars, which
  // belong to the customer now being served.
  expect(titles()).toHaveLength(1);
  // The code has to be looked up before the notice can give the name of the jam, hence the wait.
  await waitFor(() =>
    expect(notices.result.current).toMatchObject([
      {
        title: 'No se agregó Mermelada de la casa',
        description: expect.stringMatching(/^Se escaneó 2 veces\. /),
      },
    ]),
  );
  act(clearToasts);
});

it('a jar that is found while its customer pays is told to be theirs once they have paid', async () => {
  const notices = renderHook(useToasts);
  setToastAdapter({ add: showToast, dismiss: dismissToast, isShown });
  const { result, scan, goOn } = openTerminal();
  await scan(BREAD);
  // Not awaited: the terminal must be out of sight before the answer comes.
  const late = result.current.scan('7801234500031');
  goOn();
  await act(() => late);
  expect(notices.result.current).toMatchObject([{ title: 'No se agregó Mermelada de la casa' }]);
  act(() => useActiveOrderStore.getState().clearOrder());
  // The jar was scanned during this sale, so it counts as this customer's although it was refused
  // after they had moved on to pay.
  const title = 'Quedó sin cobrar Mermelada de la casa';
  expect(notices.result.current).toMatchObject([{ title }]);
  act(clearToasts);
});

it('sells without a network what it has scanned before, at the price of now', async () => {
  const { scan } = openTerminal();
  const { queryKey } = allProductsQuery({ isActive: true });
  const onSale = await queryClient.fetchQuery(allProductsQuery({ isActive: true }));
  await scan(BREAD);
  // Changes the price in the cached list only, which shows that a sale without a network takes it
  // from there and not from the earlier scan.
  const dearer = onSale.items.map((product) => ({ ...product, defaultPrice: '650.00' }));
  queryClient.setQueryData(queryKey, { ...onSale, items: dearer });
  shift.demo.switches.setOffline(true);
  await scan(BREAD);
  // Both pieces cost 650.00, including the one that was added before the price went up.
  expect(useActiveOrderStore.getState().items).toMatchObject([
    { name: 'Pan amasado', quantity: 2, unitPrice: '650.00' },
  ]);
  expect(toasts).toEqual([]);

  // Having been scanned before isn't enough: a product that has left the list is refused.
  queryClient.setQueryData(queryKey, { ...onSale, items: [] });
  await scan(BREAD);
  expect(toasts).toMatchObject([{ title: `No se agregó "${BREAD}"` }]);
});

it('sells what the office has added since the till read its products', async () => {
  const { products } = shift.demo.state;
  const bread = [...products.values()].filter(({ name }) => name === 'Pan amasado');
  // Hidden while the list is read and back right afterwards, so the cache lacks the bread and the
  // service has it.
  for (const { id } of bread) Object.assign(products.get(id) ?? {}, { isActive: false });
  await queryClient.fetchQuery(allProductsQuery({ isActive: true }));
  for (const { id } of bread) Object.assign(products.get(id) ?? {}, { isActive: true });
  await openTerminal().scan(BREAD);
  expect(cart()).toEqual(['1 Pan amasado']);
  const problems = renderHook(useLineProblems, { wrapper: shift.wrapper }).result;
  // The list in the cache may still be the old one, yet the line must not be reported as a product
  // no longer on sale.
  expect(problems.current).toEqual([]);
});

// Each row is one way for the sale to move on while a code is being looked up. Only the last needs
// `goOn`; the others change a store directly.
it.each([
  ['has paid', () => useActiveOrderStore.getState().clearOrder()],
  ['is paying', () => checkoutStore.setState({ isProcessing: true })],
  [
    'has given way to other guests',
    () => useActiveOrderStore.setState({ attachedOrder: { id: 'theirs', orderNumber: 7 } }),
  ],
  [
    'has another cashier',
    () =>
      useCurrentUserStore.setState(({ user }) => ({ user: user && { ...user, id: 'the next' } })),
  ],
  ['is out of sight', (goOn: () => void) => goOn()],
])('a code that is found once its customer %s changes no sale', async (_what, charge) => {
  const { result, scan, goOn } = openTerminal();
  await scan(BREAD);
  const { until, answer } = holdAnswer();
  shift.demo.switches.add({ path: 'products', until });
  const late = result.current.scan('7801234500031');
  // The notice proves that the search is under way. Without this wait, `charge` might come before
  // the scan has begun.
  await waitFor(() => expect(toasts).toMatchObject([{ title: 'Buscando "7801234500031"…' }]));
  charge(goOn);
  // Read after `charge`, because paying empties the cart. What counts is that the late answer
  // changes nothing from here on.
  const left = cart();
  answer();
  await late;
  // This store outlives the test, and a flag left on would make the following scans look as if
  // somebody were paying.
  checkoutStore.setState({ isProcessing: false });
  expect(cart()).toEqual(left);
  expect(toasts.at(-1)).toMatchObject({ title: 'No se agregó Mermelada de la casa', timeout: 0 });
});

describe('the order that the terminal was opened for', () => {
  function open(id: string | undefined) {
    // Returns what `hasGoneOn` says at the moment of the call, so that toHaveReturnedWith can
    // check it.
    const takeOver = jest.fn((_order: PosOrder, hasGoneOn: () => boolean) => hasGoneOn());
    const done = jest.fn();
    const { rerender } = renderHook(
      (props: { id: string | undefined }) => useRecoverOrder(props.id, takeOver, done),
      { wrapper: shift.wrapper, initialProps: { id } },
    );
    return { takeOver, done, reopen: (next: string | undefined) => rerender({ id: next }) };
  }
  function someOrder() {
    const [order] = shift.demo.state.orders.values();
    if (!order) throw new Error('no order to take over');
    return order;
  }

  it('is taken over once each time, as it is now', async () => {
    const order = someOrder();
    // An updatedAt of 1 is a millisecond after 1970, so the copy numbered 999 is stale and read
    // again. The hook has to wait for that instead of showing the copy.
    queryClient.setQueryData(
      orderKeys.detail(order.id),
      { ...order, orderNumber: 999 },
      { updatedAt: 1 },
    );
    const { takeOver, done, reopen } = open(order.id);
    await waitFor(() => expect(done).toHaveBeenCalledTimes(1));
    expect(takeOver.mock.calls[0]?.[0].orderNumber).toBe(order.orderNumber);
    expect(takeOver).toHaveReturnedWith(false);
    // Reading the order again ends in another finished fetch, but its id has been handled already.
    await act(() => queryClient.invalidateQueries({ queryKey: orderKeys.all }));
    expect(takeOver).toHaveBeenCalledTimes(1);

    // The id has to go away in between, as `done` makes it do. The hook remembers the last id and
    // does nothing for the same one twice in a row.
    reopen(undefined);
    reopen(order.id);
    await waitFor(() => expect(takeOver).toHaveBeenCalledTimes(2));
  });

  it.each([
    ['a sheet', () => showLayer('charge', { node: null, onBack: () => undefined })],
    ['another page', () => useLayers.setState({ page: '/pos-tables' })],
  ])('covers nothing when people have opened %s meanwhile', async (_what, goOn) => {
    shift.demo.switches.add({ path: 'pos-orders/*', delayMs: 400 });
    const { takeOver } = open(someOrder().id);
    // At 200 ms the hook has been watching the screen since 100 ms, and the order is due only at
    // 400 ms. What opens now therefore counts as done by people, not as part of arriving.
    await act(() => new Promise((later) => setTimeout(later, 200)));
    act(goOn);
    await waitFor(() => expect(takeOver).toHaveReturnedWith(true));
    act(clearLayers);
  });

  it('is asked for again after it could not be loaded', async () => {
    const { id } = someOrder();
    shift.demo.switches.add({ path: 'pos-orders/*', answer: { status: 404 } });
    const { takeOver, done, reopen } = open(id);
    await waitFor(() => expect(done).toHaveBeenCalledTimes(1));
    expect(toasts).toMatchObject([{ color: 'danger' }]);
    reopen(undefined);
    reopen(id);
    await waitFor(() => expect(takeOver).toHaveBeenCalledTimes(1));
    // Still the one toast of the failed load: the second try worked and didn't show the old error
    // again.
    expect(toasts).toHaveLength(1);
  });
});
