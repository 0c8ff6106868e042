import { queryOptions, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { permissionKeys } from '@/core/cache/queryKeys';
import type { Permission } from './permissionCatalog';

const CATALOG_FRESH_MS = 30 * 60_000;

const catalogQuery = queryOptions({
  queryKey: permissionKeys.catalog(),
  queryFn: ({ signal }) => apiClient.get('permissions', { signal }).json<Permission[]>(),
  staleTime: CATALOG_FRESH_MS,
});

/** Every permission that there is, also those that no business may see. */
export const usePermissions = () => useQuery(catalogQuery);
