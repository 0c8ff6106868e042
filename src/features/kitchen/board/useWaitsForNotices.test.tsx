/*
 * Checks that the hook holds tickets back at first and later lets them go. The tickets count as
 * read from the start, so only the notices can be what it waits for.
 */
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { stationId } from '#demo/seed/stations';
import { startTestShift } from '#tests/startTestShift';
import { useWaitsForNotices } from './useWaitsForNotices';

it('keeps tickets back until the notices above them are known', async () => {
  const shift = await startTestShift('cocina@boldo.test');
  const view = renderHook(() => useWaitsForNotices(BRANCHES.center, stationId('Cocina'), true), {
    wrapper: shift.wrapper,
  });
  // On the first render none of the notices has been answered yet.
  expect(view.result.current).toBe(true);
  await waitFor(() => expect(view.result.current).toBe(false));
  await shift.end();
});
