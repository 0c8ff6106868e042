/*
 * Compares the printers that a branch sends its prints to with those linked to this device, and
 * words a warning if none of them match. A single match is enough for silence, and so is an empty
 * list on either side.
 */
import type { BackendPrinter } from '../server-printers/BackendPrinter';

type RouteWarning = { missing: Pick<BackendPrinter, 'id' | 'name'>[]; message: string };

/** Warns when the branch sends its prints only to printers that this device doesn't serve. */
export function checkStationRoutes(
  routeIds: readonly (string | null | undefined)[],
  linkedIds: readonly string[],
  printers: readonly BackendPrinter[],
): RouteWarning | null {
  // Unset routes and repeated ones drop out: ['a', '', null, 'a'] leaves ['a'].
  const wantedIds = [...new Set(routeIds.filter((id) => id != null && id !== ''))] as string[];
  const isServed = wantedIds.some((id) => linkedIds.includes(id));
  if (wantedIds.length === 0 || linkedIds.length === 0 || isServed) return null;

  const find = (id: string) => printers.find((printer) => printer.id === id);
  // An id without a registered printer stays in the list under a general name.
  const missing = wantedIds.map((id) => find(id) ?? { id, name: 'otra impresora' });
  const wanted = quoted(missing.map(({ name }) => name));
  // Linked ids without a registered printer are left out here. If none remains, the text is empty
  // and the second message is used.
  const linked = quoted(linkedIds.flatMap((id) => find(id)?.name ?? []));
  const message = linked
    ? `Esta sucursal manda las impresiones a ${wanted}, y este equipo está vinculado a ${linked}: no las va a tomar. Cambiá el ruteo en Ajustes de sucursal, o vinculá la térmica a ${wanted}.`
    : `Esta sucursal manda las impresiones a ${wanted} y este equipo no tiene esa ficha vinculada: no las va a tomar.`;
  return { missing, message };
}

const quoted = (names: readonly string[]) => names.map((name) => `"${name}"`).join(' y ');
