/*
 * Gathers what the product's modifier page works with: the reads, the edit permission and the
 * saving of a new order. Assignments and catalogue are read apart, with their own error flag and
 * retry, so one can be shown while the other has failed. Names and available groups come from
 * matching `modifierGroupId` with the ids of the catalogue.
 */
import { useCanEdit } from '@/core/permissions/accessLevels';
import { useCreditPools } from '@/domain/catalog/modifiers/creditPoolQueries';
import { useModifierGroups } from '@/domain/catalog/modifiers/modifierGroupQueries';
import {
  useProductModifierGroups,
  useReorderAssignments,
} from '@/domain/catalog/modifiers/productModifierQueries';
import type { ProductModifierGroup } from '@/domain/catalog/modifiers/types';
import { useProduct } from '@/domain/catalog/products/productQueries';

export type ProductModifiersPageState = ReturnType<typeof useProductModifiersPage>;

export function useProductModifiersPage(productId: string) {
  const product = useProduct(productId);
  const assigned = useProductModifierGroups(productId);
  const catalog = useModifierGroups();
  const { data: pools = [] } = useCreditPools(productId);
  const reorder = useReorderAssignments(productId);
  const isEditor = useCanEdit('catalog.modifier');
  // No data yet and no assignments look alike from here on; `isLoading` and `isError` tell them
  // apart.
  const assignments = assigned.data ?? [];
  const groups = catalog.data;
  return {
    productName: product.data?.name,
    assignments,
    isLoading: assigned.isLoading,
    isError: assigned.isLoadingError,
    readAssignments: () => void assigned.refetch(),
    /** Undefined until they have loaded. */
    groups,
    isWithoutGroups: catalog.isLoadingError,
    readGroups: () => void catalog.refetch(),
    // Undefined while the catalogue is missing or lacks the group, so the caller supplies a word
    // of its own.
    nameOf: ({ modifierGroupId }: ProductModifierGroup) =>
      groups?.find(({ id }) => id === modifierGroupId)?.name,
    availableGroups: (groups ?? []).filter(
      ({ id }) => !assignments.some(({ modifierGroupId }) => modifierGroupId === id),
    ),
    pools,
    saveOrder: reorder.mutateAsync,
    isEditor,
  };
}
