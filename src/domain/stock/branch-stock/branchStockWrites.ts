import { mutationOptions, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { inventoryKeys } from '@/core/cache/queryKeys';
import { refresh, refreshOnSuccess } from '@/core/cache/refresh';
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
    // A refusal means that there is less than was shown. Without an answer people compare what is left,
    // because nothing tells a transfer from sales of the same size.
    onError: (_error, _transfer, _before, { client }) => refresh(client, inventoryKeys.all),
  });

/** Out of the given branch. */
export const useTransferInventory = (branchId: string) => useMutation(transferMutation(branchId));
