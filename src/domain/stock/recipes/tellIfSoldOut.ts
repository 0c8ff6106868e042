import { lookNow } from '@/core/cache/lookNow';
import { queryClient } from '@/core/cache/queryClient';
import { readNow } from '@/core/cache/readNow';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { loadBranchSettings } from '@/domain/branches/branchQueries';
import { sellsWithoutStock } from '@/domain/branches/sellsWithoutStock';
import { availabilityQuery } from '@/domain/catalog/availability/availabilityQueries';
import { productQuery } from '@/domain/catalog/products/productQueries';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { variantsQuery } from '@/domain/catalog/products/variantQueries';
import { variantTitle } from '../branch-stock/variantTitle';

/**
 * For a variant that could be sold until its stock was set up otherwise: every till refuses it when there is nothing
 * to make it of. The write is done, and nobody waits for this.
 */
export async function tellIfSoldOut(variantId: string) {
  const lack = await lackOf(variantId).catch(() => null);
  if (!lack) return;
  addToast({
    title: `${lack.name} ya no se puede vender`,
    description: `Falta stock de ${lack.ingredient}. Cargalo en Inventario.`,
    color: 'warning',
    timeout: 10_000,
    dedupeKey: `sold-out-${variantId}`,
  });
}

async function lackOf(variantId: string) {
  const { activeBranchId } = useCurrentUserStore.getState();
  if (sellsWithoutStock(await loadBranchSettings(queryClient, activeBranchId))) return null;
  const rows = await readNow(queryClient, availabilityQuery(activeBranchId));
  const row = rows.find((one) => one.variantId === variantId);
  if (!row || row.remaining === null || row.remaining > 0) return null;
  const { productId, limitingItemName: ingredient } = row;
  const product = await lookNow(queryClient, productQuery(productId));
  const variants = queryClient.getQueryData(variantsQuery(productId).queryKey) ?? [];
  const variant = variants.find(({ id }) => id === variantId);
  if ([product, variant].some((one) => one && !isOffered(one))) return null;
  const variantName = (variants.length > 1 && variant?.name) || null;
  const productName = product?.name ?? 'El producto';
  return { ingredient, name: variantTitle({ productName, variantName }) };
}

/** No till had it anyway while it is hidden, or marked as sold out by hand. */
const isOffered = ({
  isActive,
  isAvailableAtBranch,
}: Pick<ProductVariant, 'isActive' | 'isAvailableAtBranch'>) =>
  isActive !== false && isAvailableAtBranch !== false;
