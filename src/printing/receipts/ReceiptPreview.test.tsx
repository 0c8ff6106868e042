import '@/core/device/writeBehindStorage';
import { render, screen, waitFor } from '@testing-library/react-native';
import { PhoneFrame } from '#tests/PhoneFrame';
import { sampleOrder } from '#tests/paper/sampleOrder';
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
    render(<ReceiptPreview receipt={formatReceipt(order, meta)} />);
    expect(screen.queryByText('IVA incluido') !== null).toBe(isShown);
  },
);

it('stays in sight, and can be printed, when its order cannot be read again', async () => {
  const shift = await startTestShift();
  const [orderId = ''] = shift.demo.state.orders.keys();
  render(
    <PhoneFrame>
      <ReceiptPreviewSheet orderId={orderId} onClose={() => {}} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  await screen.findByText(/^Orden #/);
  shift.demo.switches.add({ path: `pos-orders/${orderId}`, answer: { status: 422 } });
  const queryKey = orderKeys.detail(orderId);
  await queryClient.refetchQueries({ queryKey, exact: true });
  await waitFor(() => expect(queryClient.getQueryState(queryKey)?.status).toBe('error'));
  expect(screen.getByText(/^Orden #/)).toBeVisible();
  expect(screen.getByRole('button', { name: 'Imprimir comprobante' })).toBeEnabled();
  await shift.end();
});
