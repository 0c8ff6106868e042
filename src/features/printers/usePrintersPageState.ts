import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useCategories } from '@/domain/categories/categoryQueries';
import { describePrinterRole } from '@/printing/server-printers/describePrinterRole';
import { usePrinters } from '@/printing/server-printers/printerQueries';

export function usePrintersPageState() {
  const { data: printers = [], isLoading, isLoadingError, isRefetching, refetch } = usePrinters();
  const { data: settings } = useBranchSettings(useCurrentBranchId());
  const { data: categories } = useCategories();
  const stations = categories?.map(({ printStation }) => printStation);
  return {
    items: printers.map((printer) => ({
      printer,
      role: describePrinterRole(printer, settings, stations),
    })),
    /** Undefined until the branch's settings are known, null when nothing takes the rest. */
    kitchenPrinterName:
      settings &&
      (printers.find(({ id }) => id === settings.defaultKitchenPrinterId)?.name ?? null),
    isLoading,
    isError: isLoadingError,
    refetch: () => void refetch(),
    isRefreshing: isRefetching,
  };
}

export type PrintersPageState = ReturnType<typeof usePrintersPageState>;
