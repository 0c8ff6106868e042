import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { printsByItself } from '@/printing/kitchen-tickets/printsByItself';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';

/** Whether the kitchen gets the tickets of the till on a printer of its own, whatever its board shows. */
export function useHasTicketsOnPaper(): boolean {
  const branchId = useCurrentBranchId();
  const { data: settings } = useBranchSettings(branchId);
  // What the device with the board prints comes out beside it.
  const hasPrinter = useThermalPrinters(({ printers }) =>
    printers.some((printer) => (printer.branchId ?? branchId) === branchId),
  );
  const hasChosen = Boolean(settings?.defaultKitchenPrinterId);
  return (hasPrinter || hasChosen) && printsByItself('cuenta', 'POS', settings);
}
