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

/**
 * What a registered printer receives. Undefined settings are still loading; without `categoryStations`
 * every station counts as used.
 */
export function describePrinterRole(
  { id, printStation }: BackendPrinter,
  settings: DefaultPrinters | null | undefined,
  categoryStations?: readonly (string | null | undefined)[],
): PrinterRole {
  if (settings === undefined) return { label: 'Cargando…', tone: 'idle', hint: null };

  const station = normalizeStation(printStation);
  const isServed =
    station !== null &&
    (categoryStations?.some((name) => normalizeStation(name) === station) ?? true);
  const parts = [
    isServed && `comandas de ${station}`,
    settings?.defaultKitchenPrinterId === id && (isServed ? 'todo lo demás' : 'todas las comandas'),
    settings?.defaultReceiptPrinterId === id && 'comprobantes',
  ].filter((part) => part !== false);

  if (parts.length === 0) return { label: 'No recibe nada', tone: 'warn', hint: idleHint(station) };
  const unusedStation = station && !isServed;
  return {
    label: sentence(parts),
    tone: 'active',
    hint: unusedStation
      ? `Su estación ${station} no la usa ninguna categoría: por ahí no le va a llegar nada.`
      : null,
  };
}

const idleHint = (station: string | null) =>
  station
    ? `Ninguna categoría usa la estación ${station}. Asignásela a una categoría en el catálogo, o elegí esta impresora en Ajustes de sucursal.`
    : 'No tiene estación ni está elegida en Ajustes de sucursal, así que no le llega ninguna impresión.';

function sentence(parts: readonly string[]): string {
  const last = parts.at(-1) ?? '';
  const text = parts.length > 1 ? `${parts.slice(0, -1).join(', ')} y ${last}` : last;
  return text.charAt(0).toUpperCase() + text.slice(1);
}
