import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { hasOtherBranch } from '@/domain/branches/branchNames';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import type { ThermalPrinter } from '../transport/ThermalPrinter';

/**
 * The printers of this device that stand in another branch than this one, by their device ids. `registered` is missing
 * while nobody can tell which ones the branch has.
 */
export function printersAway(
  branchId: string | null,
  printers: readonly ThermalPrinter[],
  registered?: readonly BackendPrinter[],
): ReadonlySet<string> {
  const isHere = branchId === useCurrentUserStore.getState().activeBranchId;
  function isAway({ branchId: own, printerId }: ThermalPrinter) {
    if (own && branchId) return own !== branchId;
    // A link says it as well, unless somebody has deleted what it leads to.
    if (!printerId || !registered || !hasOtherBranch(branchId)) return !isHere;
    return !registered.some(({ id }) => id === printerId);
  }
  return new Set(printers.filter(isAway).map(({ deviceId }) => deviceId));
}
