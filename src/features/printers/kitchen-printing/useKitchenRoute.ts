import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { houseOf } from '@/printing/places/readHouse';
import { placesOfDishes } from '@/printing/places/whereItPrints';
import { describePrinterRole } from '@/printing/server-printers/describePrinterRole';
import { usePrinters } from '@/printing/server-printers/printerQueries';

/** Follows the kitchen's tickets from the branch's settings to a printer of this device. */
export function useKitchenRoute() {
  const branchId = useCurrentBranchId();
  const settings = useBranchSettings(branchId);
  const registered = usePrinters();
  const categories = useCategories();
  const paired = useThermalPrinters();

  const defaultId = settings.data?.defaultKitchenPrinterId;
  // A printer at the bar gets only what is made there.
  const dishes = [{ printStation: null }, ...(categories.data ?? [])];
  const places = placesOfDishes(dishes, houseOf(settings.data, registered.data, paired));
  const here = places.find(({ place }) => place?.at === 'here')?.place;
  const printer = here?.at === 'here' ? here.printer : null;
  const link = registered.data?.find(({ id, isActive }) => isActive && id === printer?.printerId);
  const needsCategories = Boolean(link?.printStation) && link?.id !== defaultId;
  const sources = needsCategories ? [settings, registered, categories] : [settings, registered];
  const role =
    link &&
    describePrinterRole(
      link,
      // Receipts don't count here.
      { defaultKitchenPrinterId: defaultId },
      categories.data?.map(({ printStation }) => printStation),
    );
  const defaultName = registered.data?.find(({ id }) => id === defaultId)?.name;

  return {
    isLoading: sources.some(({ data, isFetching }) => !data && isFetching),
    isError: !branchId || sources.some((source) => source.isLoadingError),
    readAgain: () => {
      for (const { refetch } of sources) void refetch();
    },
    printer,
    hasLink: Boolean(link),
    routeMatches: role?.tone === 'active',
    /** What the printer stands for, or where the branch sends its tickets instead. */
    destination:
      link && role
        ? `${link.name} · ${role.label}`
        : `Cocina: ${defaultName ?? 'sin destino configurado'}`,
  };
}
