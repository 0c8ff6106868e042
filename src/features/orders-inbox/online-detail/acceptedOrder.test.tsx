import '#tests/rights/OnePage';
import { screen } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { renderPage } from '#tests/rights/renderPage';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';

it('offers no step before it has told what was given back, which would move the button', async () => {
  const shift = await startTestShift();
  const items = [{ product: 'Barros Luco' }];
  const { id } = placeOnlineOrder(shift.demo, { items, paymentStatus: 'PAID' });
  const sale = await apiClient.post(`online-orders/${id}/convert`).json<{ id: string }>();
  const [payment] = found(shift.demo.state.orders.get(sale.id), 'the sale').payments;
  Object.assign(payment ?? {}, { status: 'PARTIALLY_REFUNDED', refundedAmount: '1000.00' });
  shift.demo.switches.add({ method: 'GET', path: 'pos-orders/*/payments', delayMs: 700 });
  renderPage(`/pos-online-orders/${id}`, shift);
  await screen.findByRole('button', { name: 'Marcar listo' });
  expect(screen.getByText('Se devolvieron $1.000 de este pedido')).toBeVisible();
  await shift.end();
});
