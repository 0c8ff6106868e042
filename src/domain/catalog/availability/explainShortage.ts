/*
 * Turns a bare out-of-stock refusal into one that says which dish lacks what. `takenBy` expands
 * each ordered line into what it draws on, a combo with its parts, and `shortageText` compares the
 * sums with the branch's availability rows. A refusal of another kind, or one that the rows can't
 * explain, is handed back as it came.
 */
import { ApiError } from '@/core/api/apiError';
import { lookNow } from '@/core/cache/lookNow';
import { queryClient } from '@/core/cache/queryClient';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { OrderedLine } from '@/domain/orders/shortage';
import { bundleItemsQuery } from '../products/bundleQueries';
import { allProductsQuery } from '../products/productQueries';
import { availabilityQuery } from './availabilityQueries';
import { shortageText, type Taken } from './shortageText';

/** The service says no more than that the stock is too low. Names what is short, and for want of what. */
export async function explainShortage(
  refusal: unknown,
  lines: readonly OrderedLine[],
): Promise<unknown> {
  if (extractErrorCode(refusal) !== 'INSUFFICIENT_STOCK') return refusal;
  const { activeBranchId } = useCurrentUserStore.getState();
  const [rows, taken] = await Promise.all([
    lookNow(queryClient, availabilityQuery(activeBranchId)),
    Promise.all(lines.map(takenBy)),
  ]);
  const text = rows && shortageText(taken.flat(), rows);
  return text ? new ApiError(409, { errorCode: 'ORDER_LINE_SHORT', message: text }) : refusal;
}

async function takenBy(line: OrderedLine): Promise<Taken[]> {
  const { productId, quantity, bundleComponentSelections = [] } = line;
  const { queryKey } = allProductsQuery({ isActive: true });
  // Read from the cache alone: a product that isn't there is known only by the name on the line,
  // and is not treated as a combo.
  const product = queryClient.getQueryData(queryKey)?.items.find(({ id }) => id === productId);
  const name = line.productNameSnapshot ?? product?.name;
  if (!name) return [];
  const isCombo = product?.productType === 'BUNDLE';
  const parts = isCombo ? await lookNow(queryClient, bundleItemsQuery(productId)) : null;
  const chosen = new Map(bundleComponentSelections.map((one) => [one.bundleItemId, one]));
  // A part counts if it was chosen, or if it is neither in a group nor optional and so comes with
  // the combo anyway.
  const brought = (parts ?? []).filter(
    ({ id, groupId, optional }) => chosen.has(id) || !(groupId || optional),
  );
  // The combo's own line stays in beside its parts, as either may be short. 2 combos with 3 of a
  // part take 6 of it.
  return [
    { ...line, name },
    ...brought.map((part) => ({
      name,
      productId: part.childProductId ?? '',
      variantId: chosen.get(part.id)?.selectedVariantId ?? part.childVariantId,
      quantity: quantity * part.quantity,
    })),
  ];
}
