import { mutationOptions, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { inventoryKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { readAgainIfUnanswered } from '@/core/writes/readAgainIfUnanswered';
import { branchStockPath } from './branchStockQueries';

type Transfer = {
  variantId: string;
  toLocationId: string;
  /** A decimal text. */
  quantity: string;
  reason?: string;
};

/** Nothing tells such a write from sales of the same size: people compare what is left. */
const readStockAgain = readAgainIfUnanswered(inventoryKeys.all);

const transferMutation = (branchId: string) =>
  mutationOptions({
    mutationFn: (transfer: Transfer) =>
      apiClient.post(branchStockPath(branchId, 'transfer'), { json: transfer }),
    onSuccess: refreshOnSuccess(inventoryKeys.all),
    onError: readStockAgain,
  });

/** Out of the given branch. */
export const useTransferInventory = (branchId: string) => useMutation(transferMutation(branchId));

const changeMutation = (branchId: string, action: 'adjust' | 'count') =>
  mutationOptions({
    mutationFn: (change: object) =>
      apiClient.post(branchStockPath(branchId, action), { json: change }),
    onSuccess: refreshOnSuccess(inventoryKeys.location(branchId)),
    onError: readStockAgain,
  });

export const useAdjustInventory = (branchId: string) =>
  useMutation(changeMutation(branchId, 'adjust'));

export const useCountInventory = (branchId: string) =>
  useMutation(changeMutation(branchId, 'count'));

const settingsMutation = (branchId: string) =>
  mutationOptions({
    mutationFn: ({ variantId, ...settings }: { variantId: string } & Record<string, unknown>) =>
      apiClient.patch(branchStockPath(branchId, `${encodeURIComponent(variantId)}/settings`), {
        json: settings,
      }),
    onSuccess: refreshOnSuccess(inventoryKeys.location(branchId)),
  });

export const useUpdateInventorySettings = (branchId: string) =>
  useMutation(settingsMutation(branchId));
