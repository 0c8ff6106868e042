import { httpStatusOf } from './httpStatus';

/*
 * What a failure says of the write that failed. These are three questions: a server that stumbles over one write
 * may have done it, and still answers the next; a gateway that turns people away has done nothing.
 */

/** From here on it is a failure of the server, and no judgement of what was sent. */
const FIRST_FAILURE = 500;
/** What a gateway answers for a server that doesn't. */
const SILENT_SERVER = [502, 503, 504];
const TURNED_AWAY = [401, 408, 429];

/** Whether it may have been done: no answer came, or the server stumbled, perhaps after its work. */
export function mayBeDone(error: unknown): boolean {
  const status = httpStatusOf(error);
  return status === undefined || status >= FIRST_FAILURE;
}

/** Whether it may still be under way. Over a 500, the server has come to its end. */
export const mayArriveLate = (error: unknown): boolean =>
  mayBeDone(error) && httpStatusOf(error) !== FIRST_FAILURE;

/** Whether nothing else would get through either. */
export function isServiceDown(error: unknown): boolean {
  const status = httpStatusOf(error);
  return status === undefined || SILENT_SERVER.includes(status);
}

/** Whether the session has ended, the request took too long to arrive, or the server wants to be left alone. */
export const isTurnedAway = (error: unknown): boolean =>
  TURNED_AWAY.includes(httpStatusOf(error) ?? 0);

/** Whether nobody has judged what was sent, so that the same may pass later. */
export const mayPassLater = (error: unknown): boolean => mayBeDone(error) || isTurnedAway(error);

const open = new WeakSet<object>();

/** Notes that a failed write may be done, that nobody could look, and that sending it again does no harm. */
export function leaveOpen<Failure>(error: Failure): Failure {
  if (error instanceof Error && mayBeDone(error)) open.add(error);
  return error;
}

export const isLeftOpen = (error: unknown): boolean => error instanceof Error && open.has(error);
