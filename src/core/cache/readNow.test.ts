/*
 * Checks that `readNow` answers with what the server holds after the call, whatever happens to the
 * cached query meanwhile. A list is opened with old rows, the server's rows change, and the
 * reading is then disturbed.
 */
import { QueryClient, QueryObserver } from '@tanstack/react-query';
import { readNow } from './readNow';

/** A list on a screen, read once. The server has had another one since. */
async function openList() {
  const client = new QueryClient({ defaultOptions: { queries: { gcTime: 0 } } });
  const server = { rows: 'old' };
  const query = {
    queryKey: ['list'],
    // Reads the signal, as requests do that can be broken off.
    queryFn: async ({ signal }: { signal: AbortSignal }) => {
      // Leaves 5 ms in which a test that waits 1 ms can disturb a reading under way.
      await new Promise((resolve) => setTimeout(resolve, 5));
      signal.throwIfAborted();
      return server.rows;
    },
  };
  const close = new QueryObserver(client, { ...query, staleTime: Infinity }).subscribe(() => {});
  await readNow(client, query);
  server.rows = 'new';
  return { client, query, close };
}

type List = Awaited<ReturnType<typeof openList>>;

it.each([
  ['nothing else happens', () => {}],
  ['its screen is closed', ({ close }: List) => close()],
  ['another branch is chosen', ({ client }: List) => client.cancelQueries()],
  ['somebody else reads it, too', ({ client, query }: List) => readNow(client, query)],
])('answers what the server has, also when %s', async (_case, happen) => {
  const list = await openList();
  const reading = readNow(list.client, list.query);
  // It has begun by then.
  await new Promise((resolve) => setTimeout(resolve, 1));
  const other = happen(list);
  expect(await reading).toBe('new');
  // Only a second reading has an answer of its own; closing and cancelling give undefined, which
  // passes.
  expect((await other) ?? 'new').toBe('new');
  list.close();
});

it("answers what the server has after the device's clock was set back", async () => {
  const { client, query, close } = await openList();
  // Dates the old rows a minute ahead, as a clock set back would leave them.
  client.setQueryData(query.queryKey, (known) => known, { updatedAt: Date.now() + 60_000 });
  expect(await readNow(client, query)).toBe('new');
  close();
});
