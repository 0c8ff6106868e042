import { useCurrentUserStore } from '@/core/session/currentUserStore';
import {
  hydrateThermalPrinters,
  updateThermalPrinter,
  useThermalPrinters,
} from './thermalPrinters';

/**
 * For start-up. Pairings of older releases don't say in which branch they were made. Those without a link, which would
 * tell, count as made in the one where the device is used next.
 */
export async function placeOldPairings() {
  await hydrateThermalPrinters();
  const branchId = await whenInBranch();
  for (const { deviceId, printerId, branchId: known } of useThermalPrinters.getState().printers) {
    if (!known && !printerId) updateThermalPrinter(deviceId, { branchId });
  }
}

const whenInBranch = () =>
  new Promise<string>((resolve) => {
    const look = () => {
      const { activeBranchId } = useCurrentUserStore.getState();
      if (activeBranchId) resolve(activeBranchId);
      return activeBranchId !== null;
    };
    if (look()) return;
    const stop = useCurrentUserStore.subscribe(() => look() && stop());
  });
