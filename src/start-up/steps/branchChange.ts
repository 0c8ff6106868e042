import { onChangeBranch } from '@/core/session/changeBranch';
import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';

/** By branch. Whoever comes back during an outage goes on selling: only the service could name the till again. */
const tills = new Map<string | null, PosSession | null>();

onChangeBranch((next) => {
  const { activeSession } = useSessionStore.getState();
  tills.set(useCurrentUserStore.getState().activeBranchId, activeSession);
  useSessionStore.setState({ activeSession: tills.get(next) ?? null, lastClosedSession: null });
});
onClearUser(() => tills.clear());
