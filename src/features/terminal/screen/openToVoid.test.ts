/*
 * Checks which tool openToVoid asks for, and when it holds back. The orders come from the demo
 * state of a test shift, and a mocked open records each tool. Toasts are collected so that a test
 * can press their action.
 */
import '@/core/device/writeBehindStorage';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { clearLayers, showLayer } from '@/ui/overlay/layers';
import { openToVoid } from './openToVoid';

it('covers no payment of the next customer with a sale that a slow service finds late', async () => {
  const shift = await startTestShift();
  const toasts: AddToastOptions[] = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  const [orderId = ''] = shift.demo.state.orders.keys();
  const open = jest.fn();
  // Not awaited yet: the charge layer has to appear while the order is still being looked up.
  const finding = openToVoid({ orderId }, open);
  showLayer('charge', { node: null, onBack: () => undefined });
  await finding;
  expect(open).not.toHaveBeenCalled();
  clearLayers();
  toasts[0]?.action?.onPress();
  expect(open.mock.calls).toEqual([[{ refundOrderId: orderId }]]);
  // No layer comes in between this time, so the tool opens directly, as the second call.
  await openToVoid({ orderId }, open);
  expect(open).toHaveBeenCalledTimes(2);
  await shift.end();
});

it('takes back a sale that has cost nothing where the service still allows it', async () => {
  const shift = await startTestShift();
  const order = [...shift.demo.state.orders.values()].find(({ status }) => status === 'PENDING');
  if (!order) throw new Error('Nobody is eating.');
  const { id } = order;
  const open = jest.fn();
  await openToVoid({ orderId: id }, open);
  // The same order gives the other answer once its status has changed, from void to refund.
  order.status = 'COMPLETED';
  await openToVoid({ orderId: id }, open);
  expect(open.mock.calls).toEqual([[{ voidOrderId: id }], [{ refundOrderId: id }]]);
  await shift.end();
});
