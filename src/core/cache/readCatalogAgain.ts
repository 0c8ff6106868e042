import { queryClient } from './queryClient';
import { menuKeys, OPTION_FAMILIES, productKeys } from './queryKeys';
import { refresh } from './refresh';

/** For a till that has learned that something is no longer sold, or not as it was. */
export const readCatalogAgain = () =>
  refresh(queryClient, productKeys.all, menuKeys.all, ...OPTION_FAMILIES);
