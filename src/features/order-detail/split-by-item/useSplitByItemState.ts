/*
 * Reads an order's splits, feeds them to the charging hook beside the drawing hook, and picks the
 * one view to show. Both hooks run whatever the view is, so what has been drawn outlasts a change
 * of view.
 */
import type { PosOrder } from '@/domain/orders/types';
import { usePromotionsInForce } from '@/domain/sales/discounts/usePromotionsInForce';
import { canSplitOrder } from '@/domain/sales/order-splits/splitDrawing';
import { isLive } from '@/domain/sales/order-splits/splitPayments';
import { useOrderSplits } from '@/domain/sales/order-splits/splitQueries';
import { useSplitCharges } from './useSplitCharges';
import { useSplitDrawing } from './useSplitDrawing';

type View = 'loading' | 'error' | 'charging' | 'single-line' | 'already-paid' | 'drawing';

/** An order that is being divided, or whose parts are being charged. */
export function useSplitByItemState(order: PosOrder, onChanged: () => void) {
  const { data, isPending, isError, isFetching, refetch } = useOrderSplits(order.id);
  const splits = data?.filter(isLive) ?? [];
  const hasPromotions = usePromotionsInForce(order.id);
  const drawing = useSplitDrawing(order, onChanged);
  const charges = useSplitCharges(order, splits, onChanged);

  // The order of the checks matters. splits is also empty while loading and when the first reading
  // fails, which would otherwise pass for an undivided order. Reading again after an error shows
  // as loading.
  function viewOf(): View {
    if (isPending || !hasPromotions || (isError && isFetching)) return 'loading';
    if (isError) return 'error';
    if (splits.length > 0) return 'charging';
    if (!canSplitOrder(order)) return 'single-line';
    // A missing amountPaid counts as nothing paid.
    return Number(order.amountPaid ?? 0) > 0 ? 'already-paid' : 'drawing';
  }

  return { view: viewOf(), splits, drawing, charges, readAgain: () => void refetch() };
}
