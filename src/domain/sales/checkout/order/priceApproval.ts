import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { SaleProblem } from '../../SaleProblem';

/**
 * For every request that sends a cart. The approval of its typed prices is used up, too old, or was lost in a
 * restart: without it, the product's dialog asks for another. `again` is what to press after that.
 */
export function explainPriceApproval(error: unknown, again: string): unknown {
  if (!isApprovalRequiredError(error)) return error;
  useActiveOrderStore.getState().setOverridePriceApprovalToken(null);
  return new SaleProblem(
    `Un producto con precio abierto necesita la autorización de un encargado. Autorizalo desde el producto en el carrito y ${again}.`,
  );
}
