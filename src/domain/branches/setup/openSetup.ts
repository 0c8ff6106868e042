import { useEffect } from 'react';
import { deviceStore } from '@/core/device/deviceStore';

type OpenSetup = { branchId: string | null; userId: string | null };

const { useStore, change, hydrate } = deviceStore<OpenSetup>({
  key: 'kova.openSetup.v1',
  initial: { branchId: null, userId: null },
  read(text) {
    const { branchId, userId } = JSON.parse(text);
    return typeof branchId === 'string' && typeof userId === 'string' ? { branchId, userId } : null;
  },
  write: ({ branchId, userId }) => JSON.stringify({ branchId, userId }),
});

/** The next start of the app goes on with the set-up of this branch, for whoever was at it. */
export const keepSetupOpen = (branchId: string, userId: string) =>
  change(() => ({ branchId, userId }));

export const closeSetup = () => change(() => ({ branchId: null, userId: null }));

/** The branch whose set-up this user was at when the app ended; undefined until the device has answered. */
export function useOpenSetup(userId: string | undefined) {
  const { hydrated, ...open } = useStore();
  useEffect(() => void hydrate(), []);
  if (!hydrated) return undefined;
  return open.userId === userId ? open.branchId : null;
}
