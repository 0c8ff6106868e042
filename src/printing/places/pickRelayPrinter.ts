/*
 * Chooses one active printer for a kind of paper by trying ever weaker preferences on the same
 * list.
 */
import type { PaperKind } from '../print-jobs/jobTypes';
import type { BackendPrinter } from '../server-printers/BackendPrinter';

/** Kitchen tickets go where a kitchen station prints, receipts rather where none does. */
export function pickRelayPrinter(
  printers: readonly BackendPrinter[],
  kind: PaperKind,
): BackendPrinter | null {
  const active = printers.filter(({ isActive }) => isActive);
  const preferences: ((printer: BackendPrinter) => boolean)[] =
    kind === 'kitchen'
      ? [hasStation]
      : [(printer) => printer.isDefault && !hasStation(printer), (printer) => !hasStation(printer)];
  // A rule is tried on the whole list before the next one, so order in the list only settles ties:
  // for receipts, [spare, till] with till as default gives till.
  for (const isPreferred of [...preferences, isDefault]) {
    const printer = active.find(isPreferred);
    if (printer) return printer;
  }
  return active[0] ?? null;
}

const hasStation = ({ printStation }: BackendPrinter) => Boolean(printStation);

const isDefault = (printer: BackendPrinter) => printer.isDefault;
