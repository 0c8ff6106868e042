/*
 * Words the title of a half-done payment from its amount plus tip, and leaves the method out when
 * its id isn't in the list.
 */
import { formatCLP, toDecimal } from '@/core/money/money';
import type { OrderPayment, PosPaymentMethod } from './types';

export function begunPaymentTitle(
  payment: Pick<OrderPayment, 'amount' | 'tip' | 'paymentMethodId'>,
  methods: readonly Pick<PosPaymentMethod, 'id' | 'name'>[],
): string {
  const method = methods.find(({ id }) => id === payment.paymentMethodId);
  const sum = formatCLP(toDecimal(payment.amount).plus(payment.tip ?? 0));
  return `Hay un cobro de ${sum}${method ? ` en ${method.name}` : ''} que quedó a medias`;
}
