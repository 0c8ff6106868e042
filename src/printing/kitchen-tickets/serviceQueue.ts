import { withinLimit } from '@/core/api/timeLimit';
import type { RoutedOrder } from '../paired-printers/printKitchen';
import { activePrinter, type House } from '../places/whereItPrints';
import { claimJob } from '../print-jobs/claimJob';
import { reportPaper } from '../print-jobs/reportPaper';
import { findServersTicket, jobsAt } from '../print-jobs/serversTicket';
import { pause } from '../transport/pause';
import { queuedJob } from './deliverTicket';
import type { QueuedJob, TicketRecord } from './ticketRecords';

/** The kitchen waits for its ticket, which the service queues right after it has answered. */
const LOOK_MS = 2500;
const LOOK_AGAIN_MS = 400;

/**
 * What the service sends by itself to the printer that the branch has chosen: later rounds, and what guests have
 * ordered.
 */
export function serviceQueue(
  { orderId, roundLabel, rest, branchId }: TicketRecord,
  { channel, items, id }: RoutedOrder,
  house: House,
) {
  const isInUse = orderId !== null && !rest && (roundLabel || (channel ?? 'POS') !== 'POS');
  const printer = isInUse ? activePrinter(house, house.assigned.kitchen) : null;

  async function look(printerId: string, isAwaited: boolean) {
    const giveUpAt = Date.now() + LOOK_MS;
    for (;;) {
      // What is found is known from then on, so only the reading may be given up.
      const milliseconds = giveUpAt - Date.now();
      const jobs = await withinLimit(jobsAt(printerId, branchId), { milliseconds });
      const found = findServersTicket(jobs, { orderId: id, round: roundLabel ? items : undefined });
      if (found || !isAwaited || Date.now() > giveUpAt) return found?.id ?? null;
      await pause(LOOK_AGAIN_MS);
    }
  }

  /** One without an id may be there, or come yet. */
  async function find({ isAwaited }: { isAwaited: boolean }): Promise<QueuedJob | undefined> {
    if (!printer) return undefined;
    return queuedJob(printer, await look(printer.id, isAwaited).catch(() => null));
  }

  /** All its dishes come out elsewhere. */
  async function retire(job?: QueuedJob) {
    const { id: jobId } = job ?? (await find({ isAwaited: true })) ?? {};
    if (!jobId || (await claimJob(jobId, branchId)) !== 'ours') return;
    await reportPaper(jobId, branchId);
  }

  return { isInUse: Boolean(isInUse), printer, find, retire };
}
