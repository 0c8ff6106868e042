import { withinLimit } from '@/core/api/timeLimit';
import { queryClient } from '@/core/cache/queryClient';
import { mayBeDone } from '@/core/errors/failedWrite';
import { printFailureText } from '../printFailureText';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { readPrintersAgain } from '../server-printers/printerQueries';
import { createPrintJob } from './createPrintJob';
import { jobTypeOf, type PaperKind } from './jobTypes';
import type { PrintJob } from './PrintJob';

/** Somebody waits for the paper, and may have a printer at hand. */
const ANSWERED_MS = 15_000;

type Paper = {
  kind: PaperKind;
  orderId: string | null;
  /** The branch that the printer belongs to. */
  branchId: string | null;
  document: object;
};

export type Queued = { ok: true; job: PrintJob } | { ok: false; error: string; cause: unknown };

/** Leaves a paper to the device that prints for a registered printer. */
export async function queuePaper(
  { id: printerId }: Pick<BackendPrinter, 'id'>,
  { kind, orderId, branchId, document }: Paper,
): Promise<Queued> {
  const job = { printerId, orderId, type: jobTypeOf(kind), payloadJson: document };
  try {
    const sending = createPrintJob(job, { branchId, isOwed: kind === 'kitchen' });
    return { ok: true, job: await withinLimit(sending, { milliseconds: ANSWERED_MS }) };
  } catch (cause) {
    // The printer may be gone, and the next attempt has to know.
    if (!mayBeDone(cause)) void readPrintersAgain(queryClient).catch(() => undefined);
    return { ok: false, error: printFailureText(cause), cause };
  }
}
