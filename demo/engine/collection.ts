import type { z } from 'zod';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import type { State, Table } from '../state';
import { put, rowsOf } from '../state';
import { need } from './access';
import { readBody } from './body';
import { newId } from './ids';
import { pageOf } from './pages';
import { recordAsked } from './recordHere';
import { found, Refusal } from './refusal';
import { searchText } from './searchText';
import type { Api, Caller, Request, Service } from './service';

export type Row = { id: string; tenantId: string; deletedAt: string | null };

type Collection<T extends Row> = {
  /** Relative to the API: "dining-tables". */
  path: string;
  /** What a missing record is called: "la mesa". */
  what: string;
  rows: (state: State) => Table<T>;
  /** They belong to one branch each, and are changed from there. */
  isLocal?: boolean;
  /** The fields that clients write; a new record needs those that are not optional. */
  body: z.ZodObject;
  /** What a change may write, where that is less. */
  changes?: z.ZodObject;
  /** The rest of a new record. */
  defaults: (caller: Caller) => Omit<T, keyof Row>;
  view?: (row: T, caller: Caller) => object;
  /** Query parameters of the list that name a field. Any other one is refused. */
  filters?: (keyof T & string)[];
  /** Query parameters that clients send and that change nothing here. */
  ignored?: string[];
  /** Other query parameters of the list, each with its test. */
  tests?: Record<string, (row: T, value: string) => boolean>;
  searchIn?: (keyof T & string)[];
  /** Whether a search finds a record by something else than its own fields. */
  isFoundBy?: (row: T, search: string) => boolean;
  order?: (a: T, b: T) => number;
  /** Of several keys one is enough. */
  may?: {
    read?: PermissionKey;
    create?: PermissionKey | PermissionKey[];
    change?: PermissionKey | PermissionKey[];
    remove?: PermissionKey;
  };
  /** Refuses a record that breaks a rule of its kind. */
  check?: (next: T, state: State) => void;
  checkDelete?: (row: T, state: State) => void;
  removed?: (row: T, state: State) => void;
  /** What restoring a record is refused with that nobody deleted. */
  notDeleted?: string;
  /** What else a new or changed record brings with it. */
  saved?: (row: T, caller: Caller, isNew: boolean) => void;
};

const LIST_PARAMETERS = ['page', 'limit', 'search', 'deleted'];

function refuseUnknownParameters(c: Request, known: readonly string[]): void {
  const unknown = Object.keys(c.req.query()).filter((name) => !known.includes(name));
  if (!unknown.length) return;
  throw new Refusal(400, null, `property ${unknown.join(', ')} should not exist`);
}

/** List, read, create, change, delete and restore: what a plain resource needs. */
export function addCollection<T extends Row>(
  api: Api,
  service: Service,
  collection: Collection<T>,
): void {
  const { path, what, rows, filters = [], ignored = [], searchIn = [], may = {} } = collection;
  const { tests = {}, changes: changeBody = collection.body } = collection;
  const view = collection.view ?? (({ tenantId, deletedAt, ...fields }: T) => fields);
  const check = (c: Request, keys: PermissionKey | PermissionKey[] = []) => {
    if (keys.length) need(c.get('caller'), ...[keys].flat());
  };

  const storedRow = (c: Request): T => {
    const row = rows(service.state).get(c.req.param('id') ?? '');
    if (collection.isLocal) return recordAsked(c, row, what);
    return found(row?.tenantId === c.get('caller').tenant.id ? row : null, what);
  };
  /** A deleted one can only be read and restored. */
  const rowNamed = (c: Request): T => {
    const row = storedRow(c);
    return found(row.deletedAt === null ? row : null, what);
  };

  api.get(`/${path}`, (c) => {
    check(c, may.read);
    refuseUnknownParameters(c, [...LIST_PARAMETERS, ...filters, ...ignored, ...Object.keys(tests)]);
    const caller = c.get('caller');
    // Taken apart once, not for each of thousands of rows.
    const query = c.req.query();
    const search = searchText(query.search);
    const wanted = filters.filter((field) => query[field] !== undefined);
    const wantedTests = Object.entries(tests).filter(([name]) => query[name] !== undefined);
    const list = rowsOf(rows(service.state), caller.tenant.id)
      .filter((row) => Boolean(row.deletedAt) === (query.deleted === 'true'))
      .filter(
        (row) =>
          !search ||
          searchIn.some((field) => searchText(row[field]).includes(search)) ||
          collection.isFoundBy?.(row, search),
      )
      .filter((row) => wanted.every((field) => String(row[field]) === query[field]))
      .filter((row) => wantedTests.every(([name, passes]) => passes(row, query[name] ?? '')));
    if (collection.order) list.sort(collection.order);
    const page = pageOf(c, list);
    return c.json({ ...page, items: page.items.map((row) => view(row, caller)) });
  });

  api.get(`/${path}/:id`, (c) => {
    check(c, may.read);
    return c.json(view(storedRow(c), c.get('caller')));
  });

  api.post(`/${path}`, async (c) => {
    check(c, may.create);
    const caller = c.get('caller');
    const row = {
      ...collection.defaults(caller),
      ...(await readBody(c, collection.body)),
      id: newId(),
      tenantId: caller.tenant.id,
      deletedAt: null,
    } as T;
    collection.check?.(row, service.state);
    put(rows(service.state), row);
    collection.saved?.(row, caller, true);
    return c.json(view(row, caller), 201);
  });

  api.patch(`/${path}/:id`, async (c) => {
    check(c, may.change);
    const row = rowNamed(c);
    const changes = await readBody(c, changeBody.partial());
    collection.check?.({ ...row, ...changes }, service.state);
    Object.assign(row, changes);
    collection.saved?.(row, c.get('caller'), false);
    return c.json(view(row, c.get('caller')));
  });

  api.delete(`/${path}/:id`, (c) => {
    check(c, may.remove ?? may.change);
    const row = rowNamed(c);
    collection.checkDelete?.(row, service.state);
    row.deletedAt = service.clock.iso();
    collection.removed?.(row, service.state);
    return c.body(null, 204);
  });

  api.patch(`/${path}/:id/restore`, (c) => {
    check(c, may.change);
    const row = storedRow(c);
    if (collection.notDeleted && !row.deletedAt) {
      throw new Refusal(409, collection.notDeleted, `Nadie eliminó ${what}.`);
    }
    row.deletedAt = null;
    return c.json(view(row, c.get('caller')));
  });
}
