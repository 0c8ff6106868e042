import { usePartProducts } from './usePartProducts';

/**
 * Which of the products somebody has deleted: combos go on naming them. Undefined while nobody knows.
 */
export const useDeletedProducts = (ids: readonly string[]) => usePartProducts(ids).deleted;
