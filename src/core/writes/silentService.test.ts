import { MutationObserver, QueryObserver } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { queryClient as client } from '@/core/cache/queryClient';
import { createOnce } from './createOnce';

import { readAgainIfInDoubt, sendAgainIfInDoubt } from './inDoubt';
import { sendOnce } from './sendOnce';
import { takeStep } from './takeStep';

const LIST = ['cards'];
const read = () => apiClient.get('cards').json<{ id: string }[]>();
const send = () => apiClient.post('cards').json();

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  client.clear();
  jest.restoreAllMocks();
  jest.useRealTimers();
});

test.each([
  ['is looked for in lists', send],
  ['is looked for by itself', () => takeStep({ send, read })],
  ['may be sent again', () => sendAgainIfInDoubt(send)],
  [
    'joins a list that nobody has read',
    () =>
      createOnce({
        client,
        list: { queryKey: ['all cards'], queryFn: read },
        input: { name: 'VIP' },
        knownBy: ['name'],
        create: () => apiClient.post('cards').json<{ id: string }>(),
        change: async (card) => card,
      }),
  ],
  ['is sent once', () => sendOnce({ target: 'cards', look: async () => null, find: read, send })],
  [
    'waits for another one',
    () => {
      const look = async () => (await read()).length;
      const add = () => sendOnce({ target: 'counted cards', look, find: async () => null, send });
      add().catch(() => undefined);
      return add();
    },
  ],
])('a write that %s fails within 20 seconds while the service is silent', async (_, write) => {
  const fetch = jest.spyOn(globalThis, 'fetch').mockReturnValue(new Promise(() => {}));
  const list = new QueryObserver(client, { queryKey: LIST, queryFn: read, initialData: [] });
  const leave = list.subscribe(() => undefined);
  const writing = new MutationObserver(client, {
    mutationFn: write,
    onError: readAgainIfInDoubt(LIST),
  });
  writing.mutate(undefined).catch(() => undefined);
  await jest.advanceTimersByTimeAsync(14_000);
  expect(writing.getCurrentResult().status).toBe('pending');
  await jest.advanceTimersByTimeAsync(6_000);
  expect(writing.getCurrentResult().status).toBe('error');
  const sent = fetch.mock.calls.filter(([, request]) => request?.method === 'POST');
  expect(sent.length).toBeLessThanOrEqual(1);
  leave();
});

test('a change that may be done shows once the service answers again after a silence', async () => {
  const fetch = jest.spyOn(globalThis, 'fetch').mockReturnValue(new Promise(() => {}));
  const queryFn = jest.fn(async () => ['changed']);
  const list = new QueryObserver(client, { queryKey: LIST, queryFn, initialData: [] });
  const leave = list.subscribe(() => undefined);
  sendAgainIfInDoubt(send).catch(() => undefined);
  await jest.advanceTimersByTimeAsync(40_000);
  expect(queryFn).not.toHaveBeenCalled();
  fetch.mockImplementation(async () => new Response('{}'));
  await jest.advanceTimersByTimeAsync(30_000);
  expect(list.getCurrentResult().data).toEqual(['changed']);
  leave();
});
