/*
 * Lists the tenant's audit log in pages for callers who may see it, the last stored row first.
 * Filters apply before paging, so pages hold matching rows only.
 */
import { need } from '../engine/access';
import { pageOf } from '../engine/pages';
import type { Flow, Request } from '../engine/service';
import type { AuditLog } from '../records/auditLogs';
import { rowsOf } from '../state';

const FILTERS = ['entity', 'action', 'severity'] as const;

/** Who changed what. Nobody writes into it but the service itself. */
export const auditLogs: Flow = (api, service) => {
  const rows = (c: Request) => {
    need(c.get('caller'), 'SETTINGS_AUDIT_VIEW');
    return rowsOf(service.state.auditLogs, c.get('caller').tenant.id).reverse();
  };
  const view = ({ tenantId, ...row }: AuditLog) => row;

  api.get('/audit-logs', (c) => {
    // A filter missing from the query is `undefined` and fits any row; those given must all match
    // exactly.
    const matches = (row: AuditLog) =>
      FILTERS.every((name) => [undefined, row[name]].includes(c.req.query(name)));
    const page = pageOf(c, rows(c).filter(matches));
    return c.json({ ...page, items: page.items.map(view) });
  });
};
