import type { State } from '#demo/state';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { startTestShift } from '../startTestShift';
import { createAskedRights } from './askedRights';
import { createNameFilter } from './createNameFilter';
import type { Place } from './Place';
import { createRightsTable, type Role } from './rightsTable';
import { FRIDAY_NOON, startLunch } from './startLunch';
import { takeEachRight } from './takeEachRight';
import { createVisitor } from './visitor';

const PEOPLE = Object.entries({
  owner: 'duena@boldo.test',
  manager: 'encargada@boldo.test',
  cashier: 'caja@boldo.test',
  waiter: 'garzon@boldo.test',
  cook: 'cocina@boldo.test',
}) as [Role, string][];

/**
 * The table beside each test says who finds what on pages and sheets: actions, and in quotes what they read.
 * After an arrow stand the rights without which an owner doesn't find it; after a title, those that open the
 * page. "…" is a name, a sum or a time of the sample restaurant. After a change that is meant, write it anew
 * with `npx jest tests/rights -u` and read what has changed.
 */
export function testRights(placesOf: (state: State) => readonly Place[]) {
  // Refusals are written there, too.
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();

  test('everybody finds what they may do, and nothing else', async () => {
    // Requests take real time.
    const doNotFake = ['nextTick', 'setImmediate', 'queueMicrotask', 'performance'] as const;
    jest.useFakeTimers({ now: FRIDAY_NOON, doNotFake: [...doNotFake] });
    const shift = await startTestShift();
    setPermissionEnforcement(true);
    await startLunch(shift.demo);
    const places = placesOf(shift.demo.state);
    const table = createRightsTable(places);
    const { visit, read, leave } = createVisitor(shift, createNameFilter(shift.demo.state));

    for (const [role, email] of PEOPLE) {
      leave();
      await shift.handOver(email);
      const rights = createAskedRights();
      for (const place of places) {
        let openers: PermissionKey[] = [];
        for (const sheet of [undefined, ...(place.sheets ?? [])]) {
          const key = sheet ?? place;
          leave();
          rights.without([]);
          const all = await visit(place, sheet);
          if (!all && role === 'owner')
            throw new Error(`Nothing opens ${place.name}: ${sheet?.name}`);
          if (!all) continue;
          table.found(key, role, all);
          if (role !== 'owner') continue;
          const closing = await takeEachRight({
            rights,
            except: openers,
            all,
            read,
            reopen: () => visit(place, sheet),
            tell: (right, names) => table.hangsOn(key, right, names),
          });
          if (!sheet) openers = closing;
        }
      }
    }
    leave();
    await shift.end();
    expect(table.toString()).toMatchSnapshot();
    // Minutes alone, and many times that on a busy machine. A page that hangs tells so much earlier.
  }, 3_600_000);
}
