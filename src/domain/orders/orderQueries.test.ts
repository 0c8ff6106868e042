/*
 * Runs the order queries and mutations as hooks against a demo service that keeps orders in memory
 * and records each request. Tests set switches on that service to lose requests or answers, then
 * compare three things: what the hook shows, what the service holds and what was sent. Most of
 * them first wait until the order is loaded, because a change is shown by patching the cached
 * order.
 */
import { useMutation } from '@tanstack/react-query';
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { orderView } from '#demo/flows/orderBook';
import { productId } from '#demo/seed/catalog';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { startTestShift } from '#tests/startTestShift';
import { stumbleAfter } from '#tests/stumbleAfter';
import { queryClient } from '@/core/cache/queryClient';
import {
  createOrderMutation,
  patchOrderDetailFromList,
  useInfiniteOrders,
  useOrder,
  useOrders,
  useSetOrderName,
  useTransferOrderSession,
  useTransitionOrder,
} from './orderQueries';

/**
 * Replaced before each test, so the helpers below read it when called and must not be used while
 * the tests are being declared.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
const received = () => shift.demo.switches.received;
/**
 * Gives back the live result object. Read its current anew after each step, since a copy taken
 * earlier keeps the old render.
 */
const use = <Result>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper }).result;

beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

it('sends only the filters that the server knows and that say something', async () => {
  const filters = { status: 'PENDING', waiterId: null, search: '', open: true, foo: 1 };
  const orders = use(() => useOrders(filters));
  await waitFor(() => expect(orders.current.data?.items).toHaveLength(1));
  // The null waiter, the empty search and the unknown foo are gone, and true travels as text.
  expect(received()[0]?.query).toEqual({ status: 'PENDING', open: 'true' });
});

// An empty id makes orderQuery use skipToken, so the query stays idle and no request goes out.
it('asks for nothing without an id', async () => {
  expect(use(() => useOrder('')).current.fetchStatus).toBe('idle');
  expect(received()).toEqual([]);
});

// With five orders and a limit of 3, the pages hold 3 and 2. The second is the last, so
// hasNextPage turns false.
it('shows all loaded pages as one list', async () => {
  const orders = use(() => useInfiniteOrders({ limit: 3 }));
  await waitFor(() => expect(orders.current.data?.items).toHaveLength(3));
  await act(() => orders.current.fetchNextPage());
  await waitFor(() => expect(orders.current.data?.items).toHaveLength(5));
  expect(orders.current.hasNextPage).toBe(false);
  expect(received().map(({ query }) => query.page)).toEqual(['1', '2']);
});

describe('a change', () => {
  // Picks the order by its status rather than by a fixed id. Were there none, the empty id would
  // leave useOrder idle and the test would fail while waiting.
  const orderInKitchen = () =>
    [...shift.demo.state.orders.values()].find(({ status }) => status === 'PREPARING')?.id ?? '';

  it('shows at once, and the lists follow', async () => {
    const id = orderInKitchen();
    const screen = use(() => ({
      order: useOrder(id),
      list: useOrders({ status: 'PREPARING' }),
      move: useTransitionOrder(),
    }));
    await waitFor(() => expect(screen.current.order.data?.status).toBe('PREPARING'));
    // Both reads have to be done before the switch below silences further ones; otherwise there
    // would be nothing in the cache to change.
    await waitFor(() => expect(screen.current.list.data?.items).toHaveLength(1));

    // Even if nothing can be read any more, the screen knows what became of the order.
    shift.demo.switches.add({ method: 'GET', path: 'pos-orders/*', lose: 'silence' });
    // The reason is only a space, which sendTransition trims to nothing, so the request goes out
    // without a body.
    await act(() => screen.current.move.mutateAsync({ id, action: 'ready', reason: ' ' }));
    await waitFor(() => expect(screen.current.order.data?.status).toBe('READY'));
    expect(received().find(({ path }) => path.endsWith('/ready'))?.body).toBeNull();
    // The order is READY now and has to leave a list filtered by PREPARING. The count below proves
    // that this came from the answer to the step, not from a second reading of the list.
    await waitFor(() => expect(screen.current.list.data?.items).toEqual([]));
    // The answer has all that the list needs, which may be long.
    expect(received().filter(({ path }) => path === 'pos-orders')).toHaveLength(1);
  });

  it('that the live link has told of counts as taken, though the service answers nothing but failures', async () => {
    const id = orderInKitchen();
    const screen = use(() => ({ order: useOrder(id), move: useTransitionOrder() }));
    await waitFor(() => expect(screen.current.order.data).toBeDefined());
    // With no usable answer to the step or to reading the order, readAfterStep is left with the
    // cached order.
    stumbleAfter(shift.demo.switches, {
      path: 'pos-orders/*/ready',
      begins() {
        // Puts READY into the cache as news from elsewhere would. hasTaken accepts that status for
        // the action "ready", so the mutation resolves instead of failing.
        patchOrderDetailFromList(queryClient, { id, status: 'READY' });
        return true;
      },
    });
    await act(() => screen.current.move.mutateAsync({ id, action: 'ready' }));
    expect(screen.current.order.data?.status).toBe('READY');
  });

  it('that is refused leaves the screen as it was', async () => {
    const id = orderInKitchen();
    const screen = use(() => ({ order: useOrder(id), move: useTransitionOrder() }));
    await waitFor(() => expect(screen.current.order.data).toBeDefined());
    // Completing an unpaid order is a real refusal: isEcho matches neither its code nor any
    // headers, so the error reaches the caller.
    await act(() =>
      expect(screen.current.move.mutateAsync({ id, action: 'complete' })).rejects.toMatchObject({
        errorCode: 'ORDER_NOT_FULLY_PAID',
      }),
    );
    expect(screen.current.order.data?.status).toBe('PREPARING');
    // One request read the order and one tried the step. A refusal of this kind causes no further
    // reading.
    expect(received()).toHaveLength(2);
  });

  // In both cases the sender gets no plain success, so the outcome has to be found by reading the
  // order and comparing its till with the target.
  it.each([
    ['lost', { lose: 'answer' }],
    ['to a second sending', { answer: { status: 409 }, lose: 'answer' }],
  ] as const)('of the till counts also when its answer was %s', async (_case, fault) => {
    const id = orderInKitchen();
    const { tills, orders } = shift.demo.state;
    const sample = tills.get(SAMPLE_TILL);
    // The target till has to exist in the service, so the sample is copied under another id.
    if (sample) tills.set('other', { ...sample, id: 'other' });
    shift.demo.switches.add({ path: 'pos-orders/*/transfer-session', ...fault });
    const hand = use(() => useTransferOrderSession());
    await act(() => hand.current.mutateAsync({ orderId: id, targetSessionId: 'other' }));
    // Looks at the service's own state, since the hook resolving would not prove that the order
    // moved.
    expect(orders.get(id)?.sessionId).toBe('other');
  });

  it('of the till counts where the order keeps the one that it was made at, too', async () => {
    const id = orderInKitchen();
    const { switches, state } = shift.demo;
    const order = state.orders.get(id);
    if (!order) throw new Error('no order');
    // The transfer itself never arrives, so only the order read afterwards can show that it is
    // done.
    switches.add({ path: 'pos-orders/*/transfer-session', times: 9, lose: 'request' });
    // sessionId still names the first till. The check in transferMutation has to look at
    // responsibleSessionId first, or it would take the transfer for undone.
    const body = { ...orderView(order), responsibleSessionId: 'other' };
    switches.add({ method: 'GET', path: `pos-orders/${id}`, answer: { status: 200, body } });
    const hand = use(() => useTransferOrderSession());
    const transfer = { orderId: id, targetSessionId: 'other' };
    const moved = await act(() => hand.current.mutateAsync(transfer));
    expect(moved.responsibleSessionId).toBe('other');
  });

  it('can take the name off an order', async () => {
    const id = orderInKitchen();
    const rename = use(() => useSetOrderName());
    shift.demo.switches.add({ path: 'pos-orders/*/order-name', lose: 'answer' });
    // Gives the order a name first, so that there is one to take off, and does so although the
    // answer is lost.
    await act(() => rename.current.mutateAsync({ orderId: id, orderName: 'Ana' }));
    // A null name is sent as undefined, which JSON leaves out, so the request carries no orderName
    // at all.
    const order = await act(() => rename.current.mutateAsync({ orderId: id, orderName: null }));
    expect(order.orderName).toBeNull();
  });

  it('stays paid when an answer about it comes later than the news', async () => {
    const id = orderInKitchen();
    const screen = use(() => ({ order: useOrder(id), rename: useSetOrderName() }));
    await waitFor(() => expect(screen.current.order.data).toBeDefined());
    // The date lies far ahead, so that whatever the service answers counts as older. updatedAt
    // values are compared as text, which works for ISO dates of the same form.
    const paid = { status: 'COMPLETED', updatedAt: '2999-01-01T00:00:00Z' } as const;
    act(() => patchOrderDetailFromList(queryClient, { id, ...paid }));
    // The answer to the renaming and the refetch below take different ways into the cache, and
    // both have to pass through newest. Without it either would put the unpaid order back.
    await act(() => screen.current.rename.mutateAsync({ orderId: id, orderName: 'Ana' }));
    await act(() => screen.current.order.refetch());
    expect(screen.current.order.data).toMatchObject(paid);
  });
});

it('creates an order under the approval of a manager', async () => {
  // These options have no hook of their own here, so the test hands them to useMutation directly.
  const create = use(() => useMutation(createOrderMutation));
  const order = await act(() =>
    create.current.mutateAsync({
      dto: {
        sessionId: SAMPLE_TILL,
        waiterId: memberId('caja@boldo.test'),
        channel: 'POS',
        diningMode: 'TAKEAWAY',
        offlineId: 'cart-1',
        items: [{ productId: productId('Espresso'), quantity: 2, unitPrice: '1990.00' }],
      },
      headers: { 'X-Approval-Token': 'approved' },
    }),
  );
  expect(order).toMatchObject({ status: 'PENDING', items: [{ quantity: 2 }] });
  // Header names don't depend on case, and the service lists them in lower case. Being the first
  // entry, the creation went out before any reading.
  expect(received()[0]?.headers['x-approval-token']).toBe('approved');
});
