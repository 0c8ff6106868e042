import { isUnanswered } from '@/core/errors/httpStatus';
import type { PrintJob } from '../print-jobs/PrintJob';

/** Without an answer, this station is most likely the one that has it. */
const UNANSWERED_MS = 15_000;
/** After a refusal another one may be at work, on a printer that keeps it waiting. */
const REFUSED_MS = 60_000;

type Claim = { printerId: string; takenUpAt: number };

const claims = new Map<string, Claim>();

/**
 * Jobs that the server may hold for this station, which doesn't know: the answer to its claim was lost, or the
 * system sent the claim twice and the second one was refused. Nobody else would ever print them.
 */
export const unheardClaims = {
  note({ id, printerId }: PrintJob, refusal: unknown) {
    const patience = isUnanswered(refusal) ? UNANSWERED_MS : REFUSED_MS;
    claims.set(id, { printerId, takenUpAt: Date.now() + patience });
  },
  /** Those that are still claimed when another station would have printed them by now. */
  async takeUp(
    printerId: string,
    listClaimed: (printerId: string) => Promise<PrintJob[]>,
  ): Promise<PrintJob[]> {
    const isDue = (claim: Claim) => claim.printerId === printerId && claim.takenUpAt <= Date.now();
    const due = [...claims].flatMap(([id, claim]) => (isDue(claim) ? [id] : []));
    if (due.length === 0) return [];
    const claimed = await listClaimed(printerId);
    for (const id of due) claims.delete(id);
    return claimed.filter(({ id }) => due.includes(id));
  },
};
