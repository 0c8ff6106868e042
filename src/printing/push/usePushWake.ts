import { useEffect } from 'react';
import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { ensureDeviceRegisteredForPush } from './pushRegistration';

/** Keeps this device registered for the orders of whoever is signed in, and of their branch. */
export function usePushWake() {
  const userId = useCurrentUser()?.id;
  const branchId = useCurrentBranchId();
  useEffect(() => {
    if (userId && branchId) void ensureDeviceRegisteredForPush({ userId, branchId });
  }, [userId, branchId]);
}
