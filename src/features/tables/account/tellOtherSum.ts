import { formatCLP, toDecimal } from '@/core/money/money';
import { isSameSum } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import { showDialog } from '@/ui';

type OtherSum = {
  /** What was on the screen at the press, which the guests have paid. */
  shown: number;
  booked: number;
  /** What they handed over; 0 when it was no cash. */
  cash: number;
  methodName: string;
};

/**
 * Guests may order, or pay a colleague, in the very moment of a charge. What they owe now, or get back, stays in
 * sight until somebody has read it: nobody finds out later.
 */
export async function tellOtherSum(sums: OtherSum) {
  const { shown, booked } = sums;
  const notice = {
    title: whatToDo(sums),
    message: `Se cobraron ${formatCLP(booked)}, y en pantalla eran ${formatCLP(shown)}: la cuenta cambió durante el cobro. Avisale al cliente.`,
    confirmLabel: 'Entendido',
  };
  while (!(await showDialog(notice)));
}

function whatToDo({ shown, booked, cash, methodName }: OtherSum): string {
  const received = cash || shown;
  if (isSameSum(received, booked)) return 'No hay vuelto';
  const sum = formatCLP(toDecimal(received).minus(booked).abs());
  if (received < booked) return `Faltan ${sum} en ${methodName}`;
  return cash ? `Vuelto ${sum}` : `Devolvé ${sum} en ${methodName}`;
}
