/*
 * Checks what a manager may change about colleagues, and what such changes do to their shifts,
 * deliveries and user type. One demo server is started for the whole file, and its state is reset
 * before each test. Most tests send a change over HTTP through the change helper and then compare
 * its answer or look straight into demo.state. The last one skips HTTP and calls the role
 * functions directly.
 */
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { found } from '../engine/refusal';
import { permissionId } from '../records/permissions';
import { BRANCHES } from '../seed/businesses';
import { memberId, SAMPLE_PASSWORD } from '../seed/people';
import { roleId } from '../seed/roles';
import { type Demo, startDemo } from '../startDemo';
import { put } from '../state';
import { addException, assignmentsOf, giveRole, takeRole } from './teamAccess';

/**
 * The manager gets these as exceptions before each test, so that a refusal comes from whom or what
 * she changes and not from lacking the right to the route.
 */
const RIGHTS: PermissionKey[] = [
  'USERS_EDIT',
  'USERS_ASSIGN_ROLES',
  'USERS_MANAGE_PIN',
  'USERS_MANAGE_PERMISSIONS',
];

let demo: Demo;
beforeAll(async () => {
  demo = await startDemo();
});
afterAll(() => demo.close());

beforeEach(() => {
  demo.reset();
  // Comes after the reset, so that each test starts from the same seed plus the same four
  // exceptions. They hold at the center branch only, which is also the branch that change sends in
  // its header.
  const manager = found(demo.state.members.get(memberId('encargada@boldo.test')), 'the manager');
  for (const permission of RIGHTS) {
    addException(demo.state, manager, { permission, granted: true, branchId: BRANCHES.center });
  }
});

/** What came of a manager's change: why it was refused, or "done". */
async function change(email: string, path: string, body?: object, method = 'POST') {
  const send = async (to: string, how: string, content?: object, token = '') => {
    const response = await fetch(`${demo.apiUrl}/${to}`, {
      method: how,
      headers: { Authorization: `Bearer ${token}`, 'X-Branch-Id': BRANCHES.center },
      body: content && JSON.stringify(content),
    });
    // A 204 has an empty body, on which JSON.parse would throw; it is read as an empty object and
    // so ends up as "done".
    return JSON.parse((await response.text()) || '{}');
  };
  // Signs in anew for every change, so no token is carried over a reset.
  const credentials = { email: 'encargada@boldo.test', password: SAMPLE_PASSWORD };
  const { accessToken } = await send('auth/login', 'POST', credentials);
  const answer = await send(`users/${memberId(email)}/${path}`, method, body, accessToken);
  // A refusal with a code is told by that code, one without by its status. A success such as { id
  // } has neither and becomes "done".
  return answer.errorCode ?? answer.statusCode ?? 'done';
}

/**
 * Without a branch, JSON.stringify drops the key, and the exception is then meant for all
 * branches.
 */
const exception = (permission: PermissionKey, granted: boolean, branchId?: string) => ({
  permissionId: permissionId(permission),
  granted,
  branchId,
});

const [OWNER, CASHIER] = ['duena@boldo.test', 'caja@boldo.test'];
const NO = 'PERMISSION_ESCALATION_DENIED';

// Each row holds the title, the expected outcome, whose access is changed, the path, the body and
// the method. An undefined body falls back to {} and a missing method to POST. The two POS_REFUND
// rows for the cashier differ only in the branch: the manager may pass the right on where she has
// it, but not everywhere.
test.each<[string, string, string, string, object?, string?]>([
  ['the code of the owner', NO, OWNER, 'pin', { pin: '1111' }],
  ['the code of a cashier', 'done', CASHIER, 'pin', { pin: '1111' }],
  ['the access of the owner', NO, OWNER, 'block', undefined, 'PATCH'],
  ['the roles of the owner', NO, OWNER, 'roles', { roleId: roleId('Caja') }],
  [
    'what the owner may do',
    NO,
    OWNER,
    'permission-overrides',
    exception('POS_REFUND', false, BRANCHES.center),
  ],
  [
    'what she may do herself',
    'done',
    CASHIER,
    'permission-overrides',
    exception('POS_REFUND', true, BRANCHES.center),
  ],
  [
    'what she may do here only, for all branches',
    NO,
    CASHIER,
    'permission-overrides',
    exception('POS_REFUND', true),
  ],
  [
    'what she may not do',
    NO,
    CASHIER,
    'permission-overrides',
    exception('POS_OVERRIDE_PRICE', true, BRANCHES.center),
  ],
])('a manager changes %s: %s', async (_what, expected, email, path, body = {}, method = 'POST') => {
  expect(await change(email, path, body, method)).toBe(expected);
});

it('ends the shift of somebody who can end none any more', async () => {
  const waiter = memberId('garzon@boldo.test');
  const isAtWork = () =>
    [...demo.state.staffShifts.values()].some(
      ({ userId, status }) => userId === waiter && status === 'ACTIVE',
    );
  // Makes sure that the seed has the waiter at work; otherwise the last check would pass without
  // the block doing anything.
  expect(isAtWork()).toBe(true);
  expect(await change('garzon@boldo.test', 'block', undefined, 'PATCH')).toBe('done');
  expect(isAtWork()).toBe(false);
});

test('whoever has the role for it is offered deliveries', async () => {
  // A function, so that every check looks the courier up again after the change.
  const courier = () => [...demo.state.couriers.values()].find(({ email }) => email === CASHIER);
  expect(courier()).toBeUndefined();
  const [role, branchId] = [roleId('Repartidor'), BRANCHES.center];
  await change(CASHIER, 'roles', { roleId: role, branchId });
  expect(courier()).toMatchObject({ branchId, status: 'AVAILABLE' });
  await change(CASHIER, `roles/${role}?branchId=${branchId}`, undefined, 'DELETE');
  // Losing the role keeps the courier's record and only takes it out of service.
  expect(courier()?.status).toBe('OFFLINE');
});

/** Roles of the business's own, by what they allow. */
const OWN_ROLES: Record<string, PermissionKey[]> = {
  'Jefa de salón': ['BRANCH_SETTINGS_EDIT', 'POS_CREATE_ORDER'],
  Turno: ['POS_OPEN_SESSION', 'POS_CREATE_ORDER'],
  Terraza: ['POS_CREATE_ORDER', 'KDS_VIEW'],
  Contadora: ['POS_VIEW_REPORTS'],
};

// The order of the roles must not matter: in the second row the deciding role stands between two
// others, so taking simply the first or the last one would fail.
test.each([
  ['CASHIER', ['Caja']],
  ['BRANCH_MANAGER', ['Garzón', 'Encargado', 'Caja']],
  ['ADMIN', ['Encargado', 'Dueño']],
  ['MANAGER', ['Caja', 'Jefa de salón']],
  ['CASHIER', ['Turno', 'Cocina']],
  ['WAITER', ['Terraza', 'Contadora']],
  ['MANAGER', ['Contadora']],
])('somebody works as %s by the roles %j, whatever they were before', (userType, names) => {
  const { state } = demo;
  const member = found(state.members.get(memberId('garzon@boldo.test')), 'the waitress');
  // Noted before any new role is given, so that the loop at the end takes away the old ones only.
  const before = assignmentsOf(state, member);
  for (const name of names) {
    const known = found(state.roles.get(roleId('Caja')), 'a role');
    const permissions = OWN_ROLES[name];
    // A role of the business's own is a copy of "Caja" with another id, name and permissions, so
    // its user type has to follow from the permissions. The other names are looked up in the seed.
    const role = permissions
      ? put(state.roles, { ...known, id: name, name, permissions })
      : state.roles.get(roleId(name));
    giveRole(state, member, found(role, name), null);
  }
  // The old roles go last, so the member is never without one, and the type has to be right after
  // removals as well as additions.
  for (const assignment of before) takeRole(state, member, assignment);
  expect(member.userType).toBe(userType);
});
