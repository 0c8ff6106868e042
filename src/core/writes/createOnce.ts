import { hashKey, type QueryClient } from '@tanstack/react-query';
import { retryUnlessSilent } from '@/core/cache/queryClient';
import { readNow } from '@/core/cache/readNow';
import { isServiceDown } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { unseenFailure } from '@/core/errors/unseenFailure';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { holdsFields } from './holdsFields';
import { fetchable, type RowsQuery, readRows, rowsOf } from './readRows';
import type { Patience } from './sending';
import { sendOnce } from './sendOnce';
import { hasUnheard } from './unanswered';

/** Two records where one was to be created. */
export type DoubledRecord<Row> = {
  own: Row;
  other: Row;
  /** Whether both are still there. */
  isThere: () => Promise<boolean>;
};

/** The form that makes one record, and what it has sent last. */
export type OpenForm = { target?: string };

/** As `useCreation` hands it on. */
export const formOf = (meta: Record<string, unknown> | undefined) =>
  meta?.form as OpenForm | undefined;

type Creation<Row, Input> = {
  client: QueryClient;
  /** The list that the record joins. */
  list: RowsQuery<Row>;
  input: Input;
  /** The fields by which the record is known again there. */
  knownBy: readonly (keyof Input)[];
  create: (patience: Patience) => Promise<Row>;
  /**
   * Brings one up to date that an earlier attempt left behind, which may have had other values. Null where it can't be
   * changed, and another one has to be created.
   */
  change: (left: Row) => Promise<Row | null>;
  form?: OpenForm;
  /** Nobody wants two that are the same, so that people hear of one that a colleague has just created, too. */
  isUnique?: boolean;
  /** Systems repeat a request by themselves when its line breaks, and the server may keep both records. */
  tellOfDoubled?: (double: DoubledRecord<Row>) => void;
};

/** Records that were created here, which the cached lists may not show yet. */
const answered = new Set<string>();

/** What was there when a record was sent: an outage may lie between that and the news that it was created. */
const listedBefore = new Map<string, ReadonlySet<string> | null>();

/** Creates a record that the server would create twice. */
export async function createOnce<Row extends { id: string }, Input extends object>({
  client,
  list,
  input,
  knownBy,
  create,
  change,
  form = {},
  isUnique = false,
  tellOfDoubled,
}: Creation<Row, Input>): Promise<Row> {
  const query = fetchable(list);
  const identity = Object.fromEntries(knownBy.map((name) => [name, input[name] ?? null]));
  // Branches may each have a record of the same name.
  const { activeBranchId } = useCurrentUserStore.getState();
  const byIdentity = hashKey(['create', activeBranchId, list.queryKey, identity]);
  // Whoever closes a form and comes back types the same name; in one form, another name is a correction.
  const target = form.target && hasUnheard(form.target) ? form.target : byIdentity;
  form.target = target;

  async function listedIds() {
    try {
      const rows = rowsOf(await client.ensureQueryData({ ...query, retry: retryUnlessSilent }));
      return new Set([...answered, ...rows.map(({ id }) => id)]);
    } catch (error) {
      if (isServiceDown(error)) throw error;
      // Whoever may not see the list can still add to it.
      return null;
    }
  }

  async function lookForDouble(own: Row) {
    const listed = listedBefore.get(target);
    listedBefore.delete(target);
    if (!listed || !tellOfDoubled) return;
    // The server may have filled in what was left out.
    const fields = Object.fromEntries(
      Object.keys(input).map((name) => [name, own[name as keyof Row]]),
    );
    const rows = await readRows(list);
    const other = rows.find(
      (row) => row.id !== own.id && (isUnique || !listed.has(row.id)) && isAlike(row, fields),
    );
    // Where people have gone on to another branch, that one's list may have a namesake.
    if (!other || !rows.some(({ id }) => id === own.id)) return;
    async function isThere() {
      const ids = (await readRows(list)).map(({ id }) => id);
      return [own, other].every((one) => one && ids.includes(one.id));
    }
    tellOfDoubled({ own, other, isThere });
  }

  let isUnseen = false;
  const row = await sendOnce({
    target,
    attempt: target,
    async look() {
      const listed = await listedIds();
      listedBefore.set(target, listed);
      isUnseen = listed === null;
      return listed;
    },
    async find(known, failure) {
      if (!known) return null;
      // Refused because the name is taken, it may be taken by a colleague's record: all fields
      // have to agree.
      const fields = isTaken(failure) ? input : identity;
      const rows = rowsOf(await readNow(client, query));
      return rows.find((row) => !known.has(row.id) && isAlike(row, fields)) ?? null;
    },
    send: create,
    isEcho: isTaken,
    goOn: change,
  }).catch((error) => {
    throw isUnseen ? unseenFailure(error) : error;
  });
  answered.add(row.id);
  void lookForDouble(row).catch(() => undefined);
  return row;
}

/** Services tidy up the capitals and blanks of what people type. */
const isAlike = (row: object, wanted: object) =>
  holdsFields(withPlainTexts(row), withPlainTexts(wanted));

const withPlainTexts = (fields: object) =>
  Object.fromEntries(
    Object.entries(fields).map(([name, value]) => [
      name,
      typeof value === 'string' ? value.replace(/\s/g, '').toLowerCase() : value,
    ]),
  );

const isTaken = (error: unknown) => httpStatusOf(error) === 409;
