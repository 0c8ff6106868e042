import { found } from '#demo/engine/refusal';
import { addException, assignmentsOf, giveRole, takeRole } from '#demo/flows/teamAccess';
import { BRANCHES } from '#demo/seed/businesses';
import { memberId } from '#demo/seed/people';
import { roleId } from '#demo/seed/roles';
import { expect, storeSession, switchAwayAndBack, test } from '../fixtures';
import { readOfferedActions } from './offeredActions';
import { FRIDAY_NOON, type Place, placesOf, type Sheet, type Staff, startLunch } from './places';
import { createRightsTable } from './rightsTable';

const OWNER = 'duena@boldo.test';
const STAFF = Object.entries({
  cashier: 'caja@boldo.test',
  waiter: 'garzon@boldo.test',
  cook: 'cocina@boldo.test',
}) as [Staff, string][];

const HOW_TO_UPDATE = `People find other actions than the table says. If they should, write it anew and read what changed:
  npx playwright test -c e2e/playwright.config.ts --project=tablet rights --update-snapshots
`;

for (const part of ['daily', 'goods', 'office'] as const) {
  test(`everybody finds the actions that they may take, and no others: ${part}`, async ({
    page,
    demo,
  }) => {
    // Twenty pages and sheets, each in several hands.
    test.slow();
    await page.clock.install({ time: FRIDAY_NOON });
    await startLunch(demo);
    const { state } = demo;
    const owner = found(state.members.get(memberId(OWNER)), 'the owner');
    const places = placesOf(state)[part];
    const table = createRightsTable(places);
    const offered = readOfferedActions(page, demo);

    async function signIn(email: string) {
      await storeSession(page, demo, email);
      await page.goto('/account');
      await offered.here();
    }

    /** The page in front follows what the owner may do from now on. */
    async function readGrants(path: string) {
      const answer = page.waitForResponse('**/auth/me/permissions');
      await switchAwayAndBack(page);
      await answer;
      return offered.here(path);
    }

    async function takeEachRight(asker: Place | Sheet, path: string) {
      let isThere = true;
      for (const permission of asker.asks ?? []) {
        const exception = addException(state, owner, { permission, granted: false });
        const left = await readGrants(path);
        state.permissionOverrides.delete(exception.id);
        table.without(asker, permission, left ?? []);
        isThere = left !== null;
      }
      if (asker.asks) await readGrants(path);
      if (!isThere) await offered.goTo(path);
    }

    function become(role: string, branchId: string | null) {
      for (const assignment of assignmentsOf(state, owner)) takeRole(state, owner, assignment);
      giveRole(state, owner, found(state.roles.get(roleId(role)), role), branchId);
    }

    async function lookAround(place: Place, role: 'manager' | Staff, actions: string[] | null) {
      if (!actions) return;
      table.add(place, role, actions);
      for (const sheet of place.sheets ?? []) {
        const inSheet = await offered.open(sheet);
        if (!inSheet) continue;
        table.add(sheet, role, inSheet);
        await offered.close(sheet);
      }
    }

    await signIn(OWNER);
    for (const place of places) {
      const { path, sheets = [] } = place;
      table.add(place, 'owner', (await offered.goTo(path)) ?? []);
      await takeEachRight(place, path);
      for (const sheet of sheets) {
        table.add(sheet, 'owner', (await offered.open(sheet)) ?? []);
        await takeEachRight(sheet, path);
        await offered.close(sheet);
      }
      // The same page in other hands takes a quarter of the time of a new one.
      become('Encargado', BRANCHES.center);
      await lookAround(place, 'manager', await readGrants(path));
      become('Dueño', null);
      await readGrants(path);
    }

    // What these may do hangs on who they are, too: a waiter may not take money.
    for (const [role, email] of STAFF) {
      const theirs = places.filter(({ staff }) => staff?.includes(role));
      if (theirs.length > 0) await signIn(email);
      for (const place of theirs) {
        await lookAround(place, role, await offered.goTo(place.path));
      }
    }
    expect(table.toString(), HOW_TO_UPDATE).toMatchSnapshot(`${part}.txt`);
  });
}
