import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useActiveOrderStore } from './activeOrderStore';

/**
 * Called once at start-up: nobody may charge what was put in the cart at another business, or sell
 * under an approval that somebody else was given.
 */
export function showCartOfBusiness() {
  const { persist, getState } = useActiveOrderStore;
  const show = () => {
    const tenantId = useCurrentUserStore.getState().user?.tenantId;
    // A change before the device has answered would replace the cart that it holds.
    if (tenantId && persist.hasHydrated()) getState().showCartOf(tenantId);
  };
  persist.onFinishHydration(show);
  useCurrentUserStore.subscribe(({ user }, { user: earlier }) => {
    if (user?.id !== earlier?.id) getState().dropApprovals();
    show();
  });
  show();
}
