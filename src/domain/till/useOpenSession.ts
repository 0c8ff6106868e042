import { mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { ApiError } from '@/core/api/apiError';
import { lookNow } from '@/core/cache/lookNow';
import { openingCountKeys, sessionKeys } from '@/core/cache/queryKeys';
import { isExplained } from '@/core/errors/errorMessage';
import { errorToast } from '@/core/errors/errorToast';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useCurrentBranchId, useCurrentUserStore } from '@/core/session/currentUserStore';
import { takeStep } from '@/core/writes/takeStep';
import { activeSessionQuery } from '@/domain/open-till/openTillQueries';
import type { PosSession } from '@/domain/open-till/types';
import { openingCountStatusQuery } from '@/domain/stock/opening-counts/openingCountQueries';
import { rememberActiveTill, TILL_NOTICE } from './activeTill';

/** Why a till opens without the day's count, and the approval that it may have needed. */
export type SkippedCount = { reason: string; approvalToken?: string };

type Opening = { openingFloat: number; skipped?: SkippedCount | null };

const openMutation = (branchId: string | null) =>
  mutationOptions({
    mutationFn: (opening: Opening, { client }) =>
      takeStep({
        send: () =>
          sendOpening(opening, branchId).catch(async (error) => {
            throw opening.skipped ? error : await explainIfUncounted(client, branchId, error);
          }),
        read: () =>
          client.fetchQuery({ ...activeSessionQuery(branchId), staleTime: 0, retry: false }),
        // Another till isn't the one that was asked for, so people have to read why it was refused.
        isDone: (till) => isFrom(opening, till),
      }),
    async onSuccess(till, _opening, _before, { client }) {
      await rememberActiveTill(client, till.locationId, till);
      void client.invalidateQueries({ queryKey: sessionKeys.active(till.locationId) });
      addToast({ title: 'Caja abierta', color: 'success', dedupeKey: TILL_NOTICE });
    },
    onError(error, _opening, _before, { client }) {
      addToast({ ...errorToast(error), dedupeKey: TILL_NOTICE });
      // What stands in the way may be a count that became due.
      void client.invalidateQueries({ queryKey: openingCountKeys.status(branchId) });
    },
  });

export const useOpenSession = () => useMutation(openMutation(useCurrentBranchId()));

const isFrom = ({ openingFloat }: Opening, till: PosSession) =>
  till.openedBy === useCurrentUserStore.getState().user?.id &&
  toDecimal(till.openingFloat || 0).equals(openingFloat);

/** On a screen that stayed open overnight the count of yesterday still seems done, and its refusal has no code. */
async function explainIfUncounted(client: QueryClient, branchId: string | null, error: unknown) {
  if (httpStatusOf(error) !== 409 || isExplained(error)) return error;
  const count = await lookNow(client, openingCountStatusQuery(branchId));
  const isMissing = count?.required && !count.done;
  return isMissing ? new ApiError(409, { errorCode: 'OPENING_COUNT_MISSING' }) : error;
}

const sendOpening = ({ openingFloat, skipped }: Opening, branchId: string | null) =>
  apiClient
    .post('pos-sessions', {
      json: {
        openingFloat,
        ...(skipped && { skipOpeningCountReason: skipped.reason }),
        ...(branchId && { locationId: branchId }),
      },
      headers: skipped?.approvalToken ? { 'X-Approval-Token': skipped.approvalToken } : undefined,
    })
    .json<PosSession>();
