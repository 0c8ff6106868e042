import { toDecimal } from '@/core/money/money';
import { NO_AMOUNT, typedAmount } from '../adjust/typedAmount';

type TransferFields = { branchId: string; quantity: string };

/** What keeps goods from being sent to another branch, in words. */
export function transferProblem({ branchId, quantity }: TransferFields, available: string) {
  if (!branchId) return 'Elegí la sucursal destino.';
  const amount = typedAmount(quantity);
  if (amount === null) return NO_AMOUNT;
  return toDecimal(amount).greaterThan(available)
    ? 'No podés transferir más de lo disponible.'
    : null;
}
