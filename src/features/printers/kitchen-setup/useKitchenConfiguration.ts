import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useAllCategories } from '@/domain/catalog/categories/categoryQueries';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { usePrinters } from '@/printing/server-printers/printerQueries';

/** What the server knows of the branch's kitchen printing. */
export function useKitchenConfiguration() {
  const branchId = useCurrentBranchId();
  const canEdit = useCan('SETTINGS_PRINTERS_EDIT');
  const canRoute = useCan('BRANCH_SETTINGS_EDIT');
  const printers = usePrinters();
  const settings = useBranchSettings(branchId);
  const categories = useAllCategories();
  const queries = [printers, settings, categories];
  const kitchenPrinterId = settings.data?.defaultKitchenPrinterId ?? null;
  return {
    branchId,
    canEdit,
    canRoute,
    printers,
    settings,
    categories,
    isLoading: queries.some(({ isPending }) => isPending),
    isError: queries.some(({ isError }) => isError),
    reload: () => {
      for (const { refetch } of queries) void refetch();
    },
    // The save reads it again, so what was known before the service stumbled will do until then.
    isReady: Boolean(branchId) && canEdit && queries.every(({ data }) => data !== undefined),
    /** The printers that a paired one can stand for. */
    options: (printers.data ?? []).filter(isBluetooth),
    kitchenPrinterId,
    /** Missing where the branch has chosen none, or one that is gone. */
    kitchenPrinterName: printers.data?.find(
      ({ id, isActive }) => isActive && id === kitchenPrinterId,
    )?.name,
  };
}

export type KitchenConfiguration = ReturnType<typeof useKitchenConfiguration>;

const isBluetooth = ({ isActive, type, connectionType }: BackendPrinter) =>
  isActive && type === 'BLUETOOTH' && connectionType === 'BLUETOOTH';
