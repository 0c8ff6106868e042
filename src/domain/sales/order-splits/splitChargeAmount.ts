import { formatCLP } from '@/core/money/money';
import type { PosOrder } from '@/domain/orders/types';
import { SaleProblem } from '../SaleProblem';
import { exceedsBalance, isCoveredBy, isPending, TOLERANCE } from './splitPayments';
import type { OrderSplit } from './types';

/** Why a part can't be charged. */
export class SplitProblem extends SaleProblem {}

/** What to charge for one part. Order and parts must have been read just now. */
export function splitChargeAmount(
  order: Pick<PosOrder, 'total' | 'amountPaid'>,
  splits: readonly Pick<OrderSplit, 'id' | 'total' | 'status'>[],
  splitId: string | null,
  /** Of the order: a part stays paid, though the service may count that as owed again. */
  refunded = 0,
): number {
  const split = splits.find(({ id }) => id === splitId);
  if (split?.status !== 'PENDING') {
    throw new SplitProblem('Esta parte ya fue cobrada o la división cambió. Actualizá la cuenta.');
  }
  const amount = Number(split.total);
  const orderTotal = Number(order.total);
  const received = Number(order.amountPaid ?? 0);
  const confirmed = splits
    .filter(({ status }) => status === 'PAID')
    .reduce((sum, { total }) => sum + Number(total), 0);

  if (![amount, orderTotal, received, confirmed].every(Number.isFinite) || amount <= 0) {
    throw new SplitProblem('No se pudo verificar el importe de esta parte.');
  }
  if (confirmed - received - refunded > TOLERANCE) {
    throw new SplitProblem(
      'Los pagos se actualizaron durante la consulta. Actualizá la cuenta antes de continuar.',
    );
  }
  const unattributed = received - confirmed;
  if (unattributed > TOLERANCE) {
    const isForPart = splits.some((one) => isPending(one) && isCoveredBy(unattributed, one));
    throw new SplitProblem(
      isForPart
        ? 'Hay un pago sin atribuir. Confirmá la parte ya cobrada antes de cobrar otra.'
        : // As when a gift card's payment arrives after its guest has paid in another way.
          `Hay un pago sin atribuir de ${formatCLP(unattributed)}, que no alcanza para ninguna parte. Si alguien pagó dos veces, devolvelo con "Reembolsar" en la orden, y cobrá de nuevo.`,
    );
  }
  if (exceedsBalance(split, order)) {
    throw new SplitProblem('El saldo cambió. Actualizá las partes antes de continuar.');
  }
  return amount;
}
