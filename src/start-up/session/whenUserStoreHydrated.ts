import { useCurrentUserStore } from '@/core/session/currentUserStore';

/** Resolves once the device has told who is signed in. */
export const whenUserStoreHydrated = () =>
  new Promise<void>((resolve) => {
    const { persist } = useCurrentUserStore;
    if (persist.hasHydrated()) return resolve();
    const stop = persist.onFinishHydration(() => {
      stop();
      resolve();
    });
  });
