import { mutationOptions, useMutation } from '@tanstack/react-query';
import { inventoryKeys } from '@/core/cache/queryKeys';
import { refresh, refreshOnSuccess } from '@/core/cache/refresh';
import type { Transfer } from './shelves';
import { transferOnce } from './transferOnce';

const transferMutation = (branchId: string) =>
  mutationOptions({
    mutationFn: (transfer: Transfer) => transferOnce(branchId, transfer),
    onSuccess: refreshOnSuccess(inventoryKeys.all),
    // A refusal means that there is less than was shown.
    onError: (_error, _transfer, _before, { client }) => refresh(client, inventoryKeys.all),
  });

/** Out of the given branch. Answers whether the service has said that it was done. */
export const useTransferInventory = (branchId: string) => useMutation(transferMutation(branchId));
