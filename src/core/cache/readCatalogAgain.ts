import { queryClient } from './queryClient';
import {
  bundleItemGroupKeys,
  bundleItemKeys,
  menuKeys,
  modifierBundleKeys,
  productKeys,
  variantKeys,
} from './queryKeys';
import { refresh } from './refresh';

/** For a till that has learned that something is no longer sold, or not as it was. */
export const readCatalogAgain = () =>
  refresh(
    queryClient,
    productKeys.all,
    variantKeys.all,
    modifierBundleKeys.all,
    bundleItemKeys.all,
    bundleItemGroupKeys.all,
    menuKeys.all,
  );
