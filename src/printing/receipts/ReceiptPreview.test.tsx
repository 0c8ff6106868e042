import { render, screen } from '@testing-library/react-native';
import { sampleOrder } from '#tests/paper/sampleOrder';
import { formatReceipt } from '../documents/formatReceipt';
import { buildReceiptMeta } from './buildReceiptMeta';
import { ReceiptPreview } from './ReceiptPreview';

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
