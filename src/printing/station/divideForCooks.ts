import { steadyNow } from '@/core/dates/deviceClock';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';
import { entersUnseen } from '@/domain/orders/online/channelRules';
import { settingsAt } from '../places/settingsAt';
import type { PrintJob } from '../print-jobs/PrintJob';
import { newestPrintJobs } from '../print-jobs/printJobsApi';
import { maySeePrinters } from '../server-printers/seePrinters';
import { pause } from '../transport/pause';
import { divideWebOrder } from './divideWebOrder';
import type { DrainTarget } from './drainTargets';
import { isForOthers } from './isForOthers';

/** Codes enter unseen where nobody has decided otherwise, also in branches that have none. */
const channelsOf = (settings: BranchSettings) =>
  isSwitchedOn(settings, 'qrOrderingEnabled')
    ? (['ONLINE', 'QR', 'KIOSK'] as const)
    : (['ONLINE'] as const);

/** Whoever has accepted one by hand after all divides it at once. */
const SELLER_MS = 1000;
/** Tills often accept what is paid first, some of them on a slow line. A cook's station waits twice as long. */
const TILL_MS = 1500;

/** What waited in the queue at the last look, and needs no second one. */
let seen: ReadonlySet<string> = new Set();
/** What needs one, as the service has stumbled. */
const unclear = new Set<string>();

/**
 * The service may put all of a web order on the paper of one kitchen, where a cook may send nothing to the bar. What
 * the branch accepts by itself has no seller either, so a station where somebody may do so sends each printer its part.
 */
export async function divideForCooks(targets: readonly DrainTarget[], branchId: string | null) {
  const [own] = targets;
  if (!own || !maySeePrinters(branchId)) return;
  const settings = await settingsAt(branchId);
  if (!settings || !channelsOf(settings).some((channel) => entersUnseen(channel, settings))) return;
  const waiting = await newestPrintJobs({ status: 'PENDING' }, { branchId });
  const news = waiting.filter(
    (job) =>
      (!seen.has(job.id) || unclear.has(job.id)) &&
      targets.every(({ printerId }) => printerId !== job.printerId),
  );
  seen = new Set(waiting.map(({ id }) => id));
  unclear.clear();
  const seenAt = steadyNow();
  if (news.length > 0) await pause(SELLER_MS);
  const { printer } = own;
  async function isJudged(job: PrintJob): Promise<boolean> {
    const { is, isPaidFirst } = await isForOthers(job, branchId);
    const isMixed = is === 'certainly';
    if (isMixed && isPaidFirst) await pause(seenAt + TILL_MS - steadyNow());
    if (isMixed) await divideWebOrder(job, printer, { branchId, isMixed });
    return is !== 'unknown';
  }
  for (const job of news) {
    if (!(await isJudged(job).catch(() => false))) unclear.add(job.id);
  }
}
