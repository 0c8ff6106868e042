/*
 * Runs the weekly-slot hook against a demo shift whose state plays the server, with switches that
 * decide how the next POSTs are answered. One test follows a write that fails halfway, the retry,
 * a removal and a re-adding. The other closes the hook while its write is still on the way. Each
 * test starts a shift of its own and ends it afterwards, so no stored slot or switch passes to the
 * next.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { menuId } from '#demo/seed/menus';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { useMenu } from '@/domain/catalog/menus/menuQueries';
import { useMenuSchedules } from './useMenuSchedules';
import { slotKey } from './weeklySlots';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

test('after a failure only the missing slots are added, and removed ones can come back', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  const once = menuId('Once');
  // Reads the demo server's own state, not the hook's list, so that a slot counts only once it is
  // really stored.
  const stored = () => shift.demo.state.menus.get(once)?.schedules.map(slotKey);
  const { result } = renderHook(() => useMenuSchedules(once, useMenu(once).data?.schedules ?? []), {
    wrapper: shift.wrapper,
  });
  const add = async () => {
    // The fields need an act of their own: submit reads days and times from the render it belongs
    // to, so it must be taken from result.current after the re-render.
    act(() => {
      result.current.setPreset([1, 2, 3]);
      result.current.setStart('17:00');
      result.current.setEnd('19:00');
    });
    act(() => {
      // Two presses before a render can show isAdding. The expectations below allow no slot to be
      // stored twice.
      result.current.submit();
      result.current.submit();
    });
    await waitFor(() => expect(result.current.isAdding).toBe(false));
  };

  const path = 'menus/*/schedules';
  // The first POST goes through and the second gets a 500: Monday is stored, Tuesday fails,
  // Wednesday is not tried. 17:00 is minute 1020 and 19:00 is 1140, hence the key 1:1020:1140.
  shift.demo.switches.add({ method: 'POST', path });
  shift.demo.switches.add({ method: 'POST', path, answer: { status: 500 } });
  await add();
  expect(result.current.error).toMatch(/^No se pudieron agregar todos los horarios.*servidor/);
  expect(result.current.start).toBe('17:00');
  expect(stored()).toEqual(['1:1020:1140']);

  await add();
  expect(result.current).toMatchObject({ error: null, start: '' });
  expect(stored()).toEqual(['1:1020:1140', '2:1020:1140', '3:1020:1140']);

  await waitFor(() => expect(result.current.schedules).toHaveLength(3));
  const tuesday = result.current.schedules.find(({ dayOfWeek }) => dayOfWeek === 2)?.id ?? '';
  act(() => result.current.removeSchedule(tuesday));
  await waitFor(() => expect(result.current.schedules).toHaveLength(2));
  // A colleague takes another one off, which this device doesn't know yet.
  shift.demo.state.menus.get(once)?.schedules.pop();
  // Tuesday went through the hook and Wednesday, the last in the list, behind its back. Both come
  // back only if the stored menu is read anew before adding.
  await add();
  expect(stored()).toEqual(['1:1020:1140', '2:1020:1140', '3:1020:1140']);
});

test('whoever has closed the sheet still hears of the days that are missing', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  const told: string[] = [];
  setToastAdapter({ add: ({ title = '' }) => String(told.push(title)) });
  const { result, unmount } = renderHook(() => useMenuSchedules(menuId('Once'), []), {
    wrapper: shift.wrapper,
  });
  act(() => {
    result.current.setPreset([1, 2]);
    result.current.setStart('17:00');
    result.current.setEnd('19:00');
  });
  shift.demo.switches.add({ method: 'POST', path: 'menus/*/schedules', answer: { status: 500 } });
  act(() => result.current.submit());
  // Closed before the 500 is dealt with, so the failure has to reach the toast adapter instead of
  // the hook's error.
  unmount();
  await waitFor(() => expect(told).toEqual([expect.stringMatching(/^No se pudieron agregar/)]));
});
