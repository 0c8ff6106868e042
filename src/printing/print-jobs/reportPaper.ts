import { string } from 'superstruct';
import { withinLimit } from '@/core/api/timeLimit';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { mayPassLater } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { onClearUser } from '@/core/session/clearUserHooks';
import { markPrintJobPrinted, resolvePrintJob } from './printJobsApi';

/** The next ticket doesn't wait for a service that is silent. */
const ANSWERED_MS = 3000;
const AGAIN_MS = 15_000;

/** The branch of each job that this device has put on paper, until the service knows. */
const { useNotes, note, whenRead } = createDeviceNotes({
  name: 'kova-unreported-jobs',
  field: 'branchOf',
  value: string(),
});

/** Whoever is signed in may not report them. */
const refused = new Set<string>();

let timer: ReturnType<typeof setTimeout> | undefined;
onClearUser(() => {
  clearTimeout(timer);
  timer = undefined;
  refused.clear();
});

/** Whether this device has printed a job of which the service may not know that. */
export const isUnreported = (jobId: string) => jobId in useNotes.getState().branchOf;

/** Tells the service that a job came out, as often as it takes. Answers whether it knows by now. */
export async function reportPaper(jobId: string, branchId: string | null): Promise<boolean> {
  // The app may be closed before there is an answer.
  note(jobId, branchId ?? '');
  const reporting = withinLimit(report(jobId), { milliseconds: ANSWERED_MS });
  const isKnown = await reporting.catch(() => false);
  if (isKnown) void reportLeftPapers();
  return isKnown;
}

/** Those that the service didn't hear of, as when it stumbled or the app was closed. */
export async function reportLeftPapers(): Promise<void> {
  await whenRead();
  const left = Object.keys(useNotes.getState().branchOf).filter((jobId) => !refused.has(jobId));
  for (const jobId of left) if (!(await report(jobId))) return;
}

async function report(jobId: string): Promise<boolean> {
  const place = { branchId: useNotes.getState().branchOf[jobId] || null };
  try {
    // What was printed without a word of its claim may still wait in the queue.
    await markPrintJobPrinted(jobId, place).catch((error) => {
      if (httpStatusOf(error) !== 409) throw error;
      return resolvePrintJob(jobId, true, place);
    });
  } catch (error) {
    // With the others, somebody has seen to it.
    if (![404, 409].includes(Number(httpStatusOf(error)))) {
      if (mayPassLater(error)) reportLater();
      else refused.add(jobId);
      return false;
    }
  }
  note(jobId, null);
  return true;
}

function reportLater() {
  timer ??= setTimeout(() => {
    timer = undefined;
    void reportLeftPapers();
  }, AGAIN_MS);
}
