import { formatCLP, toSafeDecimal } from '@/core/money/money';
import { wholePesos } from '@/core/money/wholePesos';
import { balanceDue } from '@/domain/orders/orderActions';
import { buildOrderTotalLines } from '@/domain/orders/orderTotalLines';
import type { ReceiptModel } from './formatReceipt';

export type ReceiptTotal = {
  label: string;
  amount: string;
  /** The sums make the total; a note tells what is in it already, or paid of it. */
  kind: 'sum' | 'total' | 'note';
};

/** What stands under the dishes, the same on every paper and on the screen. */
export function receiptTotals(receipt: ReceiptModel): ReceiptTotal[] {
  const { total, amountPaid, tableDue, tipTotal } = receipt;
  const lines = buildOrderTotalLines(receipt);
  const sums = lines.filter(({ kind }) => kind === 'sum');
  const pesos = wholePesos(sums.map(({ amount, negative }) => (negative ? -amount : amount)));
  const hasTaxNote = receipt.layout?.showTaxLine ?? true;
  return [
    ...sums
      .map(({ label, kind }, index) => ({ label, amount: formatCLP(pesos[index]), kind }))
      // What the server rounds off is no line of its own.
      .filter(({ amount }, index) => index === 0 || amount !== '$0'),
    { label: 'Total', amount: formatCLP(total), kind: 'total' },
    ...lines
      .filter(({ kind }) => hasTaxNote && kind === 'note')
      .map(({ label, amount, kind }) => ({ label, amount: formatCLP(amount), kind })),
    ...(amountPaid ? stillOwed(total, amountPaid) : []),
    ...(tableDue ? ofItsTable(receipt, tableDue) : []),
    ...(tipTotal ? withTip(total, tipTotal) : []),
  ];
}

const withTip = (total: string, tip: string): ReceiptTotal[] => [
  { label: 'Propina', amount: formatCLP(tip), kind: 'note' },
  {
    label: 'Con propina',
    amount: formatCLP(toSafeDecimal(total).round().plus(toSafeDecimal(tip).round())),
    kind: 'total',
  },
];

const stillOwed = (total: string, amountPaid: string): ReceiptTotal[] => [
  { label: 'Pagado', amount: formatCLP(-amountPaid), kind: 'note' },
  { label: 'Por pagar', amount: formatCLP(balanceDue(total, amountPaid)), kind: 'total' },
];

/** Guests would pay this bill, leave, and the others stay open. */
const ofItsTable = (
  { orderNumber, total, amountPaid = '0' }: ReceiptModel,
  tableDue: string,
): ReceiptTotal[] => [
  {
    label: `Solo la orden #${orderNumber}`,
    amount: formatCLP(balanceDue(total, amountPaid)),
    kind: 'note',
  },
  { label: 'Toda la mesa debe', amount: formatCLP(tableDue), kind: 'note' },
];
