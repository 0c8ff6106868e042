import type { z } from 'zod';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { put, type State, type Table } from '../state';
import { need } from './access';
import { readBody } from './body';
import { newId } from './ids';
import { pageOf } from './pages';
import { found } from './refusal';
import type { Api, Caller, Request, Service } from './service';

type Child = { id: string; tenantId: string; sortOrder?: number };

type Parent = { id: string; tenantId: string; deletedAt?: string | null };

type Children<T extends Child> = {
  /** The path of the list, whose record is ":parentId": "/products/:parentId/variants". */
  list: string;
  /** The path of one of them: "/bundle-items/:id". */
  one: string;
  what: string;
  rows: (state: State) => Table<T>;
  parents: (state: State) => Table<Parent>;
  /** The field that names the parent. */
  of: keyof T & string;
  /** The field of which each value exists once: a second post replaces the first. */
  oncePer?: keyof T & string;
  body: z.ZodObject;
  /** The rest of a new record, which comes after so many others. */
  defaults?: (siblings: number) => object;
  view?: (row: T, caller: Caller) => object;
  isPaged?: boolean;
  may: PermissionKey[];
  /** Whether nobody else reads them. */
  isHidden?: () => boolean;
  /** Refuses a record that breaks a rule of its kind. */
  check?: (next: T, state: State) => void;
  removed?: (row: T, state: State) => void;
};

const bySortOrder = (a: Child, b: Child) => (a.sortOrder ?? 0) - (b.sortOrder ?? 0);

/** Records that belong to another one: list, create or replace, change and delete for good. */
export function addChildren<T extends Child>(
  api: Api,
  service: Service,
  children: Children<T>,
): void {
  const { what, of, oncePer, body, may, check } = children;
  const rows = () => children.rows(service.state);
  const view = children.view ?? (({ tenantId, ...fields }: T) => fields);

  /** What belongs to a deleted record can only be read, as the record itself. */
  const parentNamed = (c: Request, id = ''): Parent => {
    const parent = children.parents(service.state).get(id);
    const isOwn = parent?.tenantId === c.get('caller').tenant.id;
    const isOpen = c.req.method === 'GET' || !parent?.deletedAt;
    return found(isOwn && isOpen ? parent : null, `el dueño de ${what}`);
  };
  const parentId = (c: Request) => parentNamed(c, c.req.param('parentId')).id;
  const rowNamed = (c: Request): T => {
    const row = found(rows().get(c.req.param('id') ?? ''), what);
    parentNamed(c, String(row[of]));
    return row;
  };
  const childrenOf = (parent: string): T[] =>
    [...rows().values()].filter((row) => row[of] === parent).sort(bySortOrder);

  api.get(children.list, (c) => {
    if (children.isHidden?.()) need(c.get('caller'), ...may);
    const list = childrenOf(parentId(c));
    if (!children.isPaged) return c.json(list.map((row) => view(row, c.get('caller'))));
    const page = pageOf(c, list);
    return c.json({ ...page, items: page.items.map((row) => view(row, c.get('caller'))) });
  });

  api.post(children.list, async (c) => {
    need(c.get('caller'), ...may);
    const parent = parentId(c);
    const fields = (await readBody(c, body)) as Partial<T>;
    const siblings = childrenOf(parent);
    const known = oncePer && siblings.find((row) => row[oncePer] === fields[oncePer]);
    const row = {
      ...children.defaults?.(siblings.length),
      ...known,
      ...fields,
      id: known ? known.id : newId(),
      tenantId: c.get('caller').tenant.id,
      [of]: parent,
    } as unknown as T;
    check?.(row, service.state);
    return c.json(view(put(rows(), row), c.get('caller')), known ? 200 : 201);
  });

  api.patch(children.one, async (c) => {
    need(c.get('caller'), ...may);
    const row = rowNamed(c);
    const next = { ...row, ...(await readBody(c, body.partial())) };
    check?.(next, service.state);
    return c.json(view(Object.assign(row, next), c.get('caller')));
  });

  api.delete(children.one, (c) => {
    need(c.get('caller'), ...may);
    const row = rowNamed(c);
    rows().delete(row.id);
    children.removed?.(row, service.state);
    return c.body(null, 204);
  });
}
