import type { KitchenTicketModel } from '../documents/formatKitchenTicket';
import type { ReceiptModel } from '../documents/formatReceipt';
import type { Claim } from '../print-jobs/claimJob';
import type { PrintJob } from '../print-jobs/PrintJob';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import type { OrderNow } from './asOrderStands';
import type { DrainTarget } from './drainTargets';
import type { InTime } from './lookInTurn';

export type DrainEvent =
  | { type: 'claimed' | 'printed'; jobId: string; jobType: string }
  | { type: 'claim-failed' | 'failed'; jobId: string; jobType: string; error: string }
  | { type: 'list-failed'; printerId: string; error: string };

export type DrainServices = {
  listPending: (printerId: string, limit: number, page: number) => Promise<PrintJob[]>;
  /** Those of which nobody has told yet whether they came out. */
  listClaimed: (printerId: string) => Promise<PrintJob[]>;
  /** Whether this device has printed it already, or makes several papers of it. */
  isSeenTo?: (job: PrintJob, printer: ThermalPrinter) => Promise<boolean>;
  /** Whether some of it has come out here without the queue. `isOrderKnown`: its lines name what they stand for. */
  isOnPaperHere?: (job: PrintJob, isOrderKnown?: boolean) => Promise<boolean>;
  claim: (jobId: string) => Promise<Claim>;
  readOrder: (orderId: string) => Promise<OrderNow>;
  /** For looks that papers can do without. */
  inTime: InTime;
  /** None of these rejects: what the service doesn't hear of now it hears of later. `discard`: nobody needs it. */
  discard: (jobId: string) => Promise<unknown>;
  sealPrinted: (jobId: string) => Promise<unknown>;
  sealFailed: (jobId: string, message: string) => Promise<unknown>;
  /** A failed job goes back into the queue. Answers whether it did: people may have seen to it. */
  putBack: (job: PrintJob) => Promise<boolean>;
  /** Rejects where a printer isn't there. */
  reach: (printer: ThermalPrinter) => Promise<unknown>;
  printKitchen: (ticket: KitchenTicketModel, printer: ThermalPrinter) => Promise<void>;
  printReceipt: (receipt: ReceiptModel, printer: ThermalPrinter) => Promise<void>;
  printTest: (printer: ThermalPrinter) => Promise<void>;
  sleep: (milliseconds: number) => Promise<unknown>;
  onEvent?: (event: DrainEvent) => void;
  /** Numbers from 0 to 1. */
  rand?: () => number;
  /** Asked before each job. What may not begin stays in the queue. */
  mayPrintOn?: (target: DrainTarget) => boolean;
};
