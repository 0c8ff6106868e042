/*
 * Supplies the alerts domain with the state of printing: hooks for the alerts to call, and the
 * host of the sheet with the details. The hooks run inside whichever component calls them, so the
 * rules of hooks hold there.
 */
import { useQuery } from '@tanstack/react-query';
import { setPrintHealth } from '@/domain/alerts/printHealth';
import { useHasTicketsOnPaper } from '@/features/kitchen/board/useHasTicketsOnPaper';
import { PrintHealthSheetHost } from '@/features/printers/health/PrintHealthSheetHost';
import { usePrintHealth } from '@/features/printers/health/usePrintHealth';
import { usePairedHere } from '@/printing/paired-printers/usePairedHere';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { PRINTERS_FRESH_MS, printersQuery } from '@/printing/server-printers/printerQueries';
import { useCanSeePrinters } from '@/printing/server-printers/seePrinters';

const useUnprintedCount = () => usePrintHealth().jobs.length;

/**
 * Undefined as long as no list has arrived, which callers take for no.
 */
const hasActive = (registered: readonly BackendPrinter[] | undefined) =>
  registered?.some(({ isActive }) => isActive);

function useHasPrinters(isAsked: boolean) {
  const maySee = useCanSeePrinters();
  // Asks the service only when wanted and permitted, then again every PRINTERS_FRESH_MS until an
  // active printer turns up. From then on the interval is false, which stops the repeats.
  const { data: registered } = useQuery({
    ...printersQuery,
    enabled: isAsked && maySee,
    // A colleague may connect the first one from another device.
    refetchInterval: ({ state }) => !hasActive(state.data) && PRINTERS_FRESH_MS,
  });
  const hasPaired = usePairedHere().length > 0;
  // A printer paired with this device counts even if the service's list can't be seen.
  return hasPaired || hasActive(registered);
}

setPrintHealth({
  useUnprintedCount,
  useHasPrinters,
  useHasTicketsOnPaper,
  SheetHost: PrintHealthSheetHost,
});
