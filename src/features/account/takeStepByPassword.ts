import { mayBeDone } from '@/core/errors/failedWrite';
import { takeStep } from '@/core/writes/takeStep';

type Step<Answer, Found extends object> = {
  /** Known by it are the attempts of one person at one thing. */
  attempt: string;
  send: () => Promise<Answer>;
  /** How the service refuses it once it is taken, and in other cases. */
  isEcho: (refusal: unknown) => boolean;
  /** Tries a password. Answers nothing where that doesn't show the step. */
  read: () => Promise<Found | null>;
};

/** Attempts that may have reached the service, by their names. */
const unanswered = new Set<string>();

/**
 * Takes a step that only a password can show to be taken. A few wrong ones lock the account that they are tried at,
 * which may be somebody else's: so a refusal is looked into only after an answer was lost.
 */
export async function takeStepByPassword<Answer, Found extends object>({
  attempt,
  isEcho,
  ...step
}: Step<Answer, Found>): Promise<Answer | Found> {
  const isOwnEcho = (refusal: unknown) => unanswered.has(attempt) && isEcho(refusal);
  try {
    const answer = await takeStep({ ...step, isEcho: isOwnEcho });
    unanswered.delete(attempt);
    return answer;
  } catch (error) {
    if (mayBeDone(error)) unanswered.add(attempt);
    // Somebody has looked by now, and it was not this step.
    else if (isEcho(error)) unanswered.delete(attempt);
    throw error;
  }
}
