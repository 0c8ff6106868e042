import { queryOptions, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { keepPreviousOf } from '@/core/cache/keepPreviousOf';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import type { AuditLogEntry, AuditQuery } from './auditLog';

const LOG_FRESH_MS = 15_000;

const listKey = (query: AuditQuery) => ['audit-log', 'list', query] as const;

const logQuery = (query: AuditQuery) =>
  queryOptions({
    queryKey: listKey(query),
    queryFn: ({ signal }) =>
      apiClient
        .get('audit-logs', { searchParams: listParams(query), signal })
        .json<PagedList<AuditLogEntry>>(),
    staleTime: LOG_FRESH_MS,
  });

/** One page. It stays while the next one of the same filters loads. */
export function useAuditLogs(query: AuditQuery) {
  const { page: _page, severity, ...filters } = query;
  return useQuery({
    ...logQuery(query),
    // Named also when it is missing: the rows of one severity are not those of all.
    placeholderData: keepPreviousOf(listKey({ ...filters, severity })),
  });
}
