import { mutationOptions, type QueryClient, type QueryKey } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { ApiError } from '@/core/api/apiError';
import type { RequestOptions } from '@/core/api/httpClient';
import { refresh } from '@/core/cache/refresh';
import { isExplained } from '@/core/errors/errorMessage';
import { explainIfGone } from '@/core/errors/explainIfGone';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { keepBranchFor } from '@/core/session/changeBranch';
import { changeFields } from './changeFields';
import { createOnce, type DoubledRecord, formOf } from './createOnce';
import { deleteRecord, restoreRecord } from './deleteRecord';
import { deletion, type Undo } from './deletion';
import { holdsFields } from './holdsFields';
import { type RowsQuery, readRows } from './readRows';
import { type Outcome, tellOfDouble } from './tellOfDouble';

type Context = { client: QueryClient; meta?: Record<string, unknown> };

type Restorable = Undo & {
  /** `PATCH …/restore`, if left out. `branch` leads to the one in which it was deleted. */
  restore?: (id: string, branch: RequestOptions) => Promise<unknown>;
};

type PlainRecord<Row, Input> = {
  /** Where a new one is sent. */
  path: string;
  /** Below which each lies by its id, if elsewhere. */
  ownPath?: string;
  /** The list that a new one joins. */
  list: RowsQuery<Row> | ((input: Input) => RowsQuery<Row>);
  /** The fields by which a new one is known again there when its answer was lost. */
  knownBy: readonly (keyof Input & keyof Row)[];
  /** What it is known by can't be changed, as with a link of two others: with something else there, it is another one. */
  hasFixedIdentity?: boolean;
  /** What shows these records, and is read again after a write. */
  families: readonly QueryKey[];
  /** Fits what is sent to what the server has at that moment, or refuses it. */
  complete?: (input: Partial<Input>, context: Context & { id?: string }) => Promise<Partial<Input>>;
  /** Leaves one of two that are the same, and answers what to say. Without it people decide which one goes. */
  keepOne?: (own: Row, other: Row) => Promise<Outcome>;
  /**
   * Where the service restores what was deleted: people are offered "Deshacer". With `useMutation`, `meta.name` says
   * what they call the record.
   */
  undo?: Restorable;
  /** What else belongs to a write, which lasts until then. */
  followUp?: (context: Context) => Promise<unknown>;
};

/**
 * How a record is created, changed and deleted that has fields and nothing else: each is done once, also
 * when its answer is lost. Made for `useMutation`.
 */
export function recordWrites<Row extends { id: string }, Input extends object>({
  path,
  ownPath = path,
  list,
  knownBy,
  hasFixedIdentity = false,
  families,
  complete = async (input) => input,
  keepOne,
  undo,
  followUp,
}: PlainRecord<Row, Input>) {
  const pathOf = (id: string) => `${ownPath}/${encodeURIComponent(id)}`;

  // Not every record can be read by itself, nor every list without knowing what is looked for.
  const waysTo = (id: string) =>
    typeof list === 'function'
      ? {}
      : { read: async () => (await readRows(list)).find((row) => row.id === id) };

  const send = (id: string, input: Partial<Input>) =>
    changeFields<Row>(pathOf(id), input, waysTo(id)).catch((error) => {
      throw inWords(error, input);
    });

  /** A name that others have is refused without a reason by some of the server's lists. */
  const inWords = (error: unknown, input: Partial<Input>) =>
    httpStatusOf(error) === 409 && !isExplained(error) && 'name' in input ? nameTaken() : error;

  async function create(wanted: Input, { client, meta }: Context) {
    const input = (await complete(wanted, { client })) as Input;
    return createOnce<Row, Input>({
      client,
      list: typeof list === 'function' ? list(input) : list,
      input,
      knownBy,
      create: (patience) => apiClient.post(path, { json: input, ...patience }).json(),
      change: async (left) => {
        const same = knownBy.filter((name) => holdsFields(left, { [name]: input[name] }));
        const rest = without(input, same);
        return Object.keys(rest).length > 0 ? send(left.id, rest) : left;
      },
      form: hasFixedIdentity ? undefined : formOf(meta),
      isUnique: Boolean(keepOne),
      tellOfDoubled,
    }).catch((error) => {
      // What it belongs to may be gone.
      throw inWords(explainIfGone(error), input);
    });
  }

  const tellOfDoubled = ({ own, other, isThere }: DoubledRecord<Row>) =>
    tellOfDouble({
      title: `${'name' in own ? `“${own.name}”` : 'Lo que creaste'} aparece dos veces`,
      description: `Hay otro igual, quizás porque falló la conexión.${keepOne ? '' : ' Eliminá el que sobre.'}`,
      isThere,
      families,
      takeBack: keepOne && { label: 'Dejar uno solo', run: () => keepOne(own, other) },
    });

  const change = async (id: string, wanted: Partial<Input>, { client }: Context) =>
    send(id, await complete(wanted, { client, id }));

  async function show(context: Context) {
    refresh(context.client, ...families);
    await followUp?.(context);
  }

  const endings = {
    onSuccess: (_answer: unknown, _input: unknown, _before: unknown, context: Context) =>
      show(context),
    onError(error: unknown, _input: unknown, _before: unknown, context: Context) {
      // People hear of the failure at once: without a line, reading would go on for seconds.
      if (mayBeDone(error) || isNotFound(error)) void show(context).catch(() => undefined);
    },
  };

  const remove = mutationOptions<void, Error, string>({
    mutationFn: (id) => deleteRecord(pathOf(id)),
    ...endings,
  });
  const bringBack: Required<Restorable>['restore'] =
    undo?.restore ?? ((id, branch) => apiClient.patch(`${pathOf(id)}/restore`, branch));
  const restore = mutationOptions<void, Error, string>({
    mutationFn: (id) => restoreRecord(pathOf(id), (branch) => bringBack(id, branch)),
    ...endings,
  });

  return {
    create: mutationOptions({
      mutationFn: (input: Input, context) => keepBranchFor(create(input, context)),
      ...endings,
    }),
    change: mutationOptions({
      mutationFn: ({ id, input }: { id: string; input: Partial<Input> }, context) =>
        keepBranchFor(change(id, input, context)),
      ...endings,
    }),
    remove: undo ? deletion({ ...undo, remove, restore }) : remove,
  };
}

const isNotFound = (error: unknown) => httpStatusOf(error) === 404;

const nameTaken = () => new ApiError(409, { errorCode: 'RECORD_NAME_TAKEN' });

const without = <Input extends object>(input: Input, names: readonly (keyof Input)[]) =>
  Object.fromEntries(
    Object.entries(input).filter(([name]) => !names.includes(name as keyof Input)),
  ) as Partial<Input>;

export type RecordWrites<Row extends { id: string }, Input extends object> = ReturnType<
  typeof recordWrites<Row, Input>
>;
