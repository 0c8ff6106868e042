/*
 * Sets the open till aside under its branch when the branch changes, and brings out the one left
 * at the next. What was set aside is dropped once the user is cleared or replaced.
 */
import { onChangeBranch } from '@/core/session/changeBranch';
import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useSessionStore } from '@/domain/open-till/sessionStore';

onChangeBranch((next) => {
  const { activeSession, elsewhere } = useSessionStore.getState();
  const { activeBranchId } = useCurrentUserStore.getState();
  // From "center" with a till to "beach", elsewhere becomes { center: till } and no till is
  // active. On the way back the till is taken out again, so it is never in both places.
  const { [next ?? '']: till = null, ...others } = elsewhere;
  useSessionStore.setState({
    activeSession: till,
    lastClosedSession: null,
    elsewhere:
      activeBranchId && activeSession ? { ...others, [activeBranchId]: activeSession } : others,
  });
});

const forgetOthers = () => useSessionStore.setState({ elsewhere: {} });
onClearUser(forgetOthers);
// Somebody of the same business may sign in without a sign-out.
useCurrentUserStore.subscribe(({ user }, { user: before }) => {
  if (user && before && user.id !== before.id) forgetOthers();
});
