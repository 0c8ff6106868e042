import { queryOptions, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { untilRead } from '@/core/cache/untilRead';
import type { PermissionKey } from '@/core/permissions/permissionKeys';

/** Somebody with a PIN who may approve an action. */
export type Approver = { id: string; name: string };

type ApprovalRequest = {
  action: PermissionKey;
  pin: string;
  approverUserId?: string | null;
  /** What exactly is being approved. */
  context: unknown;
};

export const requestApprovalToken = ({ approverUserId, ...request }: ApprovalRequest) =>
  apiClient
    .post('pos/approve-action', {
      json: { ...request, ...(approverUserId && { approverUserId }) },
    })
    .json<{ approvalToken: string }>();

/** For the request that was approved. */
export const approvalHeaders = (token: string | null | undefined) =>
  token ? { 'X-Approval-Token': token } : undefined;

export const fetchApprovers = (action: PermissionKey, signal?: AbortSignal) =>
  apiClient.get('pos/approvers', { searchParams: { action }, signal }).json<Approver[]>();

const approversQuery = (action: PermissionKey) =>
  queryOptions({
    queryKey: ['pos-approvers', action],
    queryFn: ({ signal }) => fetchApprovers(action, signal),
    // Whoever lost the right to approve must not be offered again.
    staleTime: 0,
    gcTime: 0,
    retry: false,
  });

export const useApprovers = (action: PermissionKey, enabled = true) =>
  useQuery({ ...approversQuery(action), ...untilRead, enabled });
