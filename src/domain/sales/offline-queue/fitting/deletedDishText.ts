import type { SendRequest } from '../../requests/serverRecords';
import type { QueuedSale } from '../storage/queuedSale';
import { readProductIds } from './readProductIds';

/** Tells of something that was sold and has been deleted since, which no screen brings back. Null where nothing was. */
export async function deletedDishText(
  request: SendRequest,
  { order, shown }: QueuedSale,
): Promise<string | null> {
  const known = await readProductIds(request).catch(() => null);
  const place = order?.items.findIndex(({ productId }) => known?.has(productId) === false) ?? -1;
  if (place < 0) return null;
  const name = shown?.lines[place]?.name;
  return name ? `${name}: eliminaron el producto` : 'Eliminaron uno de sus productos';
}
