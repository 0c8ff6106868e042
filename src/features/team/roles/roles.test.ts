/*
 * These tests drive the role form and the role lists against a demo of the server, then check both
 * what the app shows and what the demo has stored. Each test gets its own shift, whose wrapper is
 * given to every hook rendered, so a list read before a form is opened also shows what that form
 * writes. The last two tests render nothing: one asks the demo what a member may do as its clock
 * moves on, the other calls the plain role functions.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { addException, grantsOf } from '#demo/flows/teamAccess';
import { BRANCHES } from '#demo/seed/businesses';
import { memberId } from '#demo/seed/people';
import { roleId } from '#demo/seed/roles';
import { startTestShift } from '#tests/startTestShift';
import { assignableRolesFor, type Role, roleScopeLabel } from '@/domain/people/roles/role';
import { useAssignableRoles, useRoles } from '@/domain/people/roles/roleQueries';
import { useRoleForm } from './useRoleForm';

/**
 * Set anew before each test, so the helpers below must read it when they are called, not when the
 * file loads.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
const onClose = jest.fn();

beforeEach(async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  // The mock is shared by the tests: a call left over from the one before would let waitFor pass
  // at once.
  onClose.mockReset();
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Hands out functions, not arrays: each call reads result.current again and so sees what a later
 * write has changed.
 */
async function readRoles() {
  const { result } = renderHook(() => ({ all: useRoles(), mine: useAssignableRoles() }), {
    wrapper: shift.wrapper,
  });
  // While the first list is missing, && gives its undefined, and afterwards the data of the
  // second, so this waits for both.
  await waitFor(() => expect(result.current.all.data && result.current.mine.data).toBeDefined());
  return {
    names: () => result.current.all.data?.items.map(({ name }) => name),
    assignable: () => result.current.mine.data?.map(({ name }) => name),
    named: (name: string) => result.current.all.data?.items.find((role) => role.name === name),
  };
}

const openForm = (role?: Role) =>
  renderHook(() => useRoleForm(role, onClose), { wrapper: shift.wrapper }).result;

test('a new role is made once, and shows wherever roles are chosen when its sheet closes', async () => {
  const roles = await readRoles();
  const form = openForm();
  act(() => form.current.change({ name: '   ' }));
  act(() => form.current.submit());
  expect(form.current.failure?.title).toBe('El nombre es obligatorio.');

  act(() => form.current.change({ name: ' Barra ', description: '  ' }));
  // The answer gets lost on its way back, so the form can't learn from it that the role was made.
  // A plain second try would leave two of them.
  shift.demo.switches.add({ method: 'POST', path: 'roles', lose: 'answer' });
  act(() => form.current.submit());
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  // Nothing is awaited between the closing and these reads: both lists must be up to date by the
  // time onClose is called.
  expect(roles.names()?.filter((name) => name === 'Barra')).toHaveLength(1);
  expect(roles.assignable()).toContain('Barra');
  // This takes the first POST, so a blank name sent earlier would show up here. The name arrives
  // trimmed, and the blank description of a new role isn't sent.
  const creation = shift.demo.switches.received.find(({ method }) => method === 'POST');
  expect(creation?.body).toEqual({ name: 'Barra', scope: 'TENANT' });
});

test('a description can be emptied, and who held a deleted role loses what it gave', async () => {
  const roles = await readRoles();
  const { state } = shift.demo;
  // The text is put straight into the stored role after the list was read, so the form has to be
  // given it by hand below.
  const stored = found(state.roles.get(roleId('Caja')), 'the role');
  stored.description = 'Cobra y cierra';
  const form = openForm({ ...found(roles.named('Caja'), 'Caja'), description: 'Cobra y cierra' });
  act(() => form.current.change({ description: '' }));
  act(() => form.current.submit());
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(stored.description).toBeNull();

  const cashier = found(state.members.get(memberId('caja@boldo.test')), 'the cashier');
  expect(grantsOf(shift.demo, cashier).POS_OPEN_SESSION?.branchIds).toEqual([BRANCHES.center]);
  act(() => form.current.remove());
  await waitFor(() => expect(roles.names()).not.toContain('Caja'));
  // Nothing at all is left, so whatever the cashier could do came from this role.
  expect(grantsOf(shift.demo, cashier)).toEqual({});
});

test('grants add up from roles, what they include, and exceptions while they last', () => {
  const { state, clock } = shift.demo;
  const cook = found(state.members.get(memberId('cocina@boldo.test')), 'the cook');
  const may = () => grantsOf(shift.demo, cook);
  // Both exceptions last 60 seconds by the demo's clock, which is later set 61 seconds ahead, just
  // past their end.
  const expiresAt = new Date(clock.now().getTime() + 60_000).toISOString();
  addException(state, cook, { permission: 'INVENTORY_ADJUST', granted: true, expiresAt });
  addException(state, cook, {
    permission: 'KDS_VIEW',
    granted: false,
    branchId: BRANCHES.center,
    expiresAt,
  });
  // INVENTORY_ADJUST was granted, and it brings INVENTORY_VIEW along. No branch was named, so the
  // list of branches is empty.
  expect(may().INVENTORY_VIEW).toEqual({ scope: 'TENANT_ONLY', branchIds: [] });
  // The cook has this for the centre alone, as the last line shows, so refusing it there removes
  // the whole entry.
  expect(may().KDS_VIEW).toBeUndefined();
  clock.set(new Date(clock.now().getTime() + 61_000));
  expect(may().INVENTORY_VIEW).toBeUndefined();
  expect(may().KDS_VIEW?.branchIds).toEqual([BRANCHES.center]);
});

test('a role of one branch can be given again for another one', () => {
  const role = (id: string, scope: Role['scope']): Role => ({
    id,
    name: id,
    scope,
    isSystem: false,
    hierarchyLevel: 1,
  });
  const roles = [role('dueño', 'TENANT'), role('caja', 'BRANCH'), role('auditor', 'TENANT')];
  const held = [{ roleId: 'dueño' }, { roleId: 'caja' }];
  // Both dueño and caja are held, but a TENANT role can't be given twice, while a BRANCH role
  // stays on offer.
  expect(assignableRolesFor(roles, held).map(({ id }) => id)).toEqual(['caja', 'auditor']);
  expect(assignableRolesFor(roles, [])).toEqual(roles);
  // A scope without a label of its own is shown as it came.
  expect([roleScopeLabel('BRANCH'), roleScopeLabel('PLANET')]).toEqual(['Por sucursal', 'PLANET']);
});
