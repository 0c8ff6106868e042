/*
 * Holds what the audit page shows: the filters, the page number and the opened entry. Filters and
 * page together make the query, so a change to either asks for another list.
 */
import { useState } from 'react';
import {
  type AuditFilters,
  type AuditLogEntry,
  buildAuditQuery,
  patchAuditFilters,
} from './auditLog';
import { useAuditLogs } from './auditQueries';

export function useAuditPageState() {
  const [filters, setFilters] = useState<AuditFilters>({});
  const [page, setPage] = useState(1);
  const [selected, setSelected] = useState<AuditLogEntry | null>(null);
  const query = useAuditLogs(buildAuditQuery(filters, page));
  return {
    query,
    items: query.data?.items,
    meta: query.data?.meta,
    filters,
    patch(change: AuditFilters) {
      setFilters((before) => patchAuditFilters(before, change));
      // The old page number may lie beyond the end of the newly filtered list.
      setPage(1);
    },
    page,
    setPage,
    selected,
    openDetail: setSelected,
    closeDetail: () => setSelected(null),
  };
}
