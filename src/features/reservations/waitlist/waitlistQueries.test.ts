/*
 * Runs the waitlist hooks against the demo server, to see what becomes of an addition that got no
 * answer and is tried again, and whether the list keeps the order of the service. The first test
 * uses one `form` object throughout, like a sheet that stays open between attempts. Switches
 * decide which requests get lost or stumble, and the server's own state shows how many parties
 * really stand in the queue.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { stumbleAfter } from '#tests/stumbleAfter';
import { apiClient } from '@/core/api/apiClient';
import { setToastAdapter } from '@/core/notices/addToast';
import { useAddToWaitlist, useWaitlist } from './waitlistQueries';

test('guests whose entry had no answer are told from others, and from themselves under another name', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  const toast = jest.fn<string, [{ title?: string; description?: string }]>(() => '');
  setToastAdapter({ add: toast });
  const { demo, wrapper, end } = await startTestShift();
  const locationId = BRANCHES.center;
  const party = { locationId, customerName: 'González', partySize: 2 };
  const form = {};
  const inQueue = () => [...demo.state.waitlist.values()].length;
  const { result } = renderHook(
    () => ({ list: useWaitlist({ locationId, status: 'WAITING' }), add: useAddToWaitlist() }),
    { wrapper },
  );
  await waitFor(() => expect(result.current.list.data).toEqual([]));
  // Another party of the same name and size, entered past the hook. The retry below must not take
  // it for its own.
  await apiClient.post('reservations/waitlist', { json: party });

  // This request gets lost before the server sees it, so after the failure the queue still holds
  // one party.
  demo.switches.add({ method: 'POST', path: 'reservations/waitlist', lose: 'request' });
  const add = (customerName: string) =>
    result.current.add.mutateAsync({ entry: { ...party, customerName }, form });
  await act(() => expect(add('González')).rejects.toBeInstanceOf(Error));
  expect(toast.mock.lastCall?.[0].description).toContain('revisala antes de repetir');
  expect(inQueue()).toBe(1);

  await act(() => add('González'));
  expect(inQueue()).toBe(2);
  await waitFor(() => expect(result.current.list.data).toHaveLength(2));
  // The two equal entries are different guests, so nothing may claim that one party stands there
  // twice.
  const titles = toast.mock.calls.map(([{ title }]) => title);
  expect(titles.filter((title) => title?.includes('dos veces'))).toEqual([]);

  // This time the entry is made although the caller gets an error.
  stumbleAfter(demo.switches, { method: 'POST', path: 'reservations/waitlist' });
  await act(() => expect(add('Roxas')).rejects.toBeInstanceOf(Error));
  demo.switches.clear();
  toast.mockClear();
  await act(() => add('Rojas'));
  // Two before, plus Roxas from the failed call, plus Rojas makes 4: under another name the first
  // entry is neither reused nor removed, and the toast points it out.
  expect(inQueue()).toBe(4);
  expect(toast.mock.calls[0]?.[0].title).toBe('Roxas también quedó en la fila');
  await end();
});

test('those who are seated or have left stand as the service lists them, whatever place they had', async () => {
  const { demo, wrapper, end } = await startTestShift();
  // Place 4 comes before place 1 on purpose: sorting by position on the client would turn them
  // round and fail the test.
  const body = [
    { id: 'last', position: 4 },
    { id: 'first', position: 1 },
  ];
  demo.switches.add({ path: 'reservations/waitlist', answer: { status: 200, body } });
  const { result } = renderHook(() => useWaitlist({ status: 'SEATED' }), { wrapper });
  await waitFor(() => expect(result.current.data).toEqual(body));
  await end();
});
