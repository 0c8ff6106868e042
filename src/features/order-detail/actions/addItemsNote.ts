/*
 * Picks the sentence that tells staff why an order takes no products, or gives undefined when none
 * of the reasons holds. The first reason that applies wins.
 */
import { canAddItems } from '@/domain/orders/orderActions';

type SplitsOfOrder = { areSplitsKnown: boolean; hasLiveSplits: boolean };

/** Why nothing can be added to an order. */
export function addItemsNote(status: string, { areSplitsKnown, hasLiveSplits }: SplitsOfOrder) {
  if (!canAddItems(status)) {
    return 'Esta orden ya no admite productos por su estado. Podés iniciar otro pedido para la mesa.';
  }
  // Has to come before the next check: until the splits are known, a false hasLiveSplits proves
  // nothing.
  if (!areSplitsKnown) {
    return 'No se pudo verificar la división de esta cuenta. Actualizá la orden antes de agregar productos.';
  }
  if (hasLiveSplits) {
    return 'La cuenta está dividida. Para agregar productos primero deshacé la división, si todavía no hay partes cobradas.';
  }
}
