/*
 * Manages the QR points of a branch, which belong either to a table or to a kiosk. A table and its
 * point refer to each other, through tableId on the point and permanentId on the table, and the
 * token itself sits on the table. giveCode, move and takeCode change these fields together, so
 * code that links or unlinks a table should go through them.
 */
import { createHash } from 'node:crypto';
import { z } from 'zod';
import { branchOf, need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import type { QrPoint } from '../records/qrPoints';
import type { DiningTable } from '../records/sales';
import { BRANCHES } from '../seed/businesses';
import { findIn, put, rowsOf, type State } from '../state';
import { tableAt } from './orderBook';

const kiosk = z.strictObject({ label: z.string().trim().min(1).optional() });
/**
 * A change either switches the point on or off or moves it, not both: each option is strict and
 * refuses the other's field.
 */
const change = z.union([
  z.strictObject({ isActive: z.boolean() }),
  z.strictObject({ tableId: z.string() }),
]);

function view(state: State, { tenantId, deletedAt, ...point }: QrPoint) {
  // A deleted point keeps its tableId, so the list of deleted points can still show the code of
  // its table.
  const table = point.tableId ? state.tables.get(point.tableId) : undefined;
  return {
    ...point,
    tableCode: table?.code ?? null,
    ...(point.mode === 'TABLE' && { tableHasQr: Boolean(table?.qrToken && !table.deletedAt) }),
  };
}

/** Makes the table's point, or gives the one that it has a new token. */
export function giveCode(state: State, table: DiningTable): void {
  // Deleted points are passed over, so a table whose point was deleted gets a new point with a new
  // id.
  const known = findIn(state.qrPoints, (one) => one.tableId === table.id && !one.deletedAt);
  const point =
    known ??
    put<QrPoint>(state.qrPoints, {
      id: newId(),
      tenantId: table.tenantId,
      locationId: found(table.locationId, 'la sucursal de la mesa'),
      mode: 'TABLE',
      tableId: table.id,
      label: null,
      isActive: true,
      deletedAt: null,
    });
  // Each call writes a new token over the old one, while the point and its id stay the same.
  Object.assign(table, { permanentId: point.id, qrToken: newId() });
}

function takeCode(state: State, { id }: QrPoint): void {
  // Searches from the table's side. A kiosk's id is on no table, so nothing happens for it.
  const table = findIn(state.tables, ({ permanentId }) => permanentId === id);
  if (table) Object.assign(table, { permanentId: null, qrToken: null });
}

function move(state: State, point: QrPoint, tableId: string): void {
  if (point.mode !== 'TABLE') throw new Refusal(400, null, 'Un kiosco no tiene mesa.');
  // The new table is looked up before the old one loses its code; if the lookup throws, nothing
  // has changed. takeCode must also come before the new link is written, since it searches by the
  // point's id and could otherwise clear the table just linked.
  const table = tableAt(state, tableId, point.locationId);
  takeCode(state, point);
  point.tableId = table.id;
  Object.assign(table, { permanentId: point.id, qrToken: newId() });
}

/** The newest first. The branch at the beach has none. */
const tagKeysOf = (branchId: string) =>
  (branchId === BRANCHES.beach ? [] : [2, 1]).map((version) => {
    // The keys come from a hash of the branch id and the version, so repeated calls give the same
    // bytes and nothing has to be stored. The first 4 bytes become pwd and the next 2 pack.
    const bytes = [...createHash('sha256').update(`${branchId} ${version}`).digest()];
    return { pwd: bytes.slice(0, 4), pack: bytes.slice(4, 6), version };
  });

export const qrPoints: Flow = (api, service) => {
  const named = (c: Request): QrPoint => {
    const point = service.state.qrPoints.get(c.req.param('id') ?? '');
    // A deleted point is not found, so it can be neither changed nor deleted again.
    const isKnown = point?.tenantId === c.get('caller').tenant.id && !point.deletedAt;
    return found(isKnown ? point : null, 'el punto QR');
  };

  api.get('/qr-points', (c) => {
    const caller = c.get('caller');
    need(caller, 'BRANCH_SETTINGS_EDIT', 'POS_CREATE_ORDER');
    // Only the exact text true lists the deleted points; without it the list holds those still in
    // use.
    const isDeleted = c.req.query('deleted') === 'true';
    const points = rowsOf(service.state.qrPoints, caller.tenant.id).filter(
      ({ locationId, deletedAt }) =>
        locationId === branchOf(caller) && Boolean(deletedAt) === isDeleted,
    );
    const page = pageOf(c, points);
    return c.json({ ...page, items: page.items.map((point) => view(service.state, point)) });
  });

  api.get('/qr-points/nfc-keys', (c) => {
    const { tenant } = c.get('caller');
    need(c.get('caller'), 'BRANCH_SETTINGS_EDIT');
    const branches = rowsOf(service.state.branches, tenant.id);
    return c.json(branches.map(({ id }) => ({ locationId: id, keys: tagKeysOf(id) })));
  });

  api.post('/qr-points', async (c) => {
    const caller = c.get('caller');
    need(caller, 'BRANCH_SETTINGS_EDIT');
    const { label = null } = await readBody(c, kiosk);
    const point = put<QrPoint>(service.state.qrPoints, {
      id: newId(),
      tenantId: caller.tenant.id,
      locationId: branchOf(caller),
      mode: 'KIOSK',
      tableId: null,
      label,
      isActive: true,
      deletedAt: null,
    });
    return c.json(view(service.state, point), 201);
  });

  api.patch('/qr-points/:id', async (c) => {
    need(c.get('caller'), 'BRANCH_SETTINGS_EDIT');
    const point = named(c);
    const changes = await readBody(c, change);
    // The schema lets through only one of the two fields, so its presence tells which change was
    // asked for.
    if ('tableId' in changes) move(service.state, point, changes.tableId);
    else Object.assign(point, changes);
    return c.json(view(service.state, point));
  });

  api.delete('/qr-points/:id', (c) => {
    need(c.get('caller'), 'BRANCH_SETTINGS_EDIT');
    const point = named(c);
    // The table is freed as the point is marked deleted, so it no longer carries the token.
    takeCode(service.state, point);
    point.deletedAt = service.clock.iso();
    return c.body(null, 204);
  });
};
