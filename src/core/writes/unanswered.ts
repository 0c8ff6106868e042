import { mayBeDone } from '@/core/errors/failedWrite';
import type { Sending } from './sending';

/** What an attempt is known by, and what people hear of it. */
export type Attempt = {
  /** The same for every attempt at one write. Left out, each one is another. */
  attempt?: string;
  /** What people hear when it turns out to be done after they have gone on to another. */
  doneText?: string;
  /** Nobody wants the same once more. */
  isUnique?: boolean;
  /** Once they have heard what became of it, without a press. */
  onTold?: () => void;
  /**
   * Whether a refusal may answer the second sending of something done: systems repeat a request by
   * themselves when its line broke.
   */
  isEcho?: (error: unknown) => boolean;
  /** The branch that its requests name. Missing where they go to the one in which people work. */
  branchId?: string | null;
};

export type Unanswered<Answer = unknown> = Attempt & {
  sending: Sending<Answer>;
  find: (isSame: boolean) => Promise<Answer | null>;
  /** Missing for one from before a restart: by now people may want the same once more. */
  sentAt?: number;
  /** When people were told that it is done, and how to do another one. */
  toldAt?: number;
  /** They were told that it was not done. */
  isUndone?: boolean;
};

/** By what they add to. People close a sheet that failed and open it again, so this outlives it. */
export const unanswered = new Map<string, Unanswered>();

export const hasUnheard = (target: string) => unanswered.has(target);

/** Whether nobody knows yet what became of an attempt that was sent. */
export const isUnheard = (target: string, attempt: string | undefined) =>
  attempt !== undefined && unanswered.get(target)?.attempt === attempt;

const failures = new WeakMap<object, { write: Unanswered; isOwn: boolean }>();

/** `isOwn` is false where the failure is that of another write, which was not sent because this one is open. */
export function noteFailure(error: unknown, write: Unanswered, isOwn: boolean) {
  if (error instanceof Error) failures.set(error, { write, isOwn });
}

/**
 * What people have read since of a write that had failed without an answer. Undefined while nobody knows: the
 * form that it came from may still be on the screen.
 */
export function learnedOf(error: unknown): 'done' | 'not done' | undefined {
  const failure = error instanceof Error ? failures.get(error) : undefined;
  if (!failure) return undefined;
  const { write, isOwn } = failure;
  if (write.toldAt !== undefined) return isOwn ? 'done' : 'not done';
  return write.isUndone ? 'not done' : undefined;
}

export function forget(target: string, write: Unanswered) {
  if (unanswered.get(target) === write) unanswered.delete(target);
}

/** Whether the service has judged it. What may answer a second sending tells nothing of the first. */
export const isRefused = ({ isEcho }: Attempt, error: unknown) =>
  !mayBeDone(error) && !isEcho?.(error);

/** Whether people may want the same a second time, and read how when the first turns out to be done. */
export const isRepeatable = ({ doneText, isUnique }: Attempt) =>
  doneText !== undefined && !isUnique;

/** People may have pressed just before a notice came. */
export const READ_WITHIN_MS = 4000;
