import { useState } from 'react';
import { useMenus, useMenusNow } from '@/domain/catalog/menus/menuQueries';
import { unsoldHours } from '@/domain/catalog/menus/unsoldHours';

/** When the terminal refuses a product because it is on no menu. Null where it is on one. */
export function useUnsoldHours(productId: string): string | null {
  const menus = useMenus().data ?? [];
  const isListed = menus.some(({ products }) =>
    products.some((entry) => entry.productId === productId),
  );
  // It may have joined one a moment ago.
  const { isFetching } = useMenusNow(!isListed);
  const [isCertain, setCertain] = useState(false);
  if (!isCertain && !isFetching) setCertain(true);
  return isCertain && !isListed ? unsoldHours(menus) : null;
}
