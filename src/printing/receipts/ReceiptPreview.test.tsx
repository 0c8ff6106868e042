/*
 * Checks that a receipt tells the same on paper, on a page and on the screen, apart from listed
 * exceptions, and that the preview sheet copes with late printing and failed reads. The first test
 * turns a receipt into text, changes one field at a time and notes the fields that leave the text
 * as it was. The later ones render the preview with a formatted order, or the sheet with orders
 * from the demo server of a test shift.
 */
import '@/core/device/writeBehindStorage';
import { render, screen, waitFor } from '@testing-library/react-native';
import { totalsOf } from '#demo/flows/pricing';
import { PhoneFrame } from '#tests/PhoneFrame';
import { sampleOrder } from '#tests/paper/sampleOrder';
import { payAsColleague } from '#tests/payAsColleague';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { orderKeys } from '@/core/cache/queryKeys';
import { formatReceipt, type ReceiptModel } from '../documents/formatReceipt';
import { DEFAULT_RECEIPT_LAYOUT } from '../documents/receiptLayout';
import type { ReceiptLine } from '../documents/receiptLines';
import { encodeReceipt } from '../tickets/encodeReceipt';
import { buildReceiptMeta } from './buildReceiptMeta';
import { ReceiptPreview } from './ReceiptPreview';
import { ReceiptPreviewSheet } from './ReceiptPreviewSheet';
import { receiptToHtml } from './receiptToHtml';

/**
 * Makes the drawn tree a string, so that two receipts can be compared like the paper and the page.
 * Unmounting keeps the many drawings of one test apart.
 */
function onScreen(receipt: ReceiptModel) {
  const { toJSON, unmount } = render(<ReceiptPreview receipt={receipt} seenAt={Date.now()} />);
  const drawn = JSON.stringify(toJSON());
  unmount();
  return drawn;
}

/** The fields whose change doesn't show. */
const hidden = <Fields extends object>(fields: Fields, show: (change: Partial<Fields>) => string) =>
  Object.entries(fields)
    .filter(([field, value]) => show({ [field]: value } as Partial<Fields>) === show({}))
    .map(([field]) => field);

// The lists are exact: a field that stops showing fails the test, and so does a listed one that
// begins to show. Their names stand in the order of the objects below, because toEqual minds the
// order.
it.each<[string, (keyof ReceiptModel)[], (keyof ReceiptLine)[], (receipt: ReceiptModel) => string]>(
  [
    ['paper', ['logoUrl'], ['lineTotal'], (receipt) => encodeReceipt(receipt, 32).join()],
    ['a page', ['issuedAt', 'hidePrices', 'diningMode', 'qrToken'], ['unitPrice'], receiptToHtml],
    [
      'the screen',
      ['cashierName', 'issuedAt', 'hidePrices', 'diningMode', 'logoUrl', 'qrToken'],
      ['unitPrice', 'groupBreakBefore'],
      onScreen,
    ],
  ],
)('on %s, a receipt leaves out nothing that it knows but %j and, of a line, %j', (...way) => {
  const [, leftOut, leftOutOfLine, show] = way;
  // Required makes the type check fail here when the model gains a field, until it gets a value
  // and so is tested. A value must differ from the one in `bare`, or its field would seem hidden.
  const fields: Required<ReceiptModel> = {
    businessName: 'Quillay',
    branchName: 'Concón',
    notice: 'ANULADA',
    cashierName: 'Camila',
    tableLabel: 'Terraza 4',
    orderNumber: 12,
    orderName: 'Sofía',
    issuedAt: '2026-05-06T07:08:00',
    issuedAtLabel: '13:05',
    paidAt: '2026-05-06T07:08:00',
    lines: [{ name: 'Cazuela', quantity: 1, unitPrice: '8900', lineTotal: '8900' }],
    subtotal: '25000',
    discountTotal: '500',
    taxTotal: '3000',
    depositTotal: '300',
    total: '25300',
    amountPaid: '5000',
    tableDue: '40000',
    taxModeSnapshot: 'EXCLUSIVE',
    hidePrices: true,
    diningMode: 'TAKEAWAY',
    tipTotal: '2000',
    payments: [{ method: 'Tarjeta', amount: '23300' }],
    change: '700',
    footer: 'Vuelva pronto',
    logoUrl: 'https://cdn.example/logo.png',
    qrToken: 'KOVA:ORDER:1',
    layout: { ...DEFAULT_RECEIPT_LAYOUT, showTaxLine: false },
  };
  const payments = [{ method: 'Efectivo', amount: '24000' }];
  // The receipt that is changed. It goes without the two times, so that setting either of them
  // adds something to it.
  const bare: ReceiptModel = {
    ...formatReceipt(sampleOrder(), { businessName: 'Boldo', payments }),
    ...{ issuedAtLabel: undefined, paidAt: undefined },
  };
  expect(hidden(fields, (change) => show({ ...bare, ...change }))).toEqual(leftOut);
  // The same for the fields of a line. With lineTotal alone raised from 500 to 17800 the paper
  // stays the same, which is why its list names that field.
  const line: Required<ReceiptLine> = {
    name: 'Cazuela',
    quantity: 2,
    unitPrice: '8900',
    lineTotal: '17800',
    groupBreakBefore: true,
    options: ['Sin cebolla'],
  };
  const other: ReceiptLine = { name: 'Pan', quantity: 1, unitPrice: '500', lineTotal: '500' };
  // The changed line comes second, so that a break before it has a line to set it apart from.
  const withLine = (change: Partial<ReceiptLine>) =>
    show({ ...bare, lines: [other, { ...other, ...change }] });
  expect(hidden(line, withLine)).toEqual(leftOutOfLine);
});

// A setting that was never made counts as on; only false hides the line.
it.each([
  [undefined, true],
  [true, true],
  [false, false],
])(
  'with the tax line set to %p, the screen shows the IVA as the paper will: %p',
  (set, isShown) => {
    // The tax is included in the prices here, which is the case that the text 'IVA incluido'
    // belongs to.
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
  // Paid in full, so that the order can pass for completed and its payment has a time to move.
  payAsColleague(order, 'Efectivo', Number(totalsOf(order).total));
  order.status = 'COMPLETED';
  const isLate = async (minutesAgo: number) => {
    const createdAt = new Date(Date.now() - minutesAgo * 60_000).toISOString();
    Object.assign(order.payments[0] ?? {}, { createdAt });
    // The order was changed behind the cache's back. Without this the second round could show the
    // payment's time from the first.
    queryClient.clear();
    const sheet = <ReceiptPreviewSheet orderId={order.id} onClose={() => {}} />;
    render(<PhoneFrame>{sheet}</PhoneFrame>, { wrapper: shift.wrapper });
    // Waits until the payment is drawn. Before that the label would be missing in either case, and
    // its absence would prove nothing.
    await screen.findByText('Efectivo');
    const isTold = screen.queryByText(/^Impreso: /) !== null;
    screen.unmount();
    return isTold;
  };
  // Paid just now, the sheet says nothing of the printing; two minutes later it does. The calls
  // run one after the other, as they must, since both move the time of the same payment.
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
  // The order has to be read once before the switch makes reading fail, or there would be nothing
  // to keep in sight.
  await screen.findByText(/^Orden #/);
  expect(screen.getByText('CUENTA: no es boleta')).toBeVisible();
  shift.demo.switches.add({ path: `pos-orders/${orderId}`, answer: { status: 422 } });
  const queryKey = orderKeys.detail(orderId);
  await queryClient.refetchQueries({ queryKey, exact: true });
  // The query keeps its earlier data beside the error. Waiting for that status makes sure that the
  // checks below look at the sheet after the failure, not before it.
  await waitFor(() => expect(queryClient.getQueryState(queryKey)?.status).toBe('error'));
  expect(screen.getByText(/^Orden #/)).toBeVisible();
  expect(screen.getByRole('button', { name: 'Imprimir precuenta' })).toBeEnabled();
  await shift.end();
});
