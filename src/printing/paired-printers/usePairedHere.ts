import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useThermalPrinters } from './thermalPrinters';

/** The printers of this device without those that are known to stand in another branch. */
export function usePairedHere() {
  const branchId = useCurrentBranchId();
  const { printers } = useThermalPrinters();
  return printers.filter((printer) => (printer.branchId ?? branchId) === branchId);
}
