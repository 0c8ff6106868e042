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
import type { ApiKey, IssuedApiKey } from './apiKey';

const PATH = 'tenant-api-keys';

export const apiKeyKeys = { all: [PATH], list: () => [PATH] } as const;

const keyPath = (id: string) => `${PATH}/${encodeURIComponent(id)}`;

const apiKeysQuery = queryOptions({
  queryKey: apiKeyKeys.list(),
  queryFn: ({ signal }) => apiClient.get(PATH, { signal }).json<ApiKey[]>(),
});

export const useApiKeys = () => useQuery(apiKeysQuery);

export const readApiKeys = (client: QueryClient) => readNow(client, apiKeysQuery);

const onSuccess = refreshOnSuccess(apiKeyKeys.all);
/** The cache would hold on to the whole key for a while. */
const FORGOTTEN = { gcTime: 0 };

const createMutation = mutationOptions({
  mutationFn: (body: Record<string, unknown>) =>
    apiClient.post(PATH, { json: body }).json<IssuedApiKey>(),
  onSuccess,
  ...FORGOTTEN,
});

export const useCreateApiKey = () => useMutation(createMutation);

const rotateMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.patch(`${keyPath(id)}/rotate`).json<IssuedApiKey>(),
  onSuccess,
  ...FORGOTTEN,
});

/** Reset it once its answer was taken, or it keeps the whole key as long as its screen lasts. */
export const useRotateApiKey = () => useMutation(rotateMutation);

const revokeMutation = mutationOptions({
  mutationFn: (id: string) => deleteRecord(keyPath(id)),
  onSuccess,
});

export const useRevokeApiKey = () => useMutation(revokeMutation);
