import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { printsByItself } from '@/printing/kitchen-tickets/printsByItself';
import { usePairedHere } from '@/printing/paired-printers/usePairedHere';

type Asked = {
  /** Away from the kitchen, a printer of this device may be one for receipts. */
  isAwayFromCooks?: boolean;
};

/** Whether the kitchen gets the tickets of the till on a printer of its own, whatever its board shows. */
export function useHasTicketsOnPaper({ isAwayFromCooks = false }: Asked = {}): boolean {
  const branchId = useCurrentBranchId();
  const { data: settings } = useBranchSettings(branchId);
  // What the device with the board prints comes out beside it.
  const hasPrinter = usePairedHere().length > 0 && !isAwayFromCooks;
  const hasChosen = Boolean(settings?.defaultKitchenPrinterId);
  return (hasPrinter || hasChosen) && printsByItself('cuenta', 'POS', settings);
}
