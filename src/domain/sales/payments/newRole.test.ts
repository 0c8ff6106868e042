import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { assignmentsOf, giveRole, takeRole } from '#demo/flows/teamAccess';
import { BRANCHES } from '#demo/seed/businesses';
import { memberId } from '#demo/seed/people';
import { roleId } from '#demo/seed/roles';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { MY_PERMISSIONS_KEY, useSyncMyPermissions } from '@/core/session/useSyncMyPermissions';
import { readChargeRules } from './readChargeRules';
import { useWhoCharges } from './useWhoCharges';

test('whoever gets another role while they work charges, or leaves it to others, from then on', async () => {
  const shift = await startTestShift('garzon@boldo.test');
  shift.setBranch({ allowWaiterCharge: false, allowCrossCashierSettlement: true });
  const { state, switches } = shift.demo;
  const { result } = renderHook(
    () => {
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
    const before = assignmentsOf(state, member);
    giveRole(state, member, role, BRANCHES.center);
    for (const assignment of before) takeRole(state, member, assignment);
    await hearOfIt();
  }

  // The guests are waiting: nobody is told to wait for the next minute, too.
  await become('Caja', () => act(readChargeRules));
  await waitFor(() => expect(result.current).toBeNull());
  shift.takeCalls();
  await follow();
  expect(shift.takeCalls()).toEqual(['GET auth/me/permissions']);

  // The rights arrive, and the line breaks before the rest does.
  switches.add({ method: 'POST', path: 'auth/refresh', answer: { status: 503 } });
  await become('Garzón');
  expect(result.current).toBeNull();
  await follow();
  await isLeftToTill();
  await shift.end();
});
