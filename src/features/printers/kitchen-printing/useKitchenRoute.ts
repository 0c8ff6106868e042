import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useAllCategories } from '@/domain/catalog/categories/categoryQueries';
import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import { kitchenPrinter, useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { houseOf } from '@/printing/places/readHouse';
import { isAway, placesOfDishes, printersHere } from '@/printing/places/whereItPrints';
import { describePrinterRole } from '@/printing/server-printers/describePrinterRole';
import { usePrinters } from '@/printing/server-printers/printerQueries';
import { receivesKitchenTickets } from '@/printing/server-printers/receivesKitchenTickets';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';

/** Follows the kitchen's tickets from the branch's settings to a printer of this device. */
export function useKitchenRoute() {
  const branchId = useCurrentBranchId();
  const settings = useBranchSettings(branchId);
  const registered = usePrinters();
  const categories = useAllCategories();
  const paired = useThermalPrinters();

  const defaultId = settings.data?.defaultKitchenPrinterId;
  // A printer at the bar gets only what is made there.
  const dishes = [{ printStation: null }, ...(categories.data ?? [])];
  const house = {
    ...houseOf(branchId, { settings: settings.data, registered: registered.data, paired }),
    menu: { categories: categories.data },
  };
  const places = placesOfDishes(dishes, house);
  const here = places.find(({ place }) => place?.at === 'here' && !isAway(place, house))?.place;
  const printer = here?.at === 'here' ? here.printer : null;
  const named = printer ?? kitchenPrinter({ ...paired, printers: printersHere(house) });
  const link = registered.data?.find(({ id, isActive }) => isActive && id === named?.printerId);
  const needsCategories = Boolean(link?.printStation) && link?.id !== defaultId;
  const sources = needsCategories ? [settings, registered, categories] : [settings, registered];
  const role =
    link &&
    describePrinterRole(
      link,
      // Receipts don't count here.
      { defaultKitchenPrinterId: defaultId },
      categories.data?.map(({ printStation }) => printStation),
      registered.data,
    );
  const defaultName = registered.data?.find(({ id }) => id === defaultId)?.name;

  /** Before people choose it. Cooks take a receipt for an order. */
  function mayTakeReceipts(one: ThermalPrinter): boolean {
    if (one.station || one.deviceId === paired.kitchenId || house.away.has(one.deviceId)) {
      return false;
    }
    const own = registered.data?.find(({ id }) => id === one.printerId);
    return !own || !receivesKitchenTickets(own, defaultId, categories.data);
  }

  const hasDishes = ({ deviceId }: ThermalPrinter) =>
    places.some(({ place }) => place?.at === 'here' && place.printer.deviceId === deviceId);

  /** The printer that gets the dishes of the station that people have typed for this one. */
  function whoHasStationOf({ deviceId, station }: ThermalPrinter): string | undefined {
    if (!station || house.away.has(deviceId)) return undefined;
    const place = placesOfDishes([{ printStation: station }], house)[0]?.place;
    // Of two with the same station, people read that.
    const isTypedThere =
      place?.at === 'here' && normalizeStation(place.printer.station) === normalizeStation(station);
    return isTypedThere ? undefined : place?.printer.name;
  }

  return {
    isLoading: sources.some(({ data, isFetching }) => !data && isFetching),
    isError: !branchId || sources.some((source) => source.isLoadingError),
    readAgain: () => {
      for (const { refetch } of sources) void refetch();
    },
    printer,
    /** The one that people would set up for it, where its tickets go to other devices. */
    named,
    hasDishes,
    mayTakeReceipts,
    whoHasStationOf,
    /** The printers of this device that stand in another branch, by their device ids. */
    away: house.away,
    hasLink: Boolean(link),
    routeMatches: role?.tone === 'active',
    /** What that one stands for, or where the branch sends its tickets instead. */
    destination:
      link && role
        ? `${link.name} · ${role.label}`
        : `Cocina: ${defaultName ?? 'sin destino configurado'}`,
  };
}
