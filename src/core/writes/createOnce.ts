import { hashKey, type QueryClient, type QueryKey } from '@tanstack/react-query';
import { isUnanswered } from '@/core/errors/httpStatus';

type Creation<Row> = {
  client: QueryClient;
  /** The cached list that the record joins. */
  list: QueryKey;
  /** By these fields the record is known again. */
  fields: Partial<Row>;
  create: () => Promise<Row>;
  /**
   * Whether a refusal may come from the record itself: when a connection breaks, the system sends a
   * request again, and the server answers the second one.
   */
  isEcho?: (error: unknown) => boolean;
  /** Brings one up to date that an earlier attempt left behind, which may have had other values. */
  change?: (id: string) => Promise<Row>;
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
  isEcho,
  change,
}: Creation<Row>): Promise<Row> {
  const attempt = hashKey([list, fields]);
  const names = Object.keys(fields) as (keyof Row)[];

  async function findCreated(known: Ids) {
    const query = client.getQueryCache().find<Row[]>({ queryKey: list });
    if (!query) return undefined;
    // What is being read may be from before the attempt.
    await client.cancelQueries({ queryKey: list, exact: true });
    // Somebody waits: without a network they hear of it at once.
    const rows = await client.fetchQuery({
      ...query.options,
      queryKey: list,
      staleTime: 0,
      retry: false,
    });
    return rows.find(
      (row) => !known.has(row.id) && names.every((name) => row[name] === fields[name]),
    );
  }

  const earlier = unanswered.get(attempt);
  const left = earlier && (await findCreated(earlier));
  if (left) {
    const changed = change ? await change(left.id) : left;
    unanswered.delete(attempt);
    return changed;
  }
  const known = earlier ?? new Set(client.getQueryData<Row[]>(list)?.map(({ id }) => id));
  try {
    const created = await create();
    unanswered.delete(attempt);
    return created;
  } catch (error) {
    if (!isUnanswered(error) && !isEcho?.(error)) throw error;
    unanswered.set(attempt, known);
    const created = await findCreated(known).catch(() => undefined);
    if (!created) throw error;
    unanswered.delete(attempt);
    return created;
  }
}
