import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { DraftItem, PosOrder } from '@/domain/orders/types';

type Dishes = PrintedOrder['items'];

/**
 * A product may have got another name since the cart was filled. The service tells the kitchen of it under the new
 * one, and the tickets of both must be known as the same. Its category may have moved to other cooks, too, which a
 * device hears later. `lines` are those of `sold`.
 */
export const withBookedNames = (
  sold: Dishes,
  lines: readonly Pick<DraftItem, 'productId' | 'variantId'>[],
  booked: Pick<PosOrder, 'items'>,
): Dishes =>
  sold.map((dish, index) => {
    const { productId, variantId = null } = lines[index] ?? {};
    const known = booked.items.findLast(
      (item) => item.productId === productId && [null, item.variantId].includes(variantId),
    );
    if (!known) return dish;
    const { productNameSnapshot, variantNameSnapshot, printStation, ticketPriority } = known;
    return { ...dish, productNameSnapshot, variantNameSnapshot, printStation, ticketPriority };
  });
