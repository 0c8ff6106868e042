/*
 * Checks against a demo shift that the waiting orders load for a permitted user and are withheld
 * as soon as the permission goes.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { usePendingOnlineOrders } from './usePendingOnlineOrders';

it('knows the orders of the active branch, for those who may see them', async () => {
  setPermissionEnforcement(true);
  const shift = await startTestShift();
  const { result } = renderHook(usePendingOnlineOrders, { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.waiting).toHaveLength(2));

  act(() => useCurrentUserStore.setState({ permissions: {} }));
  // Null even though two orders were loaded a moment ago: the hook masks the data it holds.
  expect(result.current).toMatchObject({ isWatched: false, waiting: null });
  // Discards the calls made so far, so that the check below covers the change of branch alone.
  shift.takeCalls();
  act(() => useCurrentUserStore.setState({ activeBranchId: null }));
  expect(shift.takeCalls()).toEqual([]);
  await shift.end();
});
