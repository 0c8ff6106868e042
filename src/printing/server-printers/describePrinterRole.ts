import { inOneBreath } from '@/core/text/inOneBreath';
import type { BranchSettings } from '@/domain/branches/types';
import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import type { BackendPrinter } from './BackendPrinter';

export type PrinterRole = {
  label: string;
  tone: 'idle' | 'active' | 'warn';
  /** What keeps tickets from reaching the printer. */
  hint: string | null;
};

type DefaultPrinters = Pick<BranchSettings, 'defaultKitchenPrinterId' | 'defaultReceiptPrinterId'>;

type CategoryStations = readonly (string | null | undefined)[];

/**
 * What a registered printer receives. Undefined settings are still loading; without `categoryStations`
 * every station counts as used.
 */
export function describePrinterRole(
  printer: BackendPrinter,
  settings: DefaultPrinters | null | undefined,
  categoryStations?: CategoryStations,
  /** All of the branch: dishes with a station go to the printer that has the same. */
  registered: readonly BackendPrinter[] = [],
): PrinterRole {
  if (settings === undefined) return { label: 'Cargando…', tone: 'idle', hint: null };

  const { id } = printer;
  const station = normalizeStation(printer.printStation);
  const isServed = servedStation(printer, categoryStations) !== null;
  const kitchenId = settings?.defaultKitchenPrinterId;
  const elsewhere = stationsElsewhere(id, registered, kitchenId, categoryStations);
  const rest = elsewhere.length === 0 ? 'todas las comandas' : 'comandas sin estación propia';
  const parts = [
    isServed && `comandas de ${station}`,
    kitchenId === id && (isServed ? 'todo lo demás' : rest),
    settings?.defaultReceiptPrinterId === id && 'comprobantes',
  ].filter((part) => part !== false);

  if (parts.length === 0) return { label: 'No recibe nada', tone: 'warn', hint: idleHint(station) };
  const rival = printer.isActive && elsewhere.find(([name]) => name === station)?.[1];
  return {
    label: sentence(parts),
    tone: 'active',
    hint: (station && !isServed && unusedHint(station)) || (rival && rivalHint(rival)) || null,
  };
}

/**
 * The stations whose dishes go to other printers than this one, and these printers. Of several with the same station,
 * it is the one that the branch has chosen for its kitchen.
 */
export function stationsElsewhere(
  printerId: string,
  registered: readonly BackendPrinter[],
  kitchenId: string | null | undefined,
  categoryStations?: CategoryStations,
): [station: string, printer: BackendPrinter][] {
  const owners = new Map<string, BackendPrinter>();
  for (const printer of registered) {
    const station = printer.isActive && servedStation(printer, categoryStations);
    if (!station) continue;
    if (printer.id === kitchenId || !owners.has(station)) owners.set(station, printer);
  }
  return [...owners].filter(([, { id }]) => id !== printerId);
}

/** The station of a printer, if some category has it as well. */
function servedStation({ printStation }: BackendPrinter, categoryStations?: CategoryStations) {
  const station = normalizeStation(printStation);
  const isUsed = categoryStations?.some((name) => normalizeStation(name) === station) ?? true;
  return isUsed ? station : null;
}

const unusedHint = (station: string) =>
  `Su estación ${station} no la usa ninguna categoría: por ahí no le va a llegar nada.`;

const rivalHint = ({ name }: BackendPrinter) =>
  `«${name}» tiene la misma estación y recibe sus comandas. Por esta salen las de los equipos vinculados a ella.`;

const idleHint = (station: string | null) =>
  station
    ? `Ninguna categoría usa la estación ${station}. Asignásela a una categoría en el catálogo, o elegí esta impresora en Ajustes de sucursal.`
    : 'No tiene estación ni está elegida en Ajustes de sucursal, así que no le llega ninguna impresión.';

function sentence(parts: readonly string[]): string {
  const text = inOneBreath(parts);
  return text.charAt(0).toUpperCase() + text.slice(1);
}
