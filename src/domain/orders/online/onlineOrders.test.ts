/*
 * Runs the online order hooks against a demo service that is started anew before each test and
 * ended after it. The tests press the hooks' buttons, make the service lose requests or answers
 * through its switches, and then compare what the screen shows with the state that the service
 * holds. The first group of writes checks that an order becomes one sale at most, and the second
 * follows that sale through useOnlineOrderProgress. The wrapper of the current shift is needed to
 * render, so hooks can be rendered only inside a test.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { newId } from '#demo/engine/ids';
import { paymentMethodId } from '#demo/seed/catalog';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { showDialog } from '@/ui/dialog/showDialog';
import { useInfiniteOnlineOrders, useOnlineOrder, useOnlineOrders } from './onlineOrderQueries';
import {
  useClaimOnlineOrder,
  useCollectPrepay,
  useConfirmTransfer,
  useConvertOnlineOrder,
  useRejectOnlineOrder,
} from './onlineOrderWrites';
import { useOnlineOrderProgress } from './useOnlineOrderProgress';

// Every question is answered with false at once, so a step that asks first goes no further. The
// test about the unseen round relies on this.
jest.mock('@/ui/dialog/showDialog', () => ({ showDialog: jest.fn(async () => false) }));

let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Hands out the live result object. Read current again after each act, since a copy taken earlier
 * keeps the old render's values and functions.
 */
const use = <Result>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper }).result;
const toasts: AddToastOptions[] = [];

setToastAdapter({
  add(toast) {
    toasts.push(toast);
    return '';
  },
});
setPermissionEnforcement(true);

beforeEach(async () => {
  shift = await startTestShift();
  // Emptied in place: the adapter above holds on to this very array, which is set up once for the
  // whole file.
  toasts.length = 0;
});
afterEach(() => shift.end());

it('shows an accepted order as a sale, in every list', async () => {
  // The key that was put in last, as a Map keeps the order of insertion. The list with a limit of
  // 1 is expected to start with this order.
  const id = [...shift.demo.state.onlineOrders.keys()].at(-1) ?? '';
  // One render holds three lists, the order and both writes, so a single accepted order has to
  // reach all of them.
  const screen = use(() => ({
    list: useOnlineOrders({ status: 'PENDING', branchId: '' }),
    pages: useInfiniteOnlineOrders({ status: 'PENDING' }),
    first: useOnlineOrders({ status: 'PENDING', limit: 1 }),
    order: useOnlineOrder(id),
    claim: useClaimOnlineOrder(),
    convert: useConvertOnlineOrder(),
  }));
  await waitFor(() => expect(screen.current.list.data?.items).toHaveLength(2));
  await waitFor(() => expect(screen.current.pages.data?.items).toHaveLength(2));
  await waitFor(() => expect(screen.current.first.data?.items).toMatchObject([{ id }]));
  // toEqual allows no further keys: the first request carries the status and nothing else.
  expect(shift.demo.switches.received[0]?.query).toEqual({ status: 'PENDING' });

  await act(() => screen.current.claim.mutateAsync(id));
  await act(() => screen.current.convert.mutateAsync({ id }));
  // The order on the page has to learn of its sale's status, too, not only the lists that lose it.
  await waitFor(() => expect(screen.current.order.data?.posOrderStatus).toBe('PREPARING'));
  await waitFor(() => expect(screen.current.list.data?.items).toHaveLength(1));
  await waitFor(() => expect(screen.current.pages.data?.items).toHaveLength(1));
  // Where only the first ones are shown, the next one moves up.
  await waitFor(() => expect(screen.current.first.data?.items).toHaveLength(1));
  const lists = shift.demo.switches.received.filter(({ path }) => path === 'online-orders');
  // Four requests in all. The two full lists were read once each and lost the order without a new
  // request; the list of one was read a second time, because only the service knows which order
  // moves up.
  expect(lists.map(({ query }) => query.limit)).toEqual([undefined, undefined, '1', '1']);
});

const useWrites = () => ({
  claim: useClaimOnlineOrder(),
  convert: useConvertOnlineOrder(),
  collect: useCollectPrepay(),
  transfer: useConfirmTransfer(),
  reject: useRejectOnlineOrder(),
});
type Progress = ReturnType<typeof useOnlineOrderProgress>;
type Writes = ReturnType<typeof useWrites>;

describe('an order that becomes a sale, or not', () => {
  // A function, so that it looks into the state of the shift that is running when the test calls
  // it.
  const atTable = () =>
    [...shift.demo.state.onlineOrders.values()].find(({ channel }) => channel === 'QR');
  const cash = paymentMethodId('Efectivo');

  // These tests provoke lost answers and refusals, so errors on the console are expected here.
  beforeEach(() => jest.spyOn(console, 'error').mockReturnValue());

  test.each<[string, (writes: Writes, id: string) => Promise<unknown>]>([
    ['convert', ({ convert }, id) => convert.mutateAsync({ id })],
    ['collect-prepay', ({ collect }, id) => collect.mutateAsync({ id, paymentMethodId: cash })],
    ['confirm-transfer', ({ transfer }, id) => transfer.mutateAsync({ id })],
  ])('is one after a lost answer of "%s" and another press', async (path, write) => {
    const { id = '' } = atTable() ?? {};
    const writes = use(useWrites);
    // The service does the work and only its answer is lost. The write then has to find out from
    // the order itself whether the step was taken.
    shift.demo.switches.add({ method: 'POST', path: `online-orders/*/${path}`, lose: 'answer' });
    const count = shift.demo.state.orders.size;
    // The second press meets an order that is a sale already. Claiming it and writing again must
    // both succeed, which answerOf makes possible by reading the sale off the order.
    for (let press = 0; press < 2; press++) {
      await act(() => writes.current.claim.mutateAsync(id));
      expect(await act(() => write(writes.current, id))).toBeTruthy();
    }
    // One more than before, not two: both presses lead to the same sale.
    expect(shift.demo.state.orders.size).toBe(count + 1);
  });

  it('does not count as paid because a colleague accepted it', async () => {
    const { id = '' } = atTable() ?? {};
    const writes = use(useWrites);
    // Makes a sale of the order without any payment, as a colleague at another till would.
    await act(() => writes.current.convert.mutateAsync({ id }));
    const payment = writes.current.collect.mutateAsync({ id, paymentMethodId: cash });
    // The order is sold but not PAID, so ifPaid gives null and the refusal stands. Taking the sale
    // alone as proof would report money that nobody has received.
    await act(() => expect(payment).rejects.toMatchObject({ status: 409 }));
  });

  it('is rejected although nobody answers, and not for the reason of a colleague', async () => {
    const { id = '' } = atTable() ?? {};
    const writes = use(useWrites);
    const reject = (reason: string) => writes.current.reject.mutateAsync({ id, reason });
    shift.demo.switches.add({ path: 'online-orders/*/reject', lose: 'answer' });
    // The order reads CANCELLED with the same reason, which counts as done, but isConfirmed stays
    // false because a colleague could have given that reason as well.
    expect(await act(() => reject('Sin stock'))).toMatchObject({
      isConfirmed: false,
      order: { status: 'CANCELLED' },
    });
    // The order is still cancelled for "Sin stock". Another reason does not match rejectedReason,
    // so the 409 reaches the caller.
    await act(() => expect(reject('Local cerrado')).rejects.toMatchObject({ status: 409 }));
  });
});

describe('the sale behind an online order', () => {
  // Takes the first sale with that status. A second call finds the same one as long as its status
  // has not changed.
  const saleThatIs = (wanted: string) =>
    [...shift.demo.state.orders.values()].find(({ status }) => status === wanted)?.id ?? '';

  async function open(status: string) {
    const id = saleThatIs(status);
    const progress = use(() => useOnlineOrderProgress(id));
    // Before the sale has been read, posStatus is something else and the other fields say little,
    // so no test goes on without it.
    await waitFor(() => expect(progress.current.posStatus).toBe(status));
    return progress;
  }

  it('moves forward and says so', async () => {
    const progress = await open('PREPARING');
    expect(progress.current).toMatchObject({
      currentLabel: 'En preparación',
      nextLabel: 'Marcar listo',
      canAdvance: true,
      isClosed: false,
    });
    // A string of at least two digits without a leading zero or decimals: "7900" passes, "0" and
    // "7900.00" do not.
    expect(progress.current.balanceDue).toMatch(/^[1-9]\d+$/);
    await act(() => progress.current.advance());
    await waitFor(() => expect(progress.current.currentLabel).toBe('Lista'));
    expect(toasts).toEqual([
      { title: 'Marcar listo', description: 'La orden está lista.', color: 'success' },
    ]);
  });

  it('takes the right to void to cancel what the kitchen has', async () => {
    const progress = await open('PREPARING');
    expect(progress.current.canCancel).toBe(true);
    // Copies all permissions but this one; the store is then given the rest.
    const { POS_VOID_ORDER: _right, ...rest } = useCurrentUserStore.getState().permissions;
    act(() => useCurrentUserStore.setState({ permissions: rest }));
    expect(progress.current.canCancel).toBe(false);

    // Clears away the calls made so far, so that the empty list below speaks of cancel alone.
    // Calling it directly shows that the step itself checks the right, not just the button.
    shift.takeCalls();
    await act(() => progress.current.cancel('Sin stock'));
    expect(shift.takeCalls()).toEqual([]);
  });

  it('tells why a step was refused, and stays where it was', async () => {
    const progress = await open('PENDING');
    jest.spyOn(console, 'error').mockImplementationOnce(() => {});
    // Here the request itself is lost, so the service never cancels and the sale has to stay
    // PENDING.
    shift.demo.switches.add({ method: 'POST', path: 'pos-orders/*/cancel', lose: 'request' });
    await act(() => progress.current.cancel('Se fue'));
    expect(toasts).toMatchObject([{ title: 'Sin conexión', color: 'danger' }]);
    expect(progress.current.posStatus).toBe('PENDING');
  });

  it.each<[string, (progress: Progress) => Promise<unknown>]>([
    ['cancelled', ({ cancel }) => cancel('Sin stock')],
    ['ready', ({ advance }) => advance()],
  ])('is not %s before people know of a round that its page does not show', async (_is, press) => {
    const progress = await open('PREPARING');
    const sale = shift.demo.state.orders.get(saleThatIs('PREPARING'));
    const [line] = sale?.items ?? [];
    // Pushed straight into the service's state, behind the page's back. Its own id makes it a new
    // line instead of a larger quantity of the first one.
    if (line) sale?.items.push({ ...line, id: newId(), productNameSnapshot: 'Cazuela' });
    // The event has come.
    await act(() => queryClient.refetchQueries());
    await act(() => press(progress.current));
    const message = expect.stringMatching(/^Recién se agregó \d× Cazuela\./);
    expect(showDialog).toHaveBeenLastCalledWith(expect.objectContaining({ message }));
    // Read from the service's record and not from the page: the declined question must have kept
    // the step from being sent.
    expect(sale?.status).toBe('PREPARING');
  });

  it('has nothing to offer once it is closed, or while there is none', async () => {
    const closed = await open('COMPLETED');
    expect(closed.current).toMatchObject({
      isClosed: true,
      balanceDue: null,
      nextLabel: null,
      canCancel: false,
    });
    // Without a sale the hook must still answer, with nothing to press and isClosed false, since
    // no sale is not a closed one.
    expect(use(() => useOnlineOrderProgress(null)).current).toMatchObject({
      canAdvance: false,
      isClosed: false,
      balanceDue: null,
      posStatus: null,
      currentLabel: null,
      nextLabel: null,
      canCancel: false,
    });
  });
});
