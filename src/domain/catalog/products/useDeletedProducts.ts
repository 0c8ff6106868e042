import { type Part, usePartProducts } from './usePartProducts';

/**
 * Which products of these parts somebody has deleted: combos go on naming them. Undefined while nobody knows.
 */
export function useDeletedProducts(parts: readonly Part[]) {
  const { deleted, isInDoubt } = usePartProducts(parts);
  return isInDoubt ? undefined : deleted;
}
