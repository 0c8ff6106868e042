import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useActiveOrderStore } from './activeOrderStore';

/**
 * Called once at start-up: nobody may charge what was put in the cart at another business, sell under an
 * approval that somebody else was given, or serve a table of another branch.
 */
export function followWorkplace() {
  const { persist, getState } = useActiveOrderStore;
  const follow = () => {
    const { user, activeBranchId } = useCurrentUserStore.getState();
    // A change before the device has answered would replace the cart that it holds.
    if (!user?.tenantId || !persist.hasHydrated()) return;
    getState().showCartOf(user.tenantId);
    if (activeBranchId) getState().takeToBranch(activeBranchId);
  };
  persist.onFinishHydration(follow);
  useCurrentUserStore.subscribe((now, earlier) => {
    if (now.user?.id !== earlier.user?.id) getState().dropApprovals();
    const isSamePlace =
      now.user?.tenantId === earlier.user?.tenantId &&
      now.activeBranchId === earlier.activeBranchId;
    // Another window of the app may have taken the cart to its own branch.
    if (!isSamePlace) follow();
  });
  follow();
}
