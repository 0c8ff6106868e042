import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { readNow } from '@/core/cache/readNow';
import { steadyNow } from '@/core/dates/deviceClock';
import { extractErrorMessage } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { isServiceDown, mayBeDone } from '@/core/errors/failedWrite';
import { NotSentError } from '@/core/errors/NotSentError';
import { addToast } from '@/core/notices/addToast';
import { holdsFields } from '@/core/writes/holdsFields';
import { lookLater } from '@/core/writes/lookLater';

/*
 * Reservations and people in the queue carry no id of their own while they are sent, so the server
 * can't tell a repeated one from other guests of that name.
 */

/** The network was gone before the guests could be sent: there is nothing to look for. */
class NotSent extends NotSentError {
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
    if (isServiceDown(error)) throw new NotSent(error);
    return null;
  });

/** When somebody last heard nothing of guests that they had sent. */
let givenUpAt = 0;

/** Sent again with other values, guests who were added without an answer would be there twice. */
export function showCreationFailure(error: unknown, whereToLook: string) {
  if (error instanceof NotSent) return showErrorToast(error.reason);
  if (!mayBeDone(error)) return showErrorToast(error);
  givenUpAt = steadyNow();
  addToast({
    title: extractErrorMessage(error).title,
    description: whereToLook,
    color: 'danger',
  });
}

/** Reads what a list has beyond what was known; nothing where nobody knew it. */
export const addedTo =
  <Row extends { id: string }>(known: readonly Row[] | null, read: () => Promise<readonly Row[]>) =>
  async () => {
    const ids = new Set(known?.map(({ id }) => id));
    return known ? (await read()).filter(({ id }) => !ids.has(id)) : [];
  };

type Creation<Row> = {
  made: Row;
  /** What is listed now and wasn't before. */
  added: () => Promise<readonly Row[]>;
  /** Of those, what the other one has in common with it; by itself, what was added is like it. */
  input?: object;
  tell: (other: Row) => unknown;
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
  added,
  input = {},
  tell,
}: Creation<Row>) {
  const look = async () => {
    const other = (await added()).find((row) => row.id !== made.id && holdsFields(row, input));
    return other ? () => tell(other) : null;
  };
  const warn = await look().catch(() => null);
  if (warn) warn();
  else if (steadyNow() - givenUpAt < MAY_ARRIVE_MS) {
    await lookLater(secondLook(made), look, { restMs: LOOK_AGAIN_AFTER_MS });
  }
}
