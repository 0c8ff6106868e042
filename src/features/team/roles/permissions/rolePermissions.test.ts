/*
 * Tests the pure matrix functions first, then the hook that changes a role, against a demo backend
 * whose state the tests read and alter directly. Changing that state behind the hook's back plays
 * the part of another device. The second group opens the matrix through openMatrix, presses
 * through `change` or `begin`, and compares what the backend holds with what the hook shows.
 * Toasts are caught by an adapter, so that messages and undo offers can be checked.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { permissionId, permissionView } from '#demo/records/permissions';
import { BRANCHES } from '#demo/seed/businesses';
import { roleId } from '#demo/seed/roles';
import { collectUndo } from '#tests/collectUndo';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { PERMISSIONS, type PermissionKey } from '@/core/permissions/permissionKeys';
import { changeBranch } from '@/core/session/changeBranch';
import { runClearUserHooks } from '@/core/session/clearUserHooks';
import type { Permission } from '@/domain/people/permissions/permissionCatalog';
import { matrixApps, matrixEntries } from './roleMatrix';
import { useRolePermissionMatrix } from './useRolePermissionMatrix';

const viewOf = (key: PermissionKey) => permissionView(key) as Permission;

describe('the matrix', () => {
  const catalog = Object.values(PERMISSIONS).map(viewOf);
  // Runs both steps as the page needs them, from held keys and a search to the areas.
  const appsOf = (held: PermissionKey[], search = '') =>
    matrixApps(matrixEntries(catalog, held.map(viewOf)), search);

  it('shows and counts what another permission includes, and says which', () => {
    // Skips the first area, sales, and takes the second, the catalog.
    const [, products] = appsOf(['CATALOG_EDIT_PRODUCT', 'CATALOG_DELETE_PRODUCT']);
    // Three are active though two are held: CATALOG_VIEW comes with editing products.
    expect(products).toMatchObject({ activeCount: 3, total: 9, matches: false });
    const entries = products?.groups.flatMap(({ perms }) => perms) ?? [];
    const read = entries.find(({ perm }) => perm.key === 'CATALOG_VIEW');
    expect(read).toMatchObject({ checked: false, impliedByLabel: 'Editar productos' });

    // With CATALOG_VIEW held itself, it counts once and carries no note about being included.
    const [, held] = appsOf(['CATALOG_EDIT_PRODUCT', 'CATALOG_VIEW']);
    expect(held?.activeCount).toBe(2);
    expect(JSON.stringify(held)).not.toContain('impliedByLabel');
  });

  it('lists areas, then modules, then what lies within them, then keys', () => {
    const apps = appsOf([]);
    expect(apps.map(({ app }) => app.id).slice(0, 3)).toEqual(['ventas', 'catalogo', 'inventario']);
    expect(apps[0]?.groups.map(({ label }) => label)).toEqual(['Punto de Venta', 'Caja', 'Mesas']);
    const team = apps.find(({ app }) => app.id === 'equipo');
    expect(team?.groups.map(({ label }) => label)).toEqual([
      'Turnos del Personal',
      'Usuarios',
      'Roles y Permisos',
      'Invitaciones',
    ]);
  });

  // The first search has spaces and capitals and hits labels, the second hits keys by their
  // beginning, and the third finds nothing.
  it.each([
    ['  REEMBOLSOS ', ['POS_REFUND', 'POS_VIEW_REFUNDS']],
    ['kds_', ['KDS_MARK_READY', 'KDS_VIEW']],
    ['super_admin', []],
  ])('finds by label and key: "%s"', (search, keys) => {
    const found = appsOf([], search).flatMap(({ groups }) => groups.flatMap(({ perms }) => perms));
    expect(found.map(({ perm }) => perm.key)).toEqual(keys);
  });
});

describe('changes to a role', () => {
  const cashier = roleId('Caja');
  const notices: string[] = [];
  let shift: Awaited<ReturnType<typeof startTestShift>>;

  beforeEach(async () => {
    jest.spyOn(console, 'error').mockReturnValue();
    notices.length = 0;
    // push returns the new length, which as a string gives each toast an id of its own.
    setToastAdapter({ add: ({ title }) => String(notices.push(title)) });
    shift = await startTestShift();
  });
  afterEach(() => shift.end());

  // What the backend has stored, not what the hook believes.
  const held = () => shift.demo.state.roles.get(cashier)?.permissions ?? [];
  /** As a colleague does on another device. */
  function takeAway(permission: PermissionKey) {
    const role = found(shift.demo.state.roles.get(cashier), 'the role');
    role.permissions = held().filter((key) => key !== permission);
  }

  async function openMatrix() {
    const { result } = renderHook(() => useRolePermissionMatrix(cashier, false), {
      wrapper: shift.wrapper,
    });
    await waitFor(() => expect(result.current.isLoading).toBe(false));
    // Reads the hook's latest result at each call, so the same function shows the state before and
    // after a change.
    const entriesOf = (id: string) =>
      result.current.apps.find(({ app }) => app.id === id)?.groups.flatMap(({ perms }) => perms) ??
      [];
    type Act = (matrix: typeof result.current) => void;
    // Starts a change without waiting for its requests to end, for tests that step in while one is
    // under way.
    const begin = (press: Act) => act(async () => press(result.current));
    /** Lasts until all that was begun has ended and shows. */
    async function change(press: Act) {
      await begin(press);
      await waitFor(() => expect(result.current.changing.size).toBe(0));
    }
    return { entriesOf, begin, change };
  }

  it('don’t bring back what was taken away meanwhile, however quickly they follow', async () => {
    const { entriesOf, change } = await openMatrix();
    // Taken away after the matrix was loaded, so the hook's list still contains it. Writing that
    // list back would restore it.
    takeAway('POS_CASH_IN');
    // Three presses in one go, without waiting in between; the later ones must not undo the
    // earlier.
    await change((matrix) => {
      matrix.toggle(permissionId('POS_CREATE_ORDER'), false);
      matrix.setMany(entriesOf('kds'), true);
      matrix.setMany(entriesOf('catalogo'), true);
    });
    expect(held()).toEqual(expect.arrayContaining(['KDS_VIEW', 'CATALOG_DELETE_PRODUCT']));
    expect(held()).not.toContain('POS_CASH_IN');
    expect(held()).not.toContain('POS_CREATE_ORDER');
    // Two notices for three presses: the two whole areas report success, the single switch stays
    // silent.
    expect(notices).toEqual(['Permisos actualizados', 'Permisos actualizados']);

    await change((matrix) => matrix.setMany(entriesOf('catalogo'), false));
    expect(entriesOf('catalogo').filter(({ checked }) => checked)).toEqual([]);
    expect(held()).toContain('KDS_VIEW');

    // What another permission includes goes with that one.
    await change((matrix) => matrix.toggle(permissionId('CATALOG_EDIT_PRODUCT'), true));
    // CATALOG_VIEW is in the area but already comes with CATALOG_EDIT_PRODUCT, so it must not be
    // stored as held.
    await change((matrix) => matrix.setMany(entriesOf('catalogo'), true));
    expect(held()).toContain('CATALOG_DELETE_PRODUCT');
    expect(held()).not.toContain('CATALOG_VIEW');
  });

  it.each([true, false])(
    'of a whole area are taken back without touching what they left alone: all on is %s',
    async (on) => {
      const undo = collectUndo();
      const { entriesOf, change } = await openMatrix();
      takeAway('POS_CASH_IN');
      // Copied before sorting, since sort works in place, and taken after takeAway: undoing must
      // lead back here and not to the older list the hook has loaded.
      const before = [...held()].sort();
      await change((matrix) => matrix.setMany(entriesOf('ventas'), on));
      // When all is switched on, the permission taken away is given anew; when all is switched
      // off, both are gone.
      expect(held().includes('POS_CASH_IN')).toBe(on);
      expect(held().includes('POS_CREATE_ORDER')).toBe(on);

      // Without a network at first, it is offered again.
      shift.demo.switches.add({ path: 'roles/*/permissions', answer: { status: 422 } });
      // This undo meets the 422 and must leave the role different from before. The second one,
      // offered after the failure, succeeds.
      await change(undo);
      expect([...held()].sort()).not.toEqual(before);
      await change(undo);
      expect([...held()].sort()).toEqual(before);
    },
  );

  it('of a whole area that were mended by another tap are taken back together, and only there', async () => {
    // Stands for the notices on screen, by id. A notice with the same dedupeKey replaces the
    // earlier one.
    const offered = new Map<string, AddToastOptions>();
    // Presses the undo of one area's notice and removes it. If no such notice is there, nothing
    // happens.
    const press = (area: string) => () => {
      const key = `permissions ${cashier} ${area}`;
      offered.get(key)?.action?.onPress();
      offered.delete(key);
    };
    setToastAdapter({
      add(notice) {
        const id = notice.dedupeKey ?? notice.title;
        offered.set(id, notice);
        return id;
      },
      dismiss: (id) => offered.delete(id),
      isShown: (id) => offered.has(id),
    });
    const { entriesOf, change } = await openMatrix();
    const before = [...held()].sort();
    await change((matrix) => matrix.setMany(entriesOf('ventas'), false));
    await change((matrix) => matrix.setMany(entriesOf('kds'), true));
    await change((matrix) => matrix.setMany(entriesOf('ventas'), true));
    // Three changes leave two offers, because the second change to sales took the place of the
    // first under the same key.
    expect(offered.size).toBe(2);
    // This single undo covers switching sales off and on again. The change to the other area, made
    // in between, must survive it.
    await change(press('ventas'));
    expect(held()).toContain('KDS_MARK_READY');
    await change(press('kds'));
    expect([...held()].sort()).toEqual(before);

    // What a search has found is a choice of its own.
    await change((matrix) => matrix.setSearch('POS_CREATE_ORDER'));
    await change((matrix) => matrix.setMany(entriesOf('ventas'), false));
    await change((matrix) => matrix.setSearch('POS_REFUND'));
    await change((matrix) => matrix.setMany(entriesOf('ventas'), true));
    // The search term is part of the key, so this undoes only what was switched on for POS_REFUND.
    await change(press('ventas POS_REFUND'));
    // No offer is left under the plain area key, so this press does nothing and POS_CREATE_ORDER
    // stays off.
    await change(press('ventas'));
    expect(held()).not.toContain('POS_CREATE_ORDER');
    await change((matrix) => matrix.setSearch(''));

    // Leaves a new undo offer open, besides the one from the POS_CREATE_ORDER search. Clearing the
    // user must remove both, leaving just the notice that something was restored.
    await change((matrix) => matrix.setMany(entriesOf('ventas'), false));
    act(() => runClearUserHooks());
    expect([...offered.keys()]).toEqual(['Permisos restaurados']);
  });

  it('begin with the newest list also when another branch is chosen at that moment', async () => {
    const { entriesOf, begin } = await openMatrix();
    takeAway('POS_CASH_IN');
    // Discards the calls made while opening, so that the GET awaited below is one the change
    // itself makes.
    shift.takeCalls();
    shift.demo.switches.add({ path: 'roles/*/permissions', delayMs: 500 });
    // `change` would wait until everything has ended, but the branch must switch while the delayed
    // request is still open.
    await begin((matrix) => matrix.setMany(entriesOf('kds'), true));
    await waitFor(() => expect(shift.takeCalls()).toContain(`GET roles/${cashier}/permissions`));
    await act(() => changeBranch(BRANCHES.beach));
    await waitFor(() => expect(notices).toEqual(['Permisos actualizados']));
    expect(held()).toContain('KDS_VIEW');
    // The list loaded at opening still had this permission, so its absence shows that the change
    // started from the newly read one.
    expect(held()).not.toContain('POS_CASH_IN');
  });

  it('are done and shown also when their answers are lost, and a refusal is told', async () => {
    const { entriesOf, change } = await openMatrix();
    const isOn = (key: PermissionKey) =>
      entriesOf('ventas').find(({ perm }) => perm.key === key)?.checked;
    const turn = (key: PermissionKey, on: boolean) =>
      change((matrix) => matrix.toggle(permissionId(key), on));
    // The backend carries out the request but its reply never arrives. The hook must still end up
    // showing the permission as on.
    shift.demo.switches.add({ path: 'roles/*/permissions', method: 'POST', lose: 'answer' });
    await turn('POS_REFUND', true);
    expect(isOn('POS_REFUND')).toBe(true);
    // Giving posts to the role's list, while taking away deletes one permission under it, hence
    // the longer path.
    shift.demo.switches.add({ path: 'roles/*/permissions/*', method: 'DELETE', lose: 'answer' });
    await turn('POS_REFUND', false);
    expect(isOn('POS_REFUND')).toBe(false);
    // Neither lost answer may be reported as an error, because both changes took effect.
    expect(notices).toEqual([]);

    shift.demo.switches.add({
      path: 'roles/*/permissions',
      method: 'POST',
      answer: { status: 403, body: { errorCode: 'PERMISSION_ESCALATION_DENIED' } },
    });
    await turn('POS_REFUND', true);
    // After a refusal the switch must show what the backend holds, not what was pressed.
    expect(isOn('POS_REFUND')).toBe(false);
    expect(notices).toEqual(['No podés otorgar ese acceso']);
  });
});
