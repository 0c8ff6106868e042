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

const transferMutation = (branchId: string) =>
  mutationOptions({
    mutationFn: (transfer: Transfer) =>
      apiClient.post(branchStockPath(branchId, 'transfer'), { json: transfer }),
    onSuccess: refreshOnSuccess(inventoryKeys.all),
    // Nothing tells a transfer from sales of the same size: people compare what is left.
    onError: readAgainIfUnanswered(inventoryKeys.all),
  });

/** Out of the given branch. */
export const useTransferInventory = (branchId: string) => useMutation(transferMutation(branchId));
