import type { startDemo } from '#demo/startDemo';
import { isKitchenModel } from '@/printing/print-jobs/jobTypes';
import type { PrintJobStatus } from '@/printing/print-jobs/PrintJob';

type Demo = Awaited<ReturnType<typeof startDemo>>;

const LOOK_MS = 50;

/** Another device, which prints what is queued for a registered printer. `end`: what it reports. */
export function kitchenTablet(
  demo: Demo,
  printerId: string,
  { end = 'PRINTED' }: { end?: PrintJobStatus } = {},
) {
  const papers: string[] = [];
  const timer = setInterval(() => {
    for (const job of demo.state.printJobs.values()) {
      if (job.printerId !== printerId || job.status !== 'PENDING') continue;
      job.status = end;
      if (end === 'PRINTED' && isKitchenModel(job.payloadJson)) {
        papers.push(job.payloadJson.lines.map(({ name }) => name).join('\n'));
      }
    }
  }, LOOK_MS);
  timer.unref();
  return { papers, switchOff: () => clearInterval(timer) };
}
