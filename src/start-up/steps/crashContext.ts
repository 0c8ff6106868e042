/*
 * Keeps the ids in crash reports in step with the user store, from import on.
 */
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { CurrentUser } from '@/core/session/types';
import { setCrashContext } from '../crash-reports/crashReports';

let lastContext = '';

/** Reports name the person by id alone. */
function followUser({ user, activeBranchId }: CurrentUser) {
  const context = { userId: user?.id, tenantId: user?.tenantId, branchId: activeBranchId };
  // Missing ids join as empty text, so a start without a user gives "||". That differs from the
  // initial empty key, and is reported too.
  const key = Object.values(context).join('|');
  if (key === lastContext) return;
  lastContext = key;
  setCrashContext(context);
}

followUser(useCurrentUserStore.getState());
useCurrentUserStore.subscribe(followUser);
