import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { catchUp } from '@/core/cache/catchUp';
import { queryClient } from '@/core/cache/queryClient';
import { availabilityKeys } from '@/core/cache/queryKeys';
import { useCanAny } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId, useCurrentUserStore } from '@/core/session/currentUserStore';
import { indexAvailabilityByProduct, type VariantAvailability } from './variantAvailability';
import { type SoldUnits, withoutSold } from './withoutSold';

const AVAILABILITY_FRESH_MS = 15_000;
/** While others sell, too. */
const FOLLOW_MS = 10_000;

/** Any of them, in the active branch, allows reading the list. */
const AVAILABILITY_READ = [
  PERMISSIONS.POS_CREATE_ORDER,
  PERMISSIONS.CATALOG_VIEW,
  PERMISSIONS.KDS_VIEW,
  PERMISSIONS.INVENTORY_VIEW,
];

/** Each branch has its own stock. */
const availabilityQuery = (branchId: string | null) =>
  queryOptions({
    queryKey: availabilityKeys.list(branchId),
    queryFn: ({ signal }) =>
      apiClient.get('product-recipes/availability', { signal }).json<VariantAvailability[]>(),
    staleTime: AVAILABILITY_FRESH_MS,
  });

export function useVariantAvailability(enabled = true) {
  const mayRead = useCanAny(AVAILABILITY_READ);
  const branchId = useCurrentBranchId();
  return useQuery({ ...availabilityQuery(branchId), enabled: enabled && mayRead });
}

const NO_PRODUCTS: ReturnType<typeof indexAvailabilityByProduct> = new Map();

/** By product. Every redraw gets the same map until new rows arrive; empty, nothing has a ceiling. */
export function useAvailabilityIndex() {
  const mayRead = useCanAny(AVAILABILITY_READ);
  const branchId = useCurrentBranchId();
  const { data } = useQuery({
    ...availabilityQuery(branchId),
    enabled: mayRead,
    select: indexAvailabilityByProduct,
  });
  return data ?? NO_PRODUCTS;
}

/** For a tap: the rows at hand, as whoever shows them keeps them fresh. */
export function currentAvailability() {
  const { queryKey } = availabilityQuery(useCurrentUserStore.getState().activeBranchId);
  return indexAvailabilityByProduct(queryClient.getQueryData(queryKey) ?? []);
}

/** What this device sells without the service is gone, too, until that tells again what is left. */
export function takeSold(sold: readonly SoldUnits[]) {
  const { queryKey } = availabilityQuery(useCurrentUserStore.getState().activeBranchId);
  const updatedAt = queryClient.getQueryState(queryKey)?.dataUpdatedAt;
  queryClient.setQueryData(queryKey, (rows) => rows && withoutSold(rows, sold), { updatedAt });
}

/** After a sale elsewhere. Where nothing has a ceiling, no screen would show another number. */
export function followStock(client: QueryClient) {
  const { queryKey } = availabilityQuery(useCurrentUserStore.getState().activeBranchId);
  const hasCeiling = client.getQueryData(queryKey)?.some(({ remaining }) => remaining !== null);
  if (hasCeiling) catchUp(client, queryKey, FOLLOW_MS);
}
