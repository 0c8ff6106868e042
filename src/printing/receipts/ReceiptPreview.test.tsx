import '@/core/device/writeBehindStorage';
import { render, screen, waitFor } from '@testing-library/react-native';
import { totalsOf } from '#demo/flows/pricing';
import { PhoneFrame } from '#tests/PhoneFrame';
import { sampleOrder } from '#tests/paper/sampleOrder';
import { payAsColleague } from '#tests/payAsColleague';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { orderKeys } from '@/core/cache/queryKeys';
import { formatReceipt } from '../documents/formatReceipt';
import { buildReceiptMeta } from './buildReceiptMeta';
import { ReceiptPreview } from './ReceiptPreview';
import { ReceiptPreviewSheet } from './ReceiptPreviewSheet';

it.each([
  [undefined, true],
  [true, true],
  [false, false],
])(
  'with the tax line set to %p, the screen shows the IVA as the paper will: %p',
  (set, isShown) => {
    const order = sampleOrder({ taxTotal: '1000.00', taxModeSnapshot: 'INCLUSIVE' });
    const meta = buildReceiptMeta({ receiptShowTaxLine: set }, undefined);
    render(<ReceiptPreview receipt={formatReceipt(order, meta)} seenAt={Date.now()} />);
    expect(screen.queryByText('IVA incluido') !== null).toBe(isShown);
  },
);

it('shows when a receipt is printed that was paid long ago, and not of a long dinner', async () => {
  const shift = await startTestShift();
  const order = [...shift.demo.state.orders.values()].find(({ status }) => status === 'PREPARING');
  if (!order) throw new Error('Nobody has an open account.');
  payAsColleague(order, 'Efectivo', Number(totalsOf(order).total));
  order.status = 'COMPLETED';
  const isLate = async (minutesAgo: number) => {
    const createdAt = new Date(Date.now() - minutesAgo * 60_000).toISOString();
    Object.assign(order.payments[0] ?? {}, { createdAt });
    queryClient.clear();
    const sheet = <ReceiptPreviewSheet orderId={order.id} onClose={() => {}} />;
    render(<PhoneFrame>{sheet}</PhoneFrame>, { wrapper: shift.wrapper });
    await screen.findByText('Efectivo');
    const isTold = screen.queryByText(/^Impreso: /) !== null;
    screen.unmount();
    return isTold;
  };
  expect([await isLate(0), await isLate(2)]).toEqual([false, true]);
  await shift.end();
});

it('stays in sight, and can be printed, when its order cannot be read again', async () => {
  const shift = await startTestShift();
  const [orderId = ''] = shift.demo.state.orders.keys();
  render(
    <PhoneFrame>
      <ReceiptPreviewSheet orderId={orderId} footer="CUENTA: no es boleta" onClose={() => {}} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  await screen.findByText(/^Orden #/);
  expect(screen.getByText('CUENTA: no es boleta')).toBeVisible();
  shift.demo.switches.add({ path: `pos-orders/${orderId}`, answer: { status: 422 } });
  const queryKey = orderKeys.detail(orderId);
  await queryClient.refetchQueries({ queryKey, exact: true });
  await waitFor(() => expect(queryClient.getQueryState(queryKey)?.status).toBe('error'));
  expect(screen.getByText(/^Orden #/)).toBeVisible();
  expect(screen.getByRole('button', { name: 'Imprimir precuenta' })).toBeEnabled();
  await shift.end();
});
