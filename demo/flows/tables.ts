/*
 * Serves the dining tables of a business: a shared collection supplies the ordinary routes, and
 * separate handlers cover the floor plan, merging, status, QR codes and restoring. Those handlers
 * look up the stored row, make their checks, change the row in place and answer with a trimmed
 * copy. Deletion is a mark, `deletedAt`, on a row that stays, so restoring looks a table up
 * differently from the other handlers.
 */
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { addCollection } from '../engine/collection';
import { recordAsked } from '../engine/recordHere';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import type { DiningTable } from '../records/sales';
import { rowsOf, type State } from '../state';
import { openAccountAt, openOrdersAt } from './orderBook';
import { giveCode } from './qrPoints';
import { visitAt } from './tableVisits';

/**
 * Trimming comes before the length check, so a code of blanks is refused and "T1 " is read as
 * "T1". Unknown keys are refused too.
 */
const input = z.strictObject({
  code: z.string().trim().min(1),
  seats: z.int().min(1).optional(),
  area: z.string().nullable().optional(),
  isActive: z.boolean().optional(),
  locationId: z.string().optional(),
});
const positions = z.strictObject({
  positions: z.array(
    z.strictObject({ id: z.string(), positionX: z.number(), positionY: z.number() }),
  ),
});
const status = z.strictObject({
  status: z.enum(['AVAILABLE', 'OCCUPIED', 'RESERVED', 'CLEANING']),
});

const tableView = ({ tenantId, deletedAt, ...table }: DiningTable) => table;

/**
 * A code must be unique among the undeleted tables of one location. The table's own row is
 * skipped, or saving it with its code unchanged would be refused. The comparison is exact, so "a1"
 * and "A1" are different codes.
 */
function refuseTakenCode({ id, tenantId, locationId, code }: DiningTable, state: State): void {
  const isTaken = rowsOf(state.tables, tenantId).some(
    (table) =>
      table.id !== id && !table.deletedAt && table.locationId === locationId && table.code === code,
  );
  if (isTaken) throw new Refusal(409, 'DINING_TABLE_CODE_DUPLICATE', 'Ya hay una mesa así.');
}

export const tables: Flow = (api, service) => {
  // Also finds deleted tables. Leaving out `id`, or passing undefined, falls back to the id in the
  // path.
  const storedTable = (c: Request, id = c.req.param('id') ?? ''): DiningTable =>
    recordAsked(c, service.state.tables.get(id), 'la mesa');
  const tableNamed = (c: Request, id?: string): DiningTable => {
    const table = storedTable(c, id);
    return found(table.deletedAt ? null : table, 'la mesa');
  };
  const needFloor = (c: Request) =>
    need(c.get('caller'), PERMISSIONS.BRANCH_SETTINGS_EDIT, PERMISSIONS.POS_CREATE_ORDER);

  api.patch('/dining-tables/positions', async (c) => {
    need(c.get('caller'), PERMISSIONS.BRANCH_SETTINGS_EDIT);
    const body = await readBody(c, positions);
    // Looks up every table before the next statement moves the first, so one unknown or deleted id
    // refuses the request with nothing changed.
    const moved = body.positions.map(({ id, ...place }) => ({ table: tableNamed(c, id), place }));
    return c.json(moved.map(({ table, place }) => tableView(Object.assign(table, place))));
  });

  api.patch('/dining-tables/:id/merge', async (c) => {
    needFloor(c);
    const table = tableNamed(c);
    const { intoTableId } = await readBody(c, z.strictObject({ intoTableId: z.string() }));
    const target = tableNamed(c, intoTableId);
    if (target.id === table.id) throw new Refusal(400, 'TABLE_MERGE_SELF', 'Es la misma mesa.');
    if (target.locationId !== table.locationId) {
      throw new Refusal(400, 'TABLE_MERGE_DIFFERENT_BRANCH', 'La mesa es de otra sucursal.');
    }
    // Together with the check for links below, this keeps merges one step deep. If 2 is merged
    // into 1, then 3 cannot go into 2, nor can 1 go into 5.
    if (target.mergedIntoTableId) {
      throw new Refusal(409, 'TABLE_MERGE_TARGET_LINKED', 'Esa mesa ya está unida a otra.');
    }
    const all = rowsOf(service.state.tables, table.tenantId);
    if (all.some((one) => one.mergedIntoTableId === table.id)) {
      throw new Refusal(409, 'TABLE_MERGE_HAS_LINKS', 'Esta mesa tiene otras unidas.');
    }
    // Only the table being merged has to be free of open orders; the target may be in use.
    if (openOrdersAt(service.state, table.id).length) {
      throw new Refusal(409, 'TABLE_MERGE_BUSY', 'La mesa tiene una cuenta abierta.');
    }
    // Merging stores just this link. Neither table's status nor its orders are touched here.
    table.mergedIntoTableId = target.id;
    return c.json(tableView(table));
  });

  api.patch('/dining-tables/:id/unmerge', (c) => {
    needFloor(c);
    return c.json(tableView(Object.assign(tableNamed(c), { mergedIntoTableId: null })));
  });

  api.patch('/dining-tables/:id/status', async (c) => {
    needFloor(c);
    return c.json(tableView(Object.assign(tableNamed(c), await readBody(c, status))));
  });

  api.post('/dining-tables/:id/generate-qr', (c) => {
    needFloor(c);
    const table = tableNamed(c);
    if (!table.locationId) {
      throw new Refusal(409, 'DINING_TABLE_NO_BRANCH', 'La mesa no tiene sucursal.');
    }
    giveCode(service.state, table);
    return c.json(tableView(table));
  });

  api.patch('/dining-tables/:id/restore', (c) => {
    need(c.get('caller'), PERMISSIONS.BRANCH_SETTINGS_EDIT);
    // `tableNamed` would refuse a deleted table, which is the very kind this route exists for.
    const table = storedTable(c);
    // Another table may have taken the code while this one was deleted. The check throws before
    // the mark is cleared.
    refuseTakenCode(table, service.state);
    return c.json(tableView(Object.assign(table, { deletedAt: null })));
  });

  addCollection<DiningTable>(api, service, {
    path: 'dining-tables',
    what: 'la mesa',
    rows: (state) => state.tables,
    isLocal: true,
    body: input,
    // The body schema has no keys for status, position, merge link or QR fields, so those start
    // from here and change through other code.
    defaults: ({ branchId }) => ({
      code: '',
      area: null,
      seats: 4,
      status: 'AVAILABLE',
      isActive: true,
      locationId: branchId,
      positionX: null,
      positionY: null,
      mergedIntoTableId: null,
      qrToken: null,
      permanentId: null,
    }),
    view(table) {
      // Runs before the copy is made, so that whatever it changes on the row shows in the answer.
      if (table.managedVisit) visitAt(service.state, table);
      return tableView(table);
    },
    searchIn: ['code'],
    may: { create: 'BRANCH_SETTINGS_EDIT', change: 'BRANCH_SETTINGS_EDIT' },
    check: refuseTakenCode,
    checkDelete: (table, state) => {
      if (!openAccountAt(state, table.id).length) return;
      throw new Refusal(409, 'DINING_TABLE_OCCUPIED', 'La mesa tiene una cuenta abierta.');
    },
  });
};
