import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { changeFields } from '@/core/writes/changeFields';
import { productPath } from './productPath';
import type { ProductVariant, VariantInput } from './types';

export type DirectPrice = Partial<
  Pick<VariantInput, 'price' | 'sellBy' | 'measureUnit' | 'isActive'>
>;

const STANDARD = 'Estándar';

/** A plain product has its price on its first variant, which not every server creates with it. */
export async function saveFirstVariant(productId: string, input: DirectPrice) {
  const path = (...parts: string[]) => productPath(productId, 'variants', ...parts);
  // Read anew, so that an attempt whose answer was lost leaves no second one behind.
  const [known] = await readVariants(productId);
  if (known) {
    await changeFields(path(known.id), input, {
      async read() {
        const [{ price, sellBy, measureUnit, isActive } = known] = await readVariants(productId);
        return { price, sellBy, measureUnit, isActive };
      },
    });
    return;
  }
  await apiClient.post(path(), { json: { name: STANDARD, price: 0, ...input } });
  const twins = twinsOfFirst(await readVariants(productId).catch(() => []));
  await Promise.allSettled(twins.map(({ id }) => apiClient.delete(path(id))));
}

/**
 * Browsers and phones send a request again by themselves when the line broke before the answer. There was
 * no variant a moment ago, so that whoever else made one here wanted the very same.
 */
const twinsOfFirst = ([first, ...others]: ProductVariant[]) =>
  others.filter(
    ({ name, price }) => name === STANDARD && first?.name === name && first.price === price,
  );

async function readVariants(productId: string) {
  const { items } = await apiClient
    .get(productPath(productId, 'variants'), { searchParams: { limit: 100 } })
    .json<PagedList<ProductVariant>>();
  return items;
}
