import type { startDemo } from '#demo/startDemo';
import { isKitchenModel } from '@/printing/print-jobs/jobTypes';
import type { PrintJobStatus } from '@/printing/print-jobs/PrintJob';

type Demo = Awaited<ReturnType<typeof startDemo>>;

const LOOK_MS = 50;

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
  let freeAt = 0;
  const timer = setInterval(() => {
    for (const job of demo.state.printJobs.values()) {
      if (job.printerId !== printerId || job.status !== 'PENDING' || Date.now() < freeAt) continue;
      freeAt = Date.now() + paperMs;
      job.status = paperMs > 0 ? 'SENT' : end;
      job.errorMessage = errorMessage ?? null;
      if (errorMessage) clearInterval(timer);
      setTimeout(() => Object.assign(job, { status: end }), paperMs).unref();
      if (end === 'PRINTED' && isKitchenModel(job.payloadJson)) {
        const { isCopy, mayBeRepeated, lines } = job.payloadJson;
        const mark = mayBeRepeated ? ['PUEDE ESTAR REPETIDA'] : isCopy ? ['COPIA'] : [];
        papers.push([...mark, ...lines.map(({ name }) => name)].join('\n'));
      }
    }
  }, LOOK_MS);
  timer.unref();
  return { papers, switchOff: () => clearInterval(timer) };
}
