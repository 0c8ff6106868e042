import { httpStatusOf, isUnanswered } from '@/core/errors/httpStatus';
import type { AddToastOptions } from '@/core/notices/addToast';

type MoneyWrite<Figures> = {
  /** What it changes. While nobody knows what became of one write to it, no other is sent. */
  target: string;
  /** The same for every attempt at one write. */
  attempt: string;
  /** What people hear when it turns out to be done after they have gone on to another. */
  doneText: string;
  /** The server's figures by which it can be told whether the write was done. */
  read: () => Promise<Figures>;
  isDone: (now: Figures, before: Figures) => boolean;
  /** What others have done since people read the figures, in words: they decide again. */
  doneByOthers?: (now: Figures) => string | null;
  send: () => Promise<unknown>;
  /** It carries an approval, which is good for one request. */
  isApproved: boolean;
};

type Unanswered = Pick<MoneyWrite<unknown>, 'attempt' | 'doneText'> & {
  isDone: (now: unknown) => boolean;
};

/** Something turns out to be done that people did not know of. Their own write was not sent. */
export class EarlierWriteError extends Error {}

export const earlierWriteToast = ({ message }: EarlierWriteError): AddToastOptions => ({
  title: 'Ya estaba hecho',
  description: message,
  color: 'warning',
});

/** People close a sheet that failed and open it again, so this outlives it. */
const unanswered = new Map<string, Unanswered>();

/** A server that stumbled may have done its work before. */
const mayBeDone = (error: unknown) => isUnanswered(error) || Number(httpStatusOf(error)) >= 500;

/** Sends a write that gives money away, and never again because its answer was lost. */
export async function sendOnce<Figures>(write: MoneyWrite<Figures>) {
  const { target, attempt, doneText, read, send, isApproved } = write;
  const before = await read();
  const earlier = unanswered.get(target);
  unanswered.delete(target);
  if (earlier?.isDone(before)) {
    if (earlier.attempt === attempt) return;
    throw new EarlierWriteError(earlier.doneText);
  }
  // Whoever approved it has not seen the figures, and could only approve it again.
  const news = isApproved ? null : write.doneByOthers?.(before);
  if (news) throw new EarlierWriteError(news);

  const isDone = (now: unknown) => write.isDone(now as Figures, before);
  try {
    await send();
  } catch (error) {
    // Browsers repeat a request whose line broke, and the second one finds its approval used up.
    if (!mayBeDone(error) && !isApproved) throw error;
    const now = await read().catch(() => null);
    if (now !== null && isDone(now)) return;
    if (mayBeDone(error)) unanswered.set(target, { attempt, doneText, isDone });
    throw error;
  }
}
