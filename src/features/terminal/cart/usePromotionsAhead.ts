import { useCan } from '@/core/permissions/grants';
import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import type { Product } from '@/domain/catalog/products/types';
import { useMinute } from '@/domain/live/clock/useMinute';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { useOrderBaseTotals } from '@/domain/sales/cart/useOrderBaseTotals';
import { useLoweredTotal } from '@/domain/sales/checkout/on-screen/loweredTotal';
import { useIsOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { mayApply } from '@/domain/sales/promotions/mayApply';
import { type Promotion, whyNotInForce } from '@/domain/sales/promotions/promotion';
import { usePromotionCodes } from '@/domain/sales/promotions/promotionCodeQueries';
import { usePromotions } from '@/domain/sales/promotions/promotionQueries';

const NONE: readonly Promotion[] = [];

/**
 * The promotions that the server may take off the cart once it is charged. They are read when the cart opens:
 * what is added or taken out then asks nobody.
 */
export function usePromotionsAhead(products: readonly Product[]): readonly Promotion[] {
  const items = useActiveOrderStore((cart) => cart.items);
  const { subtotalGross } = useOrderBaseTotals();
  const { lowered } = useLoweredTotal();
  const { data: categories = [] } = useCategories();
  const now = useMinute();
  const mayRead = useCan('CATALOG_VIEW');
  // Without network nothing is taken off.
  const isOnline = useIsOnline();
  const { data: promotions } = usePromotions({ enabled: mayRead && isOnline });

  const lines = items.map(({ productId, quantity }) => {
    const categoryId = products.find(({ id }) => id === productId)?.categoryId;
    const above = categories.find(({ id }) => id === categoryId)?.parentId;
    return { productId, quantity, categoryIds: [categoryId, above].filter((id) => id != null) };
  });
  const sale = { lines, subtotal: subtotalGross.toNumber() };
  const ahead = (promotions?.items ?? NONE).filter(
    (one) => one.salesChannel !== 'COMMERCE' && !whyNotInForce(one, now) && mayApply(one, sale),
  );
  const { data: codes } = usePromotionCodes({ enabled: mayRead && isOnline && ahead.length > 0 });
  // An earlier charge has told the total with all that comes off.
  if (!isOnline || !codes || lowered !== null) return NONE;
  // One with a code waits until somebody types it.
  return ahead.filter(({ id }) => codes.every(({ promotionId }) => promotionId !== id));
}
