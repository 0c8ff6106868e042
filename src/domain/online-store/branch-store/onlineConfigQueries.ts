import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { branchKeys, onlineConfigKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { refresh } from '@/core/cache/refresh';
import { changeFields } from '@/core/writes/changeFields';

/** What a branch shows on the web. Null takes what the website of the business has. */
export type StoreMenu = {
  menuPrimaryColor: string | null;
  menuSecondaryColor: string | null;
  menuAccentColor: string | null;
  menuBackgroundColor: string | null;
  menuTextColor: string | null;
  menuFontFamily: string | null;
  menuLayoutStyle: 'GRID' | 'LIST' | 'MAGAZINE';
  menuShowImages: boolean;
  menuShowDescriptions: boolean;
  menuShowPrices: boolean;
  menuShowBranchInfo: boolean;
  menuLogoUrl: string | null;
  menuHeroImageUrl: string | null;
  menuBannerText: string | null;
};

/** How a branch takes orders from the web. Its settings know the same three values. */
type OnlineOrdering = {
  acceptsOnlineOrders: boolean;
  onlineOrderConfirmMode: 'MANUAL_CASHIER' | 'MANUAL_MANAGER' | 'AUTO';
  /** Where customers write, and send the proof of a transfer. */
  customerWhatsappNumber: string | null;
};

export type OnlineStoreConfig = OnlineOrdering & StoreMenu;

const configPath = (branchId: string) => `branches/${encodeURIComponent(branchId)}/online-config`;

const configQuery = (branchId: string | null) =>
  queryOptions({
    queryKey: onlineConfigKeys.detail(branchId),
    queryFn: branchId
      ? ({ signal }) => apiClient.get(configPath(branchId), { signal }).json<OnlineStoreConfig>()
      : skipToken,
  });

export const useOnlineStoreConfig = (branchId: string | null) => useQuery(configQuery(branchId));

/** As it is at this moment. */
export const readOnlineStoreConfig = (client: QueryClient, branchId: string) =>
  readNow(client, configQuery(branchId));

const updateMutation = (branchId: string) =>
  mutationOptions({
    mutationFn: (changes: Partial<OnlineStoreConfig>) =>
      changeFields<OnlineStoreConfig>(configPath(branchId), changes),
    async onSuccess(config, _changes, _before, { client }) {
      const { queryKey } = configQuery(branchId);
      // A read on its way may bring the one before.
      await client.cancelQueries({ queryKey });
      client.setQueryData(queryKey, config);
      refresh(client, branchKeys.settings(branchId));
    },
  });

export const useUpdateOnlineStoreConfig = (branchId: string) =>
  useMutation(updateMutation(branchId));
