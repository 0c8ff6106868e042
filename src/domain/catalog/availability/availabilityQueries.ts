import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { catchUp } from '@/core/cache/catchUp';
import { queryClient } from '@/core/cache/queryClient';
import { availabilityKeys } from '@/core/cache/queryKeys';
import { stockRestMs } from '@/core/cache/refresh';
import { useCanAny } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId, useCurrentUserStore } from '@/core/session/currentUserStore';
import { knownBranchSettings, useBranchSettings } from '@/domain/branches/branchQueries';
import { sellsWithoutStock } from '@/domain/branches/sellsWithoutStock';
import type { BranchSettings } from '@/domain/branches/types';
import type { CartUnits } from './headroom';
import {
  indexAvailabilityByProduct,
  indexWithoutLimits,
  type ProductStock,
  type VariantAvailability,
} from './variantAvailability';
import { withoutSold } from './withoutSold';

const AVAILABILITY_FRESH_MS = 15_000;
/** While others sell, too. */
const FOLLOW_MS = 10_000;
/** No event tells that something was restocked. */
const RESTOCKED_POLL_MS = 30_000;

/** Any of them, in the active branch, allows reading the list. */
const AVAILABILITY_READ = [
  PERMISSIONS.POS_CREATE_ORDER,
  PERMISSIONS.CATALOG_VIEW,
  PERMISSIONS.KDS_VIEW,
  PERMISSIONS.INVENTORY_VIEW,
];

/** Each branch has its own stock. */
export const availabilityQuery = (branchId: string | null) =>
  queryOptions({
    queryKey: availabilityKeys.list(branchId),
    queryFn: async ({ signal }) => {
      const rows = await apiClient
        .get('product-recipes/availability', { signal })
        .json<VariantAvailability[]>();
      return rows.map((row) => ({ ...row, remaining: row.remaining ?? null }));
    },
    staleTime: ({ state }) => Math.max(AVAILABILITY_FRESH_MS, stockRestMs(state.data)),
  });

export function useVariantAvailability(enabled = true) {
  const mayRead = useCanAny(AVAILABILITY_READ);
  const branchId = useCurrentBranchId();
  return useQuery({ ...availabilityQuery(branchId), enabled: enabled && mayRead });
}

const NO_PRODUCTS: ReadonlyMap<string, ProductStock> = new Map();

const indexFor = (settings: BranchSettings | undefined) =>
  sellsWithoutStock(settings) ? indexWithoutLimits : indexAvailabilityByProduct;

/**
 * By product. Every redraw gets the same map until new rows arrive; empty, nothing has a ceiling. A screen
 * that stays open all day asks by itself whether there is more of what it shows as sold out.
 */
export function useAvailabilityIndex({ staysOpen = false, enabled = true } = {}) {
  const mayRead = useCanAny(AVAILABILITY_READ);
  const branchId = useCurrentBranchId();
  const { data: settings } = useBranchSettings(branchId);
  const { data } = useQuery({
    ...availabilityQuery(branchId),
    enabled: enabled && mayRead,
    select: indexFor(settings),
    refetchInterval: ({ state }) =>
      staysOpen && hasSoldOut(state.data) && Math.max(RESTOCKED_POLL_MS, stockRestMs(state.data)),
  });
  return data ?? NO_PRODUCTS;
}

const hasSoldOut = (rows: readonly VariantAvailability[] = []) =>
  rows.some(({ remaining }) => remaining !== null && remaining <= 0);

/** For a tap: the rows at hand, as whoever shows them keeps them fresh. */
export function currentAvailability() {
  const { activeBranchId } = useCurrentUserStore.getState();
  const bySize = queryClient.getQueryData(availabilityQuery(activeBranchId).queryKey) ?? [];
  return { byProduct: indexFor(knownBranchSettings(queryClient, activeBranchId))(bySize), bySize };
}

/** What this device sells without the service is gone, too, until that tells again what is left. */
export function takeSold(sold: readonly CartUnits[]) {
  const { queryKey } = availabilityQuery(useCurrentUserStore.getState().activeBranchId);
  const updatedAt = queryClient.getQueryState(queryKey)?.dataUpdatedAt;
  queryClient.setQueryData(queryKey, (rows) => rows && withoutSold(rows, sold), { updatedAt });
}

/** After a sale elsewhere. Where nothing has a ceiling, no screen would show another number. */
export function followStock(client: QueryClient) {
  const { queryKey } = availabilityQuery(useCurrentUserStore.getState().activeBranchId);
  const rows = client.getQueryData(queryKey);
  const hasCeiling = rows?.some(({ remaining }) => remaining !== null);
  if (hasCeiling) catchUp(client, queryKey, Math.max(FOLLOW_MS, stockRestMs(rows)));
}
