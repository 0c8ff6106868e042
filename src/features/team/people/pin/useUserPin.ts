/*
 * Reads whether a user has a code and revokes it, for those with the permission to manage codes.
 */
import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useClearUserPosPin, useUserPosPinStatus } from '@/domain/people/pin/posPinQueries';

export function useUserPin(userId: string) {
  const canManagePin = useCan(PERMISSIONS.USERS_MANAGE_PIN);
  const { data, isLoading, isError } = useUserPosPinStatus(userId, canManagePin);
  const clearing = useClearUserPosPin();
  const [revocations, setRevocations] = useState(0);

  async function revoke() {
    try {
      await clearing.mutateAsync({ userId });
      // Counted only once the mutation has resolved, so a failed revocation leaves the mounted
      // form and its message alone.
      setRevocations((count) => count + 1);
      addToast({ title: 'Código revocado', color: 'success' });
    } catch (error) {
      showErrorToast(error);
    }
  }

  // hasPin is false on an error even if older data is still there, so callers must look at isError
  // before reading it as "no code".
  return {
    canManagePin,
    isLoading,
    isError,
    hasPin: !isError && data?.hasPosPin === true,
    revoke: () => void revoke(),
    isRevoking: clearing.isPending,
    revocations,
  };
}
