import type { PrintJobType } from '../print-jobs/PrintJob';
import type { BackendPrinter } from '../server-printers/BackendPrinter';

/** The document that a device without a printer sends to another one. */
export type RelayKind = 'receipt' | 'kitchen';

export const relayJobType = (kind: RelayKind): PrintJobType =>
  kind === 'kitchen' ? 'COMANDA_COCINA' : 'TICKET_CLIENTE';

/** Kitchen tickets go where a kitchen station prints, receipts rather where none does. */
export function pickRelayPrinter(
  printers: readonly BackendPrinter[],
  kind: RelayKind,
): BackendPrinter | null {
  const active = printers.filter(({ isActive }) => isActive);
  const preferences: ((printer: BackendPrinter) => boolean)[] =
    kind === 'kitchen'
      ? [hasStation]
      : [(printer) => printer.isDefault && !hasStation(printer), (printer) => !hasStation(printer)];
  for (const isPreferred of [...preferences, isDefault]) {
    const printer = active.find(isPreferred);
    if (printer) return printer;
  }
  return active[0] ?? null;
}

const hasStation = ({ printStation }: BackendPrinter) => Boolean(printStation);

const isDefault = (printer: BackendPrinter) => printer.isDefault;
