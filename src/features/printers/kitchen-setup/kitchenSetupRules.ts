import type { Category } from '@/domain/catalog/categories/types';
import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { stationsElsewhere } from '@/printing/server-printers/describePrinterRole';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';

export type Cols = ThermalPrinter['cols'];

export const colsOfPaper = ({ paperWidth }: Pick<BackendPrinter, 'paperWidth'>): Cols =>
  paperWidth === 'MM_58' ? 32 : 48;

export const paperWidthOf = (cols: Cols): BackendPrinter['paperWidth'] =>
  cols === 32 ? 'MM_58' : 'MM_80';

/** The same text for the same stations, in whatever order the categories come. */
export const stationsKeyOf = (categories: readonly Pick<Category, 'printStation'>[]): string =>
  JSON.stringify(categories.map(({ printStation }) => printStation ?? null).sort());

/** What a test print proves: this device, for this configuration, on paper of this width. */
export const kitchenSetupSignature = (deviceId: string, configurationKey: string, cols: Cols) =>
  JSON.stringify([deviceId, configurationKey, cols]);

/** The other printers of this device that serve the same registered printer, or its station. */
export function kitchenDestinationConflict(
  printers: readonly ThermalPrinter[],
  deviceId: string,
  printerId: string,
  station?: string | null,
): ThermalPrinter[] {
  const wanted = normalizeStation(station);
  return printers.filter(
    (printer) =>
      printer.deviceId !== deviceId &&
      (printer.printerId === printerId ||
        (wanted !== null && normalizeStation(printer.station) === wanted)),
  );
}

/** Whether a test print for one of them also holds for the other. */
export const printsAlike = (one: BackendPrinter, other: BackendPrinter): boolean =>
  one.paperWidth === other.paperWidth &&
  one.hasAutoCutter === other.hasAutoCutter &&
  (one.printStation ?? null) === (other.printStation ?? null);

/**
 * The stations whose dishes go on to other printers when `device` is registered as a new one, and the names of these.
 * On this device, a station counts that somebody has typed for a paired printer, too.
 */
export function placesOfOthers(
  device: ThermalPrinter | null,
  paired: readonly ThermalPrinter[],
  registered: readonly BackendPrinter[],
  categories: readonly Pick<Category, 'printStation'>[] = [],
): Map<string, string> {
  const stations = categories.map(({ printStation }) => normalizeStation(printStation));
  const places = new Map(
    // The branch chooses the new one as it is saved, and none of these.
    stationsElsewhere('', registered, null, stations).map(([station, { name }]) => [station, name]),
  );
  for (const { deviceId, station, name } of paired) {
    const own = normalizeStation(station);
    const isElsewhere = own && deviceId !== device?.deviceId && stations.includes(own);
    if (isElsewhere && !places.has(own)) places.set(own, name);
  }
  return places;
}
