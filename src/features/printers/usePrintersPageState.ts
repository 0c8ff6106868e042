/*
 * Joins the registered printers with the branch's settings and the categories' print stations, so
 * that the page can show what each printer is for. Loading and failure follow the printers query
 * alone; the other two just refine the roles when they arrive.
 */
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useAllCategories } from '@/domain/catalog/categories/categoryQueries';
import { describePrinterRole } from '@/printing/server-printers/describePrinterRole';
import { usePrinters } from '@/printing/server-printers/printerQueries';

export function usePrintersPageState() {
  const registered = usePrinters();
  const branchSettings = useBranchSettings(useCurrentBranchId());
  const categories = useAllCategories();
  // The empty default lets the rows be mapped before the first answer. It also hides whether there
  // was one, which is why isLoading looks at registered.data instead.
  const { data: printers = [], isLoadingError, isFetching } = registered;
  const settings = branchSettings.data;
  const stations = categories.data?.map(({ printStation }) => printStation);
  return {
    items: printers.map((printer) => ({
      printer,
      role: describePrinterRole(printer, settings, stations, printers),
    })),
    /** Undefined until the branch's settings are known, null when nothing takes the rest. */
    kitchenPrinterName:
      settings &&
      (printers.find(({ id }) => id === settings.defaultKitchenPrinterId)?.name ?? null),
    isLoading: !registered.data && isFetching,
    isError: isLoadingError,
    /** The roles of the printers rest on all three. */
    refetch: () => {
      // The three run side by side and nobody awaits them.
      for (const { refetch } of [registered, branchSettings, categories]) void refetch();
    },
    isRefreshing: registered.isRefetching,
  };
}

export type PrintersPageState = ReturnType<typeof usePrintersPageState>;
