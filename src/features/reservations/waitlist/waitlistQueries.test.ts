import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { setToastAdapter } from '@/core/notices/addToast';
import { useAddToWaitlist, useWaitlist } from './waitlistQueries';

test('guests are told from a party of the same name that a colleague has just written down', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  const toast = jest.fn<string, [{ title?: string; description?: string }]>(() => '');
  setToastAdapter({ add: toast });
  const { demo, wrapper, end } = await startTestShift();
  const locationId = BRANCHES.center;
  const party = { locationId, customerName: 'González', partySize: 2 };
  const inQueue = () => [...demo.state.waitlist.values()].length;
  const { result } = renderHook(
    () => ({ list: useWaitlist({ locationId, status: 'WAITING' }), add: useAddToWaitlist() }),
    { wrapper },
  );
  await waitFor(() => expect(result.current.list.data).toEqual([]));
  await apiClient.post('reservations/waitlist', { json: party });

  demo.switches.add({ method: 'POST', path: 'reservations/waitlist', lose: 'request' });
  await act(() => expect(result.current.add.mutateAsync(party)).rejects.toBeInstanceOf(Error));
  expect(toast.mock.lastCall?.[0].description).toContain('revisala antes de repetir');
  expect(inQueue()).toBe(1);

  await act(() => result.current.add.mutateAsync(party));
  expect(inQueue()).toBe(2);
  await waitFor(() => expect(result.current.list.data).toHaveLength(2));
  const titles = toast.mock.calls.map(([{ title }]) => title);
  expect(titles.filter((title) => title?.includes('dos veces'))).toEqual([]);
  await end();
});
