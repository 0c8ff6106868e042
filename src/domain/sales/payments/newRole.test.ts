/*
 * Checks that a change of role during a shift reaches the person at work, using the demo server's
 * state and the real query client and user store. The first test follows whether a waiter may
 * charge as roles come and go, also when renewing the session fails. The second makes renewed
 * sessions bring outdated permissions and checks that a newly given right holds. Both change roles
 * on the server first and then have the app ask for its permissions again.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { assignmentsOf, giveRole, takeRole } from '#demo/flows/teamAccess';
import { BRANCHES } from '#demo/seed/businesses';
import { memberId } from '#demo/seed/people';
import { roleId } from '#demo/seed/roles';
import { startTestShift } from '#tests/startTestShift';
import { setSessionBridge } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { hydrateUserFromLogin, useCurrentUserStore } from '@/core/session/currentUserStore';
import { MY_PERMISSIONS_KEY, useSyncMyPermissions } from '@/core/session/useSyncMyPermissions';
import { readChargeRules } from './readChargeRules';
import { useWhoCharges } from './useWhoCharges';

test('whoever gets another role while they work charges, or leaves it to others, from then on', async () => {
  const shift = await startTestShift('garzon@boldo.test');
  shift.setBranch({ allowWaiterCharge: false, allowCrossCashierSettlement: true });
  const { state, switches } = shift.demo;
  const { result } = renderHook(
    () => {
      // The sync runs in the same hook as the question, so new rights lead to a new answer. Null
      // means that this person may charge; a text says who does instead.
      useSyncMyPermissions();
      return useWhoCharges()({ amount: 1000 });
    },
    { wrapper: shift.wrapper },
  );
  const isLeftToTill = () =>
    waitFor(() => expect(result.current).toBe('En esta sucursal cobra quien maneja la caja'));
  await isLeftToTill();

  const member = state.members.get(memberId('garzon@boldo.test'));
  const follow = () => act(() => queryClient.invalidateQueries({ queryKey: MY_PERMISSIONS_KEY }));
  async function become(name: string, hearOfIt = follow) {
    const role = state.roles.get(roleId(name));
    if (!member || !role) throw new Error(`nobody becomes ${name}`);
    // The old assignments are listed before the new role is given, or the loop would take the new
    // one away as well.
    const before = assignmentsOf(state, member);
    giveRole(state, member, role, BRANCHES.center);
    for (const assignment of before) takeRole(state, member, assignment);
    await hearOfIt();
  }

  // The guests are waiting: nobody is told to wait for the next minute, too.
  await become('Caja', () => act(readChargeRules));
  await waitFor(() => expect(result.current).toBeNull());
  // This sets aside the calls made so far. What follows shows that readChargeRules had already
  // brought everything: asking again costs one request and no renewal of the session.
  shift.takeCalls();
  await follow();
  expect(shift.takeCalls()).toEqual(['GET auth/me/permissions']);

  // The rights arrive, and the line breaks before the rest does.
  switches.add({ method: 'POST', path: 'auth/refresh', answer: { status: 503 } });
  await become('Garzón');
  // With the renewal answered by 503, the former answer still stands. The next round brings the
  // change through.
  expect(result.current).toBeNull();
  await follow();
  await isLeftToTill();
  await shift.end();
});

test('a right that was given at work stays, though a renewed session knows it only later', async () => {
  const shift = await startTestShift('garzon@boldo.test');
  const { permissions: before } = useCurrentUserStore.getState();
  // Each renewed session is given the permissions from before the new role, as if it had not heard
  // of it.
  setSessionBridge({
    getActiveBranchId: () => BRANCHES.center,
    onSessionRehydrate: (session) =>
      hydrateUserFromLogin({ ...session, effectivePermissions: { ...before } }),
  });
  renderHook(useSyncMyPermissions, { wrapper: shift.wrapper });
  const { state } = shift.demo;
  const member = found(state.members.get(memberId('garzon@boldo.test')), 'the waiter');
  giveRole(state, member, found(state.roles.get(roleId('Caja')), 'a role'), BRANCHES.center);
  shift.takeCalls();
  // Screens are drawn then.
  const isGranted: boolean[] = [];
  const look = () => 'POS_OPEN_SESSION' in useCurrentUserStore.getState().permissions;
  // The look waits for a microtask, so a state that is replaced within the same synchronous run
  // isn't counted, but one that lasts until then is.
  const stop = useCurrentUserStore.subscribe(() => queueMicrotask(() => isGranted.push(look())));
  // The first round finds a new right and renews the session once. The other two find the same
  // rights and must not renew again, though the session still lacks the new one.
  for (const renewals of [1, 0, 0]) {
    await act(() => queryClient.refetchQueries({ queryKey: MY_PERMISSIONS_KEY }));
    expect(useCurrentUserStore.getState().permissions).toHaveProperty('POS_OPEN_SESSION');
    const calls = shift.takeCalls().filter((call) => call === 'POST auth/refresh');
    expect(calls).toHaveLength(renewals);
  }
  stop();
  expect(isGranted).not.toContain(false);
  // It is renewed for what is new.
  for (const assignment of assignmentsOf(state, member)) takeRole(state, member, assignment);
  // Losing rights calls for a renewal just as gaining them does.
  await act(() => queryClient.refetchQueries({ queryKey: MY_PERMISSIONS_KEY }));
  expect(shift.takeCalls()).toContain('POST auth/refresh');
  await shift.end();
});
