import type { BackendPrinter } from '../server-printers/BackendPrinter';
import type { PrintJob } from './PrintJob';

/** Whether a branch has taken off the printer that a job waits for. Without any known printer nobody can tell. */
export const isPrinterGone = (
  { printerId }: Pick<PrintJob, 'printerId'>,
  registered: readonly BackendPrinter[] = [],
): boolean => registered.length > 0 && registered.every(({ id }) => id !== printerId);
