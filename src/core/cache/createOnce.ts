import { hashKey, type QueryClient, type QueryKey } from '@tanstack/react-query';
import { isUnanswered } from '@/core/errors/httpStatus';

type Creation<Row> = {
  client: QueryClient;
  /** The cached list that the record joins. */
  list: QueryKey;
  /** By these fields the record is known again. */
  fields: Partial<Row>;
  create: () => Promise<Row>;
};

type Ids = ReadonlySet<string>;

/** The records that were there before, by attempts of which nobody knows what became of them. */
const unanswered = new Map<string, Ids>();

/**
 * Creates a record that the server would create twice. When the answer is lost, the list tells whether
 * the record exists; while nobody can read the list, further attempts create nothing.
 */
export async function createOnce<Row extends { id: string }>({
  client,
  list,
  fields,
  create,
}: Creation<Row>): Promise<Row> {
  const attempt = hashKey([list, fields]);
  const rows = () => client.getQueryData<Row[]>(list) ?? [];
  const names = Object.keys(fields) as (keyof Row)[];

  async function findCreated(known: Ids) {
    const options = { throwOnError: true };
    await client.invalidateQueries({ queryKey: list, exact: true, refetchType: 'all' }, options);
    const isIt = (row: Row) =>
      !known.has(row.id) && names.every((name) => row[name] === fields[name]);
    return rows().find(isIt);
  }

  const earlier = unanswered.get(attempt);
  const known = earlier ?? new Set(rows().map(({ id }) => id));
  try {
    const created = (earlier && (await findCreated(earlier))) ?? (await create());
    unanswered.delete(attempt);
    return created;
  } catch (error) {
    if (!isUnanswered(error)) throw error;
    unanswered.set(attempt, known);
    const created = await findCreated(known).catch(() => undefined);
    if (!created) throw error;
    unanswered.delete(attempt);
    return created;
  }
}
