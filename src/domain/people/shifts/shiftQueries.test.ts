/*
 * Checks that the signed-in person's open shift is found among 101 shifts, wherever it lies in the
 * server's list. Each case fills the demo state, loads the latest shifts through the hook and
 * picks the own one from what came back.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { memberId } from '#demo/seed/people';
import { put } from '#demo/state';
import { startTestShift } from '#tests/startTestShift';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useLatestShifts } from './shiftQueries';
import { findOwnShift } from './staffShift';

it.each([
  ['after months of others', 101, false],
  ['after months of others, the oldest first', 101, true],
  ['which somebody forgot to end months ago', 1, false],
  ['which somebody forgot to end months ago, the latest last', 1, true],
])('finds the own shift %s', async (_where, openDay, shufflesLists) => {
  const shift = await startTestShift('encargada@boldo.test');
  const { state, settings } = shift.demo;
  Object.assign(settings, { shufflesLists, sendsShortPages: true });
  const { tenantId = '' } = useCurrentUserStore.getState().user ?? {};
  // Days past 31 roll over into later months: day 101 becomes noon on 11 April 2026, so a higher
  // day is always a later shift.
  const workedOn = (day: number) => new Date(Date.UTC(2026, 0, day, 12)).toISOString();
  for (let day = 1; day <= 101; day++) {
    // Just one shift is open, and it alone belongs to the signed-in person; the other 100 are a
    // colleague's and closed.
    const isOpen = day === openDay;
    put(state.staffShifts, {
      id: `day ${day}`,
      tenantId,
      userId: memberId(isOpen ? 'encargada@boldo.test' : 'caja@boldo.test'),
      locationId: BRANCHES.center,
      status: isOpen ? 'ACTIVE' : 'CLOSED',
      clockedInAt: workedOn(day),
      clockedOutAt: isOpen ? null : workedOn(day),
      breaks: [],
    });
  }
  const { result } = renderHook(useLatestShifts, { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.data).toBeDefined());
  const { user } = useCurrentUserStore.getState();
  expect(findOwnShift(result.current.data?.items ?? [], user)?.id).toBe(`day ${openDay}`);
  await shift.end();
});
