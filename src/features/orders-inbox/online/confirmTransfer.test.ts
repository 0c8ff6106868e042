/*
 * Runs the hook that confirms a bank transfer against the demo backend, and checks what the
 * cashier is told, what is sent and whether the screen goes back. The router is replaced by a mock
 * whose focus the tests can switch, and toasts are collected in an array. Each test has its own
 * shift, and setup empties the toasts and resets the mock.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { useConfirmTransferFlow } from './useConfirmTransferFlow';

const mockBack = jest.fn();
let mockIsFocused = true;
// Jest lifts this call above the imports, and lets the factory use outer variables only if their
// names start with "mock". They are read inside functions, so not before they have their values.
jest.mock('expo-router', () => ({
  router: { canGoBack: () => true, back: () => mockBack() },
  useNavigation: () => ({ isFocused: () => mockIsFocused }),
}));
// Failures are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
let toasts: AddToastOptions[];
beforeEach(async () => {
  shift = await startTestShift('caja@boldo.test');
  toasts = [];
  // What becomes of the kitchen's tickets is told in its own time.
  const isOfTicket = ({ title }: AddToastOptions) => title.includes('comanda');
  // The adapter has to return an id: push gives the new length, so the first toast kept is "1".
  setToastAdapter({ add: (toast) => (isOfTicket(toast) ? '' : String(toasts.push(toast))) });
  mockBack.mockClear();
  mockIsFocused = true;
});
afterEach(async () => {
  // Or what the kitchen still has to get would be sent again and again.
  useCurrentUserStore.getState().clearUser();
  await shift.end();
});

/**
 * Returns the backend's own record next to the hook, which got the order as fetched. A test can
 * thus change the record behind the screen's back, and read from it what the confirmation did.
 */
async function open() {
  const [order] = shift.demo.state.onlineOrders.values();
  if (!order) throw new Error('The lunch has online orders.');
  const shown = await fetchOnlineOrder(order.id);
  return { order, ...renderHook(() => useConfirmTransferFlow(shown), shift) };
}
const titles = () => toasts.map(({ title }) => title);

it('confirms a transfer once for two quick taps, also when the answer is lost', async () => {
  const { order, result } = await open();
  // The backend carries out the request, but its answer gets lost. The hook must still find out
  // that the money was confirmed, without a second POST.
  shift.demo.switches.add({ path: 'online-orders/*/confirm-transfer', lose: 'answer' });
  await act(() => Promise.all([result.current.confirm(), result.current.confirm()]));
  expect(order).toMatchObject({ paymentStatus: 'PAID', convertedToPosOrderId: expect.any(String) });
  expect(shift.takeCalls().filter((call) => call.startsWith('POST'))).toHaveLength(1);
  expect(titles()).toEqual(['Transferencia confirmada']);
  expect(mockBack).toHaveBeenCalledTimes(1);
});

it('stays after a refusal, and can be tried again', async () => {
  const { result } = await open();
  const path = 'online-orders/*/confirm-transfer';
  shift.demo.switches.add({ path, answer: { status: 403, body: { message: 'No' } } });
  await act(() => result.current.confirm());
  expect(mockBack).not.toHaveBeenCalled();
  await act(() => result.current.confirm());
  // One toast for the refusal and one for the success, as the switch refuses a single request.
  expect(titles()).toHaveLength(2);
  expect(mockBack).toHaveBeenCalledTimes(1);
});

it('confirms no other sum than the one on the screen', async () => {
  const { order, result } = await open();
  // Doubles the dishes after the screen got its copy, so the sums no longer agree.
  order.items.push(...order.items);
  await act(() => result.current.confirm());
  expect(titles()).toEqual([expect.stringMatching(/^El pedido cambió: ahora son \$/)]);
  expect(order.convertedToPosOrderId).toBeNull();
});

it('leaves whoever went on to another screen where they are', async () => {
  const { result } = await open();
  // Not awaited yet: the focus has to change while the confirmation is under way.
  const running = result.current.confirm();
  mockIsFocused = false;
  await act(() => running);
  expect(titles()).toEqual(['Transferencia confirmada']);
  expect(mockBack).not.toHaveBeenCalled();
});
