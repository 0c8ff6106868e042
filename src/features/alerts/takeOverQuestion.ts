/*
 * Builds the dialog that asks before a colleague's sales move into one's own till, leaving out
 * each sentence that has nothing to count.
 */
import { formatCLP, toDecimal } from '@/core/money/money';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { plural } from './saleTexts';

/** Whose money it is, how much, and what becomes of it: whoever takes it over answers for it. */
export function takeOverQuestion(sales: readonly OfflineSale[]) {
  const name = sales[0]?.owner?.name || 'otra persona';
  const add = (amounts: readonly number[]) =>
    amounts.reduce((sum, amount) => sum.plus(amount), toDecimal(0));
  const all = add(sales.flatMap(({ payments }) => payments.map(({ amount }) => amount)));
  const cash = add(sales.map(({ drawer }) => drawer?.cash ?? 0));
  // Whatever isn't drawer cash counts as other means: payments of 10000 and 5000 with 10000 in the
  // drawer leave 5000. A sale without a drawer counts here in full.
  const others = all.minus(cash);
  const count = sales.length > 1 ? `Son ${plural(sales.length, 'venta')}. ` : '';
  const inCash = cash.isZero()
    ? ''
    : `Recibí los ${formatCLP(cash)} en efectivo y guardalos en tu cajón: se cuentan al cerrar tu caja, y no en la de ${name}. `;
  // A remainder below one peso isn't worth a sentence.
  const inVouchers = others.lessThan(1)
    ? ''
    : `Los ${formatCLP(others)} de otros medios van a figurar en tu caja: guardá sus comprobantes.`;
  return {
    title: `¿Pasar ${formatCLP(all)} de ${name} a tu caja?`,
    message: `${count}${inCash}${inVouchers}`.trim(),
    confirmLabel: 'Pasar a mi caja',
    cancelLabel: 'Cancelar',
  };
}
