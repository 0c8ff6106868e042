import { onChangeBranch } from '@/core/session/changeBranch';
import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useSessionStore } from '@/domain/open-till/sessionStore';

onChangeBranch((next) => {
  const { activeSession, elsewhere } = useSessionStore.getState();
  const { activeBranchId } = useCurrentUserStore.getState();
  const { [next ?? '']: till = null, ...others } = elsewhere;
  useSessionStore.setState({
    activeSession: till,
    lastClosedSession: null,
    elsewhere:
      activeBranchId && activeSession ? { ...others, [activeBranchId]: activeSession } : others,
  });
});
onClearUser(() => useSessionStore.setState({ elsewhere: {} }));
