import { mutationOptions, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { doneDespiteError } from '@/core/cache/doneDespiteError';
import { openingCountKeys, sessionKeys } from '@/core/cache/queryKeys';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useCurrentBranchId, useCurrentUserStore } from '@/core/session/currentUserStore';
import { useActiveOrderStore } from '@/domain/cart/activeOrderStore';
import { rememberActiveTill } from './activeTill';
import { useSessionStore } from './sessionStore';
import { activeSessionQuery } from './tillQueries';
import type { PosSession } from './types';

/** Why a till opens without the day's count, and the approval that it may have needed. */
export type SkippedCount = { reason: string; approvalToken?: string };

type Opening = { openingFloat: number; skipped?: SkippedCount | null };

const openMutation = (branchId: string | null) =>
  mutationOptions({
    mutationFn: (opening: Opening, { client }) =>
      doneDespiteError(sendOpening(opening, branchId), async () => {
        const till = await client.fetchQuery({
          ...activeSessionQuery(branchId),
          staleTime: 0,
          retry: false,
        });
        // A colleague's till ends the wait, too, but the refusal has to be explained.
        return till?.openedBy === useCurrentUserStore.getState().user?.id ? till : null;
      }),
    async onSuccess(till, _opening, _before, { client }) {
      useSessionStore.getState().setLastClosedSession(null);
      // No line of an earlier sale may slip into the new till.
      useActiveOrderStore.getState().clearOrder();
      await rememberActiveTill(client, till.locationId, till);
      void client.invalidateQueries({ queryKey: sessionKeys.active(till.locationId) });
      addToast({ title: 'Caja abierta', color: 'success' });
    },
    onError(error, _opening, _before, { client }) {
      showErrorToast(error);
      // What stands in the way may be a count that became due.
      void client.invalidateQueries({ queryKey: openingCountKeys.status(branchId) });
    },
  });

export const useOpenSession = () => useMutation(openMutation(useCurrentBranchId()));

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
