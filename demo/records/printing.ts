import type { PrintJob } from '@/printing/print-jobs/PrintJob';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';

export type PrinterRow = BackendPrinter & {
  tenantId: string;
  branchId: string;
  deletedAt: string | null;
};

export type PrintJobRow = PrintJob & { tenantId: string; branchId: string };

/** A device that is told of new orders. Its id is its token. */
export type PushDevice = {
  id: string;
  memberId: string;
  platform: string;
  deviceInfo: { os: string; osVersion: string; model: string | null; branchId: string };
};
