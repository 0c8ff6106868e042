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
  const finding = openToVoid({ orderId }, open);
  showLayer('charge', { node: null, onBack: () => undefined });
  await finding;
  expect(open).not.toHaveBeenCalled();
  clearLayers();
  toasts[0]?.action?.onPress();
  expect(open.mock.calls).toEqual([[{ refundOrderId: orderId }]]);
  await openToVoid({ orderId }, open);
  expect(open).toHaveBeenCalledTimes(2);
  await shift.end();
});
