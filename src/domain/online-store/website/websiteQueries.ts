import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { changeFields } from '@/core/writes/changeFields';
import type { WebsiteConfig, WebsiteSettings } from './types';

const PATH = 'tenant-website-config';

export const twcKeys = { all: [PATH] } as const;

export const websiteQuery = queryOptions({
  queryKey: twcKeys.all,
  queryFn: ({ signal }) => apiClient.get(PATH, { signal }).json<WebsiteConfig>(),
});

export const useWebsiteConfig = (enabled = true) => useQuery({ ...websiteQuery, enabled });

const updateMutation = mutationOptions({
  mutationFn: (changes: Partial<WebsiteSettings>) => changeFields<WebsiteConfig>(PATH, changes),
  onSuccess: (website, _changes, _before, { client }) => keep(client, website),
});

export const useUpdateWebsiteConfig = () => useMutation(updateMutation);

const publishMutation = mutationOptions({
  mutationFn: (isPublic: boolean | undefined) =>
    changeFields<WebsiteConfig>(
      `${PATH}/status`,
      { status: isPublic === false ? 'DISABLED' : 'PUBLISHED' },
      {
        read: () => apiClient.get(PATH).json(),
        send: ({ status }) =>
          apiClient.post(`${PATH}/${status === 'DISABLED' ? 'unpublish' : 'publish'}`).json(),
      },
    ),
  onSuccess: (website, _isPublic, _before, { client }) => keep(client, website),
});

/** Puts the website online, or with false takes it off. */
export const usePublishWebsite = () => useMutation(publishMutation);

async function keep(client: QueryClient, website: WebsiteConfig) {
  // A read on its way may bring the website as it was before.
  await client.cancelQueries({ queryKey: twcKeys.all });
  client.setQueryData(websiteQuery.queryKey, website);
}
