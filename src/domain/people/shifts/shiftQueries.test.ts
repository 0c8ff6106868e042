import { renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { memberId } from '#demo/seed/people';
import { put } from '#demo/state';
import { startTestShift } from '#tests/startTestShift';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useLatestShifts } from './shiftQueries';
import { findOwnShift } from './staffShift';

it.each([false, true])(
  'finds the own shift after months of others (the oldest first: %s)',
  async (shufflesLists) => {
    const shift = await startTestShift('caja@boldo.test');
    const { state, settings } = shift.demo;
    Object.assign(settings, { shufflesLists, sendsShortPages: true });
    const { tenantId = '' } = useCurrentUserStore.getState().user ?? {};
    const workedOn = (day: number) => new Date(Date.UTC(2026, 0, day, 12)).toISOString();
    for (let day = 1; day <= 101; day++) {
      const isNow = day === 101;
      put(state.staffShifts, {
        id: `day ${day}`,
        tenantId,
        userId: memberId('caja@boldo.test'),
        locationId: BRANCHES.center,
        status: isNow ? 'ACTIVE' : 'CLOSED',
        clockedInAt: workedOn(day),
        clockedOutAt: isNow ? null : workedOn(day),
        breaks: [],
      });
    }
    const { result } = renderHook(useLatestShifts, { wrapper: shift.wrapper });
    await waitFor(() => expect(result.current.data).toBeDefined());
    const { user } = useCurrentUserStore.getState();
    expect(findOwnShift(result.current.data?.items ?? [], user)?.id).toBe('day 101');
    await shift.end();
  },
);
