import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { isPrinterGone } from './isPrinterGone';
import { isKitchenJobType } from './jobTypes';
import type { PrintJob } from './PrintJob';

/**
 * Nobody prints any more what still waits for a printer that was taken off, though the service keeps it for that. Only
 * kitchen tickets have another place to go to.
 */
export const failWithoutPrinter = <Job extends PrintJob>(
  job: Job,
  registered: readonly BackendPrinter[] | undefined,
): Job =>
  job.status === 'PENDING' && isKitchenJobType(job.type) && isPrinterGone(job, registered)
    ? {
        ...job,
        status: 'FAILED',
        // It may have come out at an earlier try.
        errorMessage: job.attempts === 0 ? 'Su impresora ya no está en la sucursal.' : null,
      }
    : job;
