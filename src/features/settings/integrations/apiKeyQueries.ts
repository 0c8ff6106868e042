import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { readNow } from '@/core/cache/readNow';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { takeStep } from '@/core/writes/takeStep';
import { type ApiKey, type IssuedApiKey, isRevoked } from './apiKey';

const PATH = 'tenant-api-keys';

const keyPath = (id: string) => `${PATH}/${encodeURIComponent(id)}`;

const apiKeysQuery = queryOptions({
  queryKey: [PATH],
  queryFn: ({ signal }) => apiClient.get(PATH, { signal }).json<ApiKey[]>(),
});

export const useApiKeys = () => useQuery(apiKeysQuery);

export const readApiKeys = (client: QueryClient) => readNow(client, apiKeysQuery);

const onSuccess = refreshOnSuccess(apiKeysQuery.queryKey);

const rotateMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.patch(`${keyPath(id)}/rotate`).json<IssuedApiKey>(),
  onSuccess,
  // The cache would hold on to the whole key for a while.
  gcTime: 0,
});

/** Reset it once its answer was taken, or it keeps the whole key as long as its screen lasts. */
export const useRotateApiKey = () => useMutation(rotateMutation);

const revokeMutation = mutationOptions({
  mutationFn: (id: string, { client }) =>
    takeStep({
      send: () => deleteRecord(keyPath(id)),
      // A revoked key may stay in the list.
      read: async () => ({ key: (await readApiKeys(client)).find((one) => one.id === id) }),
      isDone: ({ key }) => !key || isRevoked(key),
    }),
  onSuccess,
});

export const useRevokeApiKey = () => useMutation(revokeMutation);
