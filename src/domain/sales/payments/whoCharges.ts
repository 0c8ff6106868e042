import { formatCLP, toDecimal } from '@/core/money/money';
import type { BranchSettings } from '@/domain/branches/types';

type Seller = {
  userType: string | undefined;
  /** Those of the branch; missing while nobody has read them. */
  settings: BranchSettings | undefined;
};

const NO_MANAGERS: readonly unknown[] = ['CASHIER', 'WAITER', 'COOK', 'RIDER'];

/**
 * Says whom the branch leaves a payment to that the seller may not take; null where they may. `amount` is
 * without the tip. With a network the service has the last word, and without one there is only this.
 */
export function whoCharges({ userType, settings }: Seller, amount: number): string | null {
  if (userType === 'WAITER' && settings?.allowWaiterCharge === false) {
    return 'En esta sucursal cobra quien maneja la caja';
  }
  const from = settings?.posCompleteApprovalThreshold;
  const isFree = from == null || from === '' || toDecimal(amount).lessThan(from);
  if (isFree || !NO_MANAGERS.includes(userType)) return null;
  return Number(from) > 0
    ? `Desde ${formatCLP(from)} cobra un encargado`
    : 'En esta sucursal cobra un encargado';
}
