/*
 * Reads and changes a branch's delivery settings through the API. Query and mutation share one
 * cache key, so a saved change reaches the screens that read it without another request.
 */
import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';

type Id = string | null | undefined;

/** How a branch delivers. */
type DeliveryConfig = {
  /** In pesos. */
  fee?: number | null;
};

/**
 * Both keys begin with the same word, so invalidating `all` reaches the settings of each branch.
 */
export const deliveryConfigKeys = {
  all: ['delivery-config'],
  branch: (branchId: Id) => ['delivery-config', branchId],
} as const;

const configPath = (branchId: string) => `branches/${encodeURIComponent(branchId)}/delivery-config`;

/**
 * Without a branch, `skipToken` keeps the request from being made and the query stays without
 * data.
 */
const configQuery = (branchId: Id) =>
  queryOptions({
    queryKey: deliveryConfigKeys.branch(branchId),
    queryFn: branchId
      ? ({ signal }) => apiClient.get(configPath(branchId), { signal }).json<DeliveryConfig>()
      : skipToken,
  });

export const useDeliveryConfig = (branchId: Id) => useQuery(configQuery(branchId));

/* The rest of what the service offers here. No screen uses it yet. */

const updateMutation = (branchId: string) =>
  mutationOptions({
    mutationFn: (config: DeliveryConfig) =>
      apiClient.put(configPath(branchId), { json: config }).json<DeliveryConfig>(),
    // The cache takes the server's answer, not what was typed in.
    onSuccess: (config, _input, _before, { client }) =>
      void client.setQueryData(configQuery(branchId).queryKey, config),
  });

export const useUpdateDeliveryConfig = (branchId: string) => useMutation(updateMutation(branchId));
