/*
 * Opens the page of a kiosk order whose bank transfer is pending, changes the order in the demo
 * state behind the page, and presses the confirm button twice. The first press must bring a toast
 * saying that the order changed, and after the second the order must still be `PENDING`.
 */
import '#tests/rights/OnePage';
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { paymentMethodId } from '#demo/seed/catalog';
import { renderPage } from '#tests/rights/renderPage';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';

it('a second tap confirms no transfer for what was ordered since its customer sent the money', async () => {
  const shift = await startTestShift();
  // The refusal is written there, too.
  jest.spyOn(console, 'error').mockReturnValue();
  const toasts: AddToastOptions[] = [];
  // `push` returns the new length, so the toasts get the ids "1", "2" and so on.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  const items = [{ product: 'Barros Luco' }];
  const { id } = placeOnlineOrder(shift.demo, { items, channel: 'KIOSK' });
  const order = found(shift.demo.state.onlineOrders.get(id), 'the order');
  const transfer = { paymentStatus: 'PENDING', paymentMethodId: paymentMethodId('Transferencia') };
  Object.assign(order, transfer);
  renderPage(`/pos-online-orders/${id}`, shift);
  const confirm = () => screen.getByRole('button', { name: 'Confirmar transferencia' });
  await screen.findByRole('button', { name: 'Confirmar transferencia' });
  // The spread is read before the push, so one item becomes two, after the page has already shown
  // its button.
  order.items.push(...order.items);
  fireEvent.press(confirm());
  await waitFor(() => expect(toasts[0]?.title).toMatch(/^El pedido cambió/));
  fireEvent.press(confirm());
  // Without this wait the status below could be read before the second press has had its effect.
  await waitFor(() => expect(confirm()).toBeEnabled());
  expect(order.status).toBe('PENDING');
  await shift.end();
});
