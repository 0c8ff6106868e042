import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { SaleProblem } from '../../SaleProblem';

/** Where to get an approval that the charge sheet's PIN panel doesn't give. */
export const APPROVAL_OTHER_ACTION_COPY = {
  create: (again: string) =>
    `Un producto con precio abierto necesita la autorización de un encargado. Autorizalo desde el producto en el carrito y ${again}.`,
  extras:
    'El canje de puntos necesita la autorización de un encargado. Quitá el canje o pedile que lo autorice, y reintentá el cobro.',
};

/**
 * For every request that sends a cart. The approval of its typed prices is used up, too old, or was lost in a
 * restart: without it, the product's dialog asks for another. `again` is what to press after that.
 */
export function explainPriceApproval(error: unknown, again: string): unknown {
  if (!isApprovalRequiredError(error)) return error;
  useActiveOrderStore.getState().setOverridePriceApprovalToken(null);
  return new SaleProblem(APPROVAL_OTHER_ACTION_COPY.create(again));
}
