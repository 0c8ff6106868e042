import { string } from 'superstruct';
import { withinLimit } from '@/core/api/timeLimit';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { isUnanswered } from '@/core/errors/httpStatus';
import type { PrintJob } from '../print-jobs/PrintJob';

const REPORT_MS = 3000;

/** The printer of each. */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-unreported-papers',
  field: 'byJob',
  value: string(),
});

/** The service has nothing to add to them, but may still list them. */
const refused = new Set<string>();

/** Jobs that this device has put on paper, of which the service doesn't know. They are not printed again. */
export const unreportedPapers = {
  has: (jobId: string) => jobId in useNotes.getState().byJob,
  note: ({ id, printerId }: PrintJob) => note(id, printerId),
  forget: (jobId: string) => note(jobId, null),

  /** Reports them once the service answers again. */
  async report(printerId: string, sealPrinted: (jobId: string) => Promise<unknown>) {
    const papers = Object.entries(useNotes.getState().byJob);
    for (const [jobId, printer] of papers) {
      if (printer !== printerId || refused.has(jobId)) continue;
      try {
        await withinLimit(sealPrinted(jobId), { milliseconds: REPORT_MS });
        note(jobId, null);
      } catch (error) {
        if (isUnanswered(error)) return;
        refused.add(jobId);
      }
    }
  },
};
