import { type Infer, literal, nullable, optional, string, type } from 'superstruct';
import { withinLimit } from '@/core/api/timeLimit';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { isServiceDown, isTurnedAway, mayPassLater } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { onClearUser } from '@/core/session/clearUserHooks';
import { CUT_OFF, LOOK_FIRST } from '../transport/mayBeOnPaper';
import {
  markPrintJobFailed,
  markPrintJobPrinted,
  type Place,
  resolvePrintJob,
} from './printJobsApi';

/** The next ticket doesn't wait for a service that is silent. */
const ANSWERED_MS = 3000;
const AGAIN_MS = 15_000;

const outcome = type({
  branchId: nullable(string()),
  /** Null for what is on paper, and for what nobody needs there. */
  problem: nullable(string()),
  isUnneeded: optional(literal(true)),
});

type Outcome = Infer<typeof outcome>;

/** What became of the jobs that this device has claimed, until the service knows. */
const { useNotes, note, noteFirst, whenRead } = createDeviceNotes({
  name: 'kova-unreported-jobs',
  field: 'outcomeOf',
  value: outcome,
});

/** The outcome of jobs that a printer is at work on. It holds only once the app was closed over them. */
const CUT_OFF_THERE = `${CUT_OFF}. ${LOOK_FIRST}`;

/** Jobs over which the app was closed before this start. Another window of it may be at work on others. */
const cutOff = new Set<string>();
const whenKnown = whenRead().then(() => {
  for (const [jobId, { problem }] of Object.entries(useNotes.getState().outcomeOf)) {
    if (problem === CUT_OFF_THERE) cutOff.add(jobId);
  }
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
export function isUnreported(jobId: string): boolean {
  const known = useNotes.getState().outcomeOf[jobId];
  return known?.problem === null && !known.isUnneeded;
}

/** For a job that is about to be printed. If the app is closed meanwhile, people hear that they have to look. */
export function noteClaimed(jobId: string, branchId: string | null) {
  if (isUnreported(jobId)) return;
  cutOff.delete(jobId);
  note(jobId, { branchId, problem: CUT_OFF_THERE });
}

/**
 * Tells the service that a job came out, or why not, as often as it takes. Answers whether it knows by now.
 */
export const reportPaper = (
  jobId: string,
  branchId: string | null,
  problem: string | null = null,
): Promise<boolean> => reportOutcome(jobId, { branchId, problem });

/** Tells it in the same way that nobody needs a job on paper any more. */
export const reportUnneeded = (jobId: string, branchId: string | null): Promise<boolean> =>
  reportOutcome(jobId, { branchId, problem: null, isUnneeded: true });

async function reportOutcome(jobId: string, known: Outcome): Promise<boolean> {
  // The app may be closed before there is an answer, and the next start would print it again.
  await noteFirst(jobId, known);
  const reporting = withinLimit(report(jobId), { milliseconds: ANSWERED_MS });
  const isKnown = (await reporting.catch(() => 'unheard')) === 'known';
  if (isKnown) void reportLeftPapers();
  return isKnown;
}

/** Those that the service didn't hear of, as when it stumbled or the app was closed. */
export async function reportLeftPapers(): Promise<void> {
  await whenKnown;
  for (const [jobId, { problem }] of Object.entries(useNotes.getState().outcomeOf)) {
    const isOver = problem !== CUT_OFF_THERE || cutOff.has(jobId);
    if (isOver && !refused.has(jobId) && (await report(jobId)) === 'unheard') return;
  }
}

/** `unheard`: no other report would be heard either. */
async function report(jobId: string): Promise<'known' | 'unknown' | 'unheard'> {
  const known = useNotes.getState().outcomeOf[jobId];
  // It was reported meanwhile.
  if (!known) return 'known';
  const { problem, isUnneeded, ...place } = known;
  try {
    if (problem !== null) await markPrintJobFailed(jobId, problem, place);
    else if (isUnneeded) await resolvePrintJob(jobId, false, place);
    else await reportPrinted(jobId, place);
  } catch (error) {
    // After a 404 or a 409, somebody has seen to the job.
    if (![404, 409].includes(Number(httpStatusOf(error)))) {
      if (mayPassLater(error)) reportLater();
      else refused.add(jobId);
      return isServiceDown(error) || isTurnedAway(error) ? 'unheard' : 'unknown';
    }
  }
  note(jobId, null);
  return 'known';
}

/** What was printed without a word of its claim may still wait in the queue. */
const reportPrinted = (jobId: string, place: Place) =>
  markPrintJobPrinted(jobId, place).catch((error) => {
    if (httpStatusOf(error) !== 409) throw error;
    return resolvePrintJob(jobId, true, place);
  });

function reportLater() {
  timer ??= setTimeout(() => {
    timer = undefined;
    void reportLeftPapers();
  }, AGAIN_MS);
}
