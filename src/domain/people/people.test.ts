/*
 * Exercises the people hooks against a demo backend. Each hook test renders the hooks it needs
 * under one shift's wrapper, changes something through a mutation, and then checks what the
 * queries show, what the demo's state holds, or both. The demo's switches hold back or spoil
 * chosen requests, which lets the tests reproduce lost answers and late arrivals. A shift is
 * started before each test in the describe block and ended after it, and the name table at the top
 * needs none.
 */
import '@/core/device/writeBehindStorage';
import type { UseMutationResult } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { addException } from '#demo/flows/teamAccess';
import { permissionId } from '#demo/records/permissions';
import { BRANCHES } from '#demo/seed/businesses';
import { memberId } from '#demo/seed/people';
import { roleId } from '#demo/seed/roles';
import { startTestShift } from '#tests/startTestShift';
import { stumbleAfter } from '#tests/stumbleAfter';
import { apiClient } from '@/core/api/apiClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { lateLook } from '@/core/writes/changeFields';
import { finishLook } from '@/core/writes/lookLater';
import { useCreateTeamInvitation } from './invitations/invitationQueries';
import { useRemoveRolePermission, useRoles, useSetRolePermissions } from './roles/roleQueries';
import {
  useAssignUserRole,
  useCreateUserOverride,
  useDeleteUserOverride,
  useEffectivePermissions,
  useUnassignUserRole,
  useUserOverrides,
  useUserRoles,
} from './userAccessQueries';
import { userFullName, userInitials } from './userNames';
import { useSetUserBlocked, useUser, useUsers } from './userQueries';

// An empty last name must leave no trailing space and add no second initial. Leading blanks are
// trimmed, a lower-case name still gives an upper-case initial, and a name of blanks only comes
// out empty with "?" for its initials.
it.each([
  ['Élida', 'Órtiz', 'Élida Órtiz', 'ÉÓ'],
  ['Ana', '', 'Ana', 'A'],
  ['  ana', '', 'ana', 'A'],
  [' ', '', '', '?'],
])('"%s" "%s" is shown as "%s" and "%s"', (firstName, lastName, name, initials) => {
  expect(userFullName({ firstName, lastName })).toBe(name);
  expect(userInitials({ firstName, lastName })).toBe(initials);
});

describe('the people of the business', () => {
  let shift: Awaited<ReturnType<typeof startTestShift>>;
  beforeEach(async () => {
    shift = await startTestShift();
  });
  afterEach(() => shift.end());

  // Gives the result holder, whose current is replaced on each render, so tests must read through
  // it each time instead of keeping what it held. It takes the wrapper from the running shift, so
  // it can be called only once beforeEach has run.
  const use = <Result>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper }).result;
  const cook = memberId('cocina@boldo.test');

  it('are searched, and a blocked one shows so at once in the list and the record', async () => {
    // The three hooks live in one component under one wrapper, so the effect of the mutation can
    // be seen in the queries beside it.
    const team = use(() => ({
      list: useUsers(''),
      person: useUser(cook),
      block: useSetUserBlocked(),
    }));
    // Both reads must have arrived before the block. Otherwise a later false could come from a
    // first load and prove nothing about the change.
    await waitFor(() => expect(team.current.list.data?.items.length).toBeGreaterThan(5));
    await waitFor(() => expect(team.current.person.data?.isActive).toBe(true));
    // The empty search text is left out of the request: only the page and the limit are sent, as
    // strings.
    const list = shift.demo.switches.received.find(({ path }) => path === 'users');
    expect(list?.query).toEqual({ page: '1', limit: '100' });

    await act(() => team.current.block.mutateAsync({ id: cook, blocked: true }));
    await waitFor(() => expect(team.current.person.data?.isActive).toBe(false));
    // Read without waiting: once the record shows the block, the list must show it too.
    const row = team.current.list.data?.items.find(({ id }) => id === cook);
    expect(row?.isActive).toBe(false);

    // Blocking oneself is refused. The expectation sits inside act so that the updates which
    // follow the rejection are handled before the test goes on.
    const me = memberId('duena@boldo.test');
    await act(() =>
      expect(team.current.block.mutateAsync({ id: me, blocked: true })).rejects.toMatchObject({
        errorCode: 'CANNOT_DEACTIVATE_SELF',
      }),
    );
  });

  it('get and lose roles and exceptions, and what they may do follows', async () => {
    const access = use(() => ({
      person: useUser(cook),
      roles: useUserRoles(cook),
      allRoles: useRoles(),
      grants: useEffectivePermissions(cook),
      assign: useAssignUserRole(cook),
      unassign: useUnassignUserRole(cook),
      overrides: useUserOverrides(cook),
      addOverride: useCreateUserOverride(cook),
      removeOverride: useDeleteUserOverride(cook),
    }));
    // Looks at the latest render on each call, so waitFor can poll it. It gives undefined both
    // before the grants have loaded and for a permission not held, which is why the test first
    // waits for KDS_VIEW to appear.
    const branchesOf = (key: string) => access.current.grants.data?.[key]?.branchIds;
    await waitFor(() => expect(branchesOf('KDS_VIEW')).toEqual([BRANCHES.center]));
    const atBeach = { roleId: roleId('Caja'), branchId: BRANCHES.beach };
    // The number of holders as the list of all roles tells it. It goes from 1 to 2 and back to 1,
    // which shows that a change made for one person also reaches the list of roles.
    const cashiers = () =>
      access.current.allRoles.data?.items.find(({ id }) => id === atBeach.roleId)?.userCount;
    await waitFor(() => expect(cashiers()).toBe(1));

    await act(() => access.current.assign.mutateAsync(atBeach));
    await waitFor(() => expect(branchesOf('POS_OPEN_SESSION')).toEqual([BRANCHES.beach]));
    await waitFor(() => expect(access.current.person.data?.roleCount).toBe(2));
    await waitFor(() => expect(cashiers()).toBe(2));
    await act(() => access.current.unassign.mutateAsync(atBeach));
    await waitFor(() => expect(branchesOf('POS_OPEN_SESSION')).toBeUndefined());
    await waitFor(() => expect(cashiers()).toBe(1));
    // Only the role given above was taken: the one the cook had at the start remains.
    expect(access.current.roles.data).toHaveLength(1);

    const input = { permissionId: permissionId('KDS_VIEW'), granted: false };
    // The write may reject when its answer is lost, so the catch accepts either outcome. What
    // counts is that the exception and its effect on the grants are visible as soon as the
    // mutation has settled, hence no waitFor below.
    shift.demo.switches.add({ path: 'users/*/permission-overrides', lose: 'answer' });
    await act(() => access.current.addOverride.mutateAsync(input).catch(() => undefined));
    expect(access.current.overrides.data).toMatchObject([input]);
    expect(branchesOf('KDS_VIEW')).toBeUndefined();

    // The system had sent the request a second time by itself.
    const { state } = shift.demo;
    // The exceptions are put straight into the demo's state, behind the back of the query cache,
    // so the list has to be fetched again before it can show them.
    const member = found(state.members.get(cook), 'the cook');
    addException(state, member, { permission: 'KDS_VIEW', granted: false });
    addException(state, member, { permission: 'CATALOG_VIEW', granted: false });
    const another = { permissionId: permissionId('CATALOG_VIEW') };
    await act(() => access.current.overrides.refetch());
    // KDS_VIEW was added once through the hook and once in the state, yet two entries are
    // expected, not three: the list shows a repeated exception once.
    expect(access.current.overrides.data).toMatchObject([input, another]);
    const [shown] = access.current.overrides.data ?? [];
    await act(() => access.current.removeOverride.mutateAsync(found(shown, 'the exception')));
    // The right comes back only if no denial of KDS_VIEW is left, so removing the one entry shown
    // must deal with its repetition as well. The exception for CATALOG_VIEW has to survive this.
    expect(branchesOf('KDS_VIEW')).toEqual([BRANCHES.center]);
    expect(access.current.overrides.data).toMatchObject([another]);
  });

  it('are told of an invitation that went to a wrong address, and can revoke it', async () => {
    const toast = jest.fn<string, [AddToastOptions]>(() => '');
    setToastAdapter({ add: toast, dismiss: jest.fn() });
    const { state, switches } = shift.demo;
    const invite = use(useCreateTeamInvitation);
    const send = (email: string) =>
      invite.current.mutateAsync({ email, roleId: roleId('Dueño'), expiresInHours: 24 });
    // The first invitation fails for its sender although the demo keeps it: the wrong address is
    // among the open ones further down.
    stumbleAfter(switches, { method: 'POST', path: 'invitations' });
    await act(() => expect(send('ana@gmial.com')).rejects.toThrow());
    switches.clear();
    await act(() => send('ana@gmail.com'));
    // Reads the demo's state and not a query, so it tells what was really revoked. Returning an
    // empty array from flatMap drops a revoked invitation, while an address stays as one item.
    const open = () =>
      [...state.invitations.values()].flatMap(({ email, revokedAt }) => (revokedAt ? [] : email));
    expect(open()).toEqual(expect.arrayContaining(['ana@gmial.com', 'ana@gmail.com']));
    // The toast is picked by the label of its action, so others raised along the way don't matter.
    const notice = toast.mock.calls.find(([{ action }]) => action?.label === 'Anular')?.[0];
    expect(notice?.title).toBe('Hay otra invitación para ana@gmial.com');
    // onPress hands back nothing to wait for here, so the test polls until the wrong address is
    // gone and then checks that the right one was spared.
    act(() => notice?.action?.onPress());
    await waitFor(() => expect(open()).not.toContain('ana@gmial.com'));
    expect(open()).toContain('ana@gmail.com');
  });

  // These values and the table below are built while the tests are being collected, before any
  // shift exists. The rows therefore carry functions that call the hooks later, inside a render.
  const right = permissionId('CATALOG_EDIT_PRODUCT');
  const ownRole = { roleId: roleId('Caja'), branchId: BRANCHES.beach };
  // Both rows run the same story. The path is what is read and held back, and look names the later
  // check: for a right it equals the path, for a role it also names the role and the branch.
  it.each([
    {
      what: 'right of their role',
      path: `roles/${ownRole.roleId}/permissions`,
      look: `roles/${ownRole.roleId}/permissions`,
      useGive: () => useSetRolePermissions(ownRole.roleId),
      given: { [right]: true },
      useTake: () => useRemoveRolePermission(ownRole.roleId),
      taken: right,
    },
    {
      what: 'role',
      path: `users/${cook}/roles`,
      look: `users/${cook}/roles/${ownRole.roleId}/${ownRole.branchId}`,
      useGive: () => useAssignUserRole(cook),
      given: ownRole,
      useTake: () => useUnassignUserRole(cook),
      taken: ownRole,
    },
  ])(
    'keep no $what that was taken from them, though an earlier change arrives late',
    async (row) => {
      const { demo } = shift;
      // The hooks of the two rows take different inputs, so both are cast to one common type that
      // the shared body can call.
      const access = use(() => ({
        give: row.useGive() as UseMutationResult<unknown, Error, unknown>,
        take: row.useTake() as UseMutationResult<unknown, Error, unknown>,
      }));
      // Asks the backend directly, past the query cache, so the comparisons tell what is really
      // held.
      const held = () => apiClient.get(row.path).json<unknown[]>();
      const before = await held();
      let arrive = () => {};
      // The resolver is taken out of the promise so that the test itself decides when the delayed
      // write goes through.
      const arrives = new Promise<void>((resolve) => {
        arrive = resolve;
      });
      // Only writes wait. If reads of this path were held back too, held() would hang until
      // arrive() is called.
      demo.switches.add({ path: row.path, arrives, when: ({ method }) => method !== 'GET' });
      await act(() => access.current.give.mutateAsync(row.given));
      await act(() => access.current.take.mutateAsync(row.taken));
      // Giving has settled for the caller but has not taken effect yet, so after the taking the
      // list is still the one from the start.
      expect(await held()).toEqual(before);
      arrive();
      // Now the earlier change lands after the later one and adds one entry too many. The look
      // that follows must notice this and take it away again.
      await waitFor(async () => expect(await held()).toHaveLength(before.length + 1));
      await act(() => finishLook(lateLook(row.look)));
      expect(await held()).toEqual(before);
    },
  );
});
