import { catchUp } from './catchUp';
import { queryClient } from './queryClient';
import { menuKeys, OPTION_FAMILIES, productKeys } from './queryKeys';

/**
 * For a till that has learned that something is no longer sold, or not as it was. After new prices for a whole shop
 * each sale tells of some, and its thirty pages would never be read to their end if each began them anew.
 */
export function readCatalogAgain() {
  for (const family of [productKeys.all, menuKeys.all, ...OPTION_FAMILIES]) {
    catchUp(queryClient, family);
  }
}
