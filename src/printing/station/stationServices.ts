import { jobTypeLabel } from '../print-jobs/jobTypes';
import {
  listPrintJobs,
  markPrintJobFailed,
  markPrintJobPrinted,
  markPrintJobSent,
} from '../print-jobs/printJobsApi';
import { encodeKitchen } from '../tickets/encodeKitchen';
import { encodeReceipt } from '../tickets/encodeReceipt';
import { pause } from '../transport/pause';
import { sendToPrinter } from '../transport/sendToPrinter';
import type { DrainEvent, DrainServices } from './drainPrintQueue';
import { recordListenerError, recordListenerPrinted } from './listenerStatus';

/** A drain belongs to the branch in which it began, also when somebody changes to another one. */
export const stationServices = (branchId: string | null): DrainServices => ({
  async listPending(printerId, limit, page) {
    const filters = { status: 'PENDING', printerId, limit, page } as const;
    return (await listPrintJobs(filters, { branchId })).items;
  },
  async listClaimed(printerId) {
    return (await listPrintJobs({ status: 'SENT', printerId, limit: 100 }, { branchId })).items;
  },
  claim: (jobId) => markPrintJobSent(jobId, { branchId }),
  sealPrinted: (jobId) => markPrintJobPrinted(jobId, { branchId }),
  sealFailed: (jobId, message) => markPrintJobFailed(jobId, message, { branchId }),
  printKitchen: (ticket, printer) => sendToPrinter(printer, encodeKitchen(ticket, printer.cols)),
  printReceipt: (receipt, printer) => sendToPrinter(printer, encodeReceipt(receipt, printer.cols)),
  sleep: pause,
  onEvent: showEvent,
});

function showEvent(event: DrainEvent) {
  if (event.type === 'printed') recordListenerPrinted(jobTypeLabel(event.jobType));
  if (event.type === 'failed' || event.type === 'claim-failed') {
    recordListenerError(`${jobTypeLabel(event.jobType)}: ${event.error}`);
  }
  if (event.type === 'list-failed') recordListenerError(`No se pudo leer la cola: ${event.error}`);
}
