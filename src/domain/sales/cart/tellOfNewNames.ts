import { readCatalogAgain } from '@/core/cache/readCatalogAgain';
import { addToast } from '@/core/notices/addToast';
import { plainName } from '@/core/text/plainName';
import type { DraftItem, PosOrderItem } from '@/domain/orders/types';
import { withoutVariant } from '@/domain/orders/withDishName';

/**
 * The office may have made another dish of a product since it was put in the cart, and the kitchen gets that one. `booked`
 * are the lines as the order has them.
 */
export function tellOfNewNames(lines: readonly DraftItem[], booked: readonly PosOrderItem[]) {
  const renamed = lines.flatMap(({ productId, name }, index) => {
    const item = booked[index];
    if (item?.productId !== productId || isNamed(name, item.productNameSnapshot)) return [];
    return `«${name}» se guardó como «${item.productNameSnapshot}»`;
  });
  if (renamed.length === 0) return;
  addToast({
    title: [...new Set(renamed)].join(', '),
    description: 'Le cambiaron el nombre. Fijate si es lo que pidió el cliente.',
    color: 'warning',
  });
  readCatalogAgain();
}

const isNamed = (line: string, product: string) =>
  [line, withoutVariant(line)].some((name) => plainName(name) === plainName(product));
