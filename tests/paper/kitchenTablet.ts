/*
 * Plays a second device that shares the print queue of the demo. A timer looks through the jobs,
 * takes those pending for its printer, changes their status in place and notes the text of kitchen
 * tickets it prints. A job that also concerns other printers is left alone for a while first. The
 * caller reads the papers from the array it gets back, which goes on filling until the tablet is
 * switched off.
 */
import type { startDemo } from '#demo/startDemo';
import { isKitchenModel, isOfDevice } from '@/printing/print-jobs/jobTypes';
import type { PrintJobStatus } from '@/printing/print-jobs/PrintJob';

type Demo = Awaited<ReturnType<typeof startDemo>>;

const LOOK_MS = 50;
/** For whoever has sold what is for several printers, as every station does. */
const LEFT_MS = 600;

type Tablet = {
  /** What it reports. */
  end?: PrintJobStatus;
  /** Why nothing comes out. After the first one, it takes nothing more. */
  errorMessage?: string;
  /** How long its printer takes for each paper. */
  paperMs?: number;
};

/** Another device, which prints what is queued for a registered printer. */
export function kitchenTablet(
  demo: Demo,
  printerId: string,
  { end = 'PRINTED', errorMessage, paperMs = 0 }: Tablet = {},
) {
  const papers: string[] = [];
  const seenAt = new Map<string, number>();
  let freeAt = 0;
  function isLeft(job: Job) {
    // At first sight the age is 0, so a shared job is always passed over at least once; it is
    // taken at the first look 600 ms or more later.
    const isNew = Date.now() - (seenAt.get(job.id) ?? Date.now()) < LEFT_MS;
    if (!seenAt.has(job.id)) seenAt.set(job.id, Date.now());
    return isNew && isForOthersToo(demo, job);
  }
  const timer = setInterval(() => {
    for (const job of demo.state.printJobs.values()) {
      if (job.printerId !== printerId || job.status !== 'PENDING' || Date.now() < freeAt) continue;
      if (isLeft(job)) continue;
      // Set before the next job is looked at, so a slow printer takes one job at a time. With 0
      // ms, one look can take several.
      freeAt = Date.now() + paperMs;
      job.status = paperMs > 0 ? 'SENT' : end;
      job.errorMessage = errorMessage ?? null;
      if (errorMessage) clearInterval(timer);
      // Ends a job that was SENT meanwhile. It runs even after switchOff, which only stops the
      // looking.
      setTimeout(() => Object.assign(job, { status: end }), paperMs).unref();
      if (end === 'PRINTED' && isKitchenModel(job.payloadJson)) {
        const { isCopy, mayBeRepeated, lines } = job.payloadJson;
        // A ticket that is both a copy and perhaps repeated bears only the second mark.
        const mark = mayBeRepeated ? ['PUEDE ESTAR REPETIDA'] : isCopy ? ['COPIA'] : [];
        papers.push([...mark, ...lines.map(({ name }) => name)].join('\n'));
      }
    }
  }, LOOK_MS);
  timer.unref();
  return { papers, switchOff: () => clearInterval(timer) };
}

type Job = Parameters<Demo['state']['printJobs']['set']>[1];

function isForOthersToo({ state }: Demo, { orderId, printerId, payloadJson }: Job): boolean {
  if (!isKitchenModel(payloadJson) || isOfDevice({ payloadJson })) return false;
  const stations = [...state.printers.values()].flatMap(({ id, printStation, deletedAt }) =>
    id === printerId || deletedAt || !printStation ? [] : printStation,
  );
  const dishes = state.orders.get(orderId ?? '')?.items ?? [];
  const isForOthers = ({ name }: { name: string }) =>
    dishes.some(
      ({ productNameSnapshot, printStation }) =>
        productNameSnapshot.toUpperCase() === name.toUpperCase() &&
        stations.includes(printStation ?? ''),
    );
  const { lines } = payloadJson;
  // True only for a mixed ticket: one line for another station and one that is not. If every line
  // is for others, or the order is not found, the job is not held back.
  return lines.some(isForOthers) && !lines.every(isForOthers);
}
