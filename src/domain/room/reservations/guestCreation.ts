import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { readNow } from '@/core/cache/readNow';
import { extractErrorMessage } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { isUnanswered } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { holdsFields } from '@/core/writes/holdsFields';
import { lookLater } from '@/core/writes/lookLater';

/*
 * Reservations and people in the queue carry no id of their own while they are sent, so the server
 * can't tell a repeated one from other guests of that name.
 */

/** The network was gone before the guests could be sent: there is nothing to look for. */
class NotSent extends Error {
  /** Tells it from a request without an answer, after which everything is read again. */
  readonly status = 0;

  constructor(readonly reason: unknown) {
    super('The guests were not sent.');
  }
}

/**
 * What is listed just before guests are added, so that others of that name are not taken for them, who
 * may have come to a colleague a moment ago. Null for people who may not see the list: they can still
 * add to it.
 */
export const readBeforeCreation = <Row, Key extends QueryKey>(
  client: QueryClient,
  list: FetchQueryOptions<Row[], Error, Row[], Key>,
): Promise<Row[] | null> =>
  readNow(client, list).catch((error) => {
    if (isUnanswered(error)) throw new NotSent(error);
    return null;
  });

/** When somebody last heard nothing of guests that they had sent. */
let givenUpAt = 0;

/** Sent again with other values, guests who were added without an answer would be there twice. */
export function showCreationFailure(error: unknown, whereToLook: string) {
  if (error instanceof NotSent) return showErrorToast(error.reason);
  if (!isUnanswered(error)) return showErrorToast(error);
  givenUpAt = Date.now();
  addToast({
    title: extractErrorMessage(error).title,
    description: whereToLook,
    color: 'danger',
  });
}

type Creation<Row> = {
  made: Row;
  /** What was listed before; null where nobody knows. */
  known: readonly Row[] | null;
  /** What is listed now. */
  read: () => Promise<readonly Row[]>;
  input: object;
  warning: { title: string; description: string };
};

/** The service may get to a request long after people have given it up and sent another. */
const MAY_ARRIVE_MS = 5 * 60_000;
const LOOK_AGAIN_AFTER_MS = 30_000;

/** By what the second look at guests is known who were added. */
export const secondLook = ({ id }: { id: string }) => `guests ${id}`;

/**
 * A system that loses its line sends some requests again by itself, and the server keeps both guests.
 * People decide which of the two goes.
 */
export async function warnIfDoubled<Row extends { id: string }>({
  made,
  known,
  read,
  input,
  warning,
}: Creation<Row>) {
  if (!known) return;
  const ids = new Set([made, ...known].map(({ id }) => id));
  const look = async () => {
    const listed = await read();
    const isDoubled = listed.some((row) => !ids.has(row.id) && holdsFields(row, input));
    return isDoubled ? () => addToast({ ...warning, color: 'warning' }) : null;
  };
  const warn = await look().catch(() => null);
  if (warn) warn();
  else if (Date.now() - givenUpAt < MAY_ARRIVE_MS) {
    await lookLater(secondLook(made), look, LOOK_AGAIN_AFTER_MS);
  }
}
